import { matching } from '#/core/checks/check';

/** An international number, as the shop keeps it. */
export const savedPhone = matching(/^\+[1-9]\d{6,14}$/);

export function savedOrderPhone(value: unknown): string | null {
  return savedPhone(value) ? value : null;
}

/** A phone number as a person types it, in international form; Belgium's unless it says otherwise. */
export function orderPhone(typed: unknown): string | null {
  if (typed === null || typed === undefined) return null;
  const invalid = () => new Error('INVALID_CUSTOMER_PHONE');
  if (typeof typed !== 'string' || typed.length > 80) throw invalid();
  const number = typed.trim();
  if (number === '') return null;
  if (!/^\+?[\d\s()./-]*$/.test(number)) throw invalid();
  const phone = international(number.startsWith('+'), number.replace(/\D/g, ''));
  if (!savedPhone(phone)) throw invalid();
  return phone;
}

function international(hasPlus: boolean, digits: string): string {
  if (hasPlus) return `+${digits}`;
  if (digits.startsWith('00')) return `+${digits.slice(2)}`;
  if (digits.startsWith('0')) return `+32${digits.replace(/^0+/, '')}`;
  // Too short for a number with its prefix, it is a national one that happens to begin so.
  return digits.startsWith('32') && digits.length > 8 ? `+${digits}` : `+32${digits}`;
}
