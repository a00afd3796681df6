import type { PersonalProfileView } from '#/member/accountViews';

export const PROFILE_INCOMPLETE = 'PROFILE_INCOMPLETE';

// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is removed
const control = /[\u0000-\u001f\u007f]/g;

function cleaned(value: unknown): string {
  return typeof value === 'string' ? value.replace(control, '').trim() : '';
}

/** A first and a last name: two words with letters in them. */
export function validFullName(value: unknown): boolean {
  const name = cleaned(value);
  const words = name.split(/\s+/).filter((word) => /\p{L}/u.test(word));
  return name.length >= 3 && name.length <= 100 && words.length >= 2;
}

/** A number that a store can call: 8 to 15 digits with the usual signs between them. */
export function validPhone(value: unknown): boolean {
  const phone = cleaned(value);
  const digits = phone.replace(/[^0-9]/g, '').length;
  return (
    phone.length >= 8 &&
    phone.length <= 40 &&
    /^\+?[0-9\s().\-/]+$/.test(phone) &&
    digits >= 8 &&
    digits <= 15
  );
}

/** Whether a profile is enough to order online and to invite, and what it lacks. */
export function profileGate(fullName: unknown, phone: unknown) {
  const missing: ('name' | 'phone')[] = [];
  if (!validFullName(fullName)) missing.push('name');
  if (!validPhone(phone)) missing.push('phone');
  return { complete: missing.length === 0, missing };
}

/**
 * Whether an order is open to this person: somebody outside the circuit joins first, and a member's profile
 * needs a name and a phone. A service that can't tell the details lets them pass.
 */
export function orderGate({ memberId, details }: PersonalProfileView): 'join' | 'profile' | 'open' {
  if (memberId === null) return 'join';
  return !details || profileGate(details.fullName, details.phone).complete ? 'open' : 'profile';
}
