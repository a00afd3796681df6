import {
  ADDRESS_LIMIT,
  type AddressCommand,
  addressCommand,
  type PersonalAddress,
} from '#/account/addresses/addresses';
import type { Circuit } from '../../machine/call';
import { type Command, memberCommand } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { viewArea } from '../../machine/viewArea';
import type { Person } from '../../town/people';
import { home, profileOf } from '../../town/profiles';

/** The delivery addresses that the circuit keeps for each member. */
export const memberAddresses = viewArea('me', {
  addresses: ({ person, circuit }) => ({
    accountId: person.userId,
    state: person.memberId ? 'ready' : 'not_provisioned',
    addresses: addressesOf(person, circuit),
  }),
});

export const personalAddress = memberCommand('personal-address', change);

function addressesOf(person: Person, circuit: Circuit): PersonalAddress[] {
  return circuit.state(`addresses ${person.userId}`, () => {
    // Whoever is new has no username, and has told no address yet.
    if (!person.phone || !profileOf(person, circuit).username) return [];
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

function change({ person, body, circuit }: Command<AddressCommand & { requestKey: string }>) {
  const command = needSound(() => addressCommand(body), 'INVALID_ADDRESS');
  const addresses = addressesOf(person, circuit);
  const place = addresses.findIndex(({ id }) => 'id' in command && id === command.id);
  need(place >= 0 || !command.id, 'ADDRESS_NOT_FOUND');
  if (command.action === 'delete') addresses.splice(place, 1);
  else {
    need(place >= 0 || addresses.length < ADDRESS_LIMIT, 'ADDRESS_LIMIT');
    const { postal_code: postalCode, is_default: isDefault, ...address } = command.address;
    if (isDefault) for (const other of addresses) other.isDefault = false;
    const saved = { id: command.id ?? crypto.randomUUID(), ...address, postalCode, isDefault };
    addresses.splice(place < 0 ? addresses.length : place, place < 0 ? 0 : 1, saved);
  }
  const [first] = addresses;
  if (first && !addresses.some(({ isDefault }) => isDefault)) first.isDefault = true;
  return { action: command.action };
}
