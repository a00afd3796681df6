import {
  ADDRESS_LIMIT,
  type AddressCommand,
  addressCommand,
  type PersonalAddress,
} from '#/account/addresses/addresses';
import { type Call, type Circuit, type Reply, type Resource, refuse } from '../machine/call';
import { once } from '../machine/commands';
import type { Person } from '../town/people';
import { home } from '../town/profiles';

/** The delivery addresses that the circuit keeps for each member. */
export const memberAddresses: Resource = {
  paths: ['/api/mobile/v1/me', '/api/mobile/v1/personal-address'],
  answer(call: Call, circuit: Circuit): Reply | null {
    const { path, query, person } = call;
    if (!person) return null;
    if (path.endsWith('/personal-address')) return change(call, circuit, person);
    if (query.get('view') !== 'addresses') return null;
    const state = person.memberId ? 'ready' : 'not_provisioned';
    return { body: { accountId: person.userId, state, addresses: addressesOf(person, circuit) } };
  },
};

function addressesOf(person: Person, circuit: Circuit): PersonalAddress[] {
  return circuit.state(`addresses ${person.userId}`, () => {
    if (!person.phone) return [];
    const { address: street, city, postal_code: postalCode } = home;
    const address = {
      id: crypto.randomUUID(),
      label: 'Casa',
      address: street,
      city,
      postalCode,
      phone: person.phone,
      notes: 'Secondo piano',
      latitude: null,
      longitude: null,
      isDefault: true,
    };
    return [address];
  });
}

function change(call: Call, circuit: Circuit, person: Person): Reply {
  if (!person.memberId) return refuse(409, 'NETWORK_PROFILE_REQUIRED');
  let command: AddressCommand;
  try {
    command = addressCommand(call.body);
  } catch {
    return refuse(400, 'INVALID_ADDRESS');
  }
  return once(call, circuit, () => {
    const addresses = addressesOf(person, circuit);
    const place = addresses.findIndex(({ id }) => 'id' in command && id === command.id);
    if (place < 0 && command.id) return refuse(404, 'ADDRESS_NOT_FOUND');
    if (command.action === 'delete') addresses.splice(place, 1);
    else {
      if (place < 0 && addresses.length >= ADDRESS_LIMIT) return refuse(409, 'ADDRESS_LIMIT');
      const { postal_code: postalCode, is_default: isDefault, ...address } = command.address;
      if (isDefault) for (const other of addresses) other.isDefault = false;
      const saved = { id: command.id ?? crypto.randomUUID(), ...address, postalCode, isDefault };
      addresses.splice(place < 0 ? addresses.length : place, place < 0 ? 0 : 1, saved);
    }
    const [first] = addresses;
    if (first && !addresses.some(({ isDefault }) => isDefault)) first.isDefault = true;
    return { body: { action: command.action } };
  });
}
