import type { GetToken } from '#/core/requests/exchange';
import {
  type AddressCommand,
  AddressError,
  addressPayload,
  type PersonalAddress,
  readAddresses,
  sendAddressCommand,
} from './addresses';

/** What the profile says about where the member lives. */
export type HomeFields = { address: string; city: string; postalCode: string; phone: string };

const isWhole = ({ address, city }: HomeFields) => address.trim() !== '' && city.trim() !== '';

/**
 * What brings the address book's "Casa" in line with the profile, or null. Without a "Casa" one is added:
 * the member's other addresses are theirs.
 */
export function homeAddressCommand(
  addresses: PersonalAddress[],
  home: HomeFields,
  requestKey: string,
): AddressCommand | null {
  if (!isWhole(home)) return null;
  const known = addresses.find(({ label }) => label === 'Casa');
  const address = addressPayload(
    { ...home, label: 'Casa', notes: known?.notes ?? '', isDefault: true },
    known,
  );
  if (!known) return { requestKey, action: 'save', address };
  const isInLine =
    known.isDefault &&
    known.address === address.address &&
    known.city === address.city &&
    known.postalCode === address.postal_code &&
    known.phone === address.phone;
  return isInLine ? null : { requestKey, action: 'save', id: known.id, address };
}

/** Tells whether the address book had to be changed. */
export async function syncHomeAddress(
  origin: string,
  getToken: GetToken,
  home: HomeFields,
  requestKey: string,
): Promise<boolean> {
  if (!isWhole(home)) return false;
  const { state, addresses } = await readAddresses(origin, getToken, new AbortController().signal);
  if (state !== 'ready') throw new AddressError('PERSONAL_ADDRESS_UNAVAILABLE');
  const command = homeAddressCommand(addresses, home, requestKey);
  if (!command) return false;
  await sendAddressCommand(origin, getToken, command);
  return true;
}
