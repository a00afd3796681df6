import { amount, type Checked, flag, list, maybe, object, text, whole } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { unread } from '#/core/requests/apiError';
import { readingText } from '#/core/requests/errorText';

/** Points come as digits, since a number does not hold all of them. */

const duplicate = object({
  memberId: text(),
  email: text(),
  /** The day of the sign-up, "YYYY-MM-DD". */
  createdOn: text(),
  balance: amount,
  /** How many stand directly below. */
  children: whole(),
  isAdmin: flag,
  /** How many stores the member manages. */
  managedPv: maybe(whole()),
});

const duplicateGroup = object({ name: text(), members: list(duplicate) });

export type DuplicateMember = Checked<typeof duplicate>;
/** Accounts that share a name. */
export type DuplicateGroup = Checked<typeof duplicateGroup> & { id: string };

export function duplicatesIn(reply: unknown): DuplicateGroup[] {
  const groups = soundRows((reply as { groups?: unknown } | null)?.groups, duplicateGroup);
  return groups.map((group) => ({ ...group, id: group.members[0]?.memberId ?? group.name }));
}

const lookup = object({
  found: list(
    object({
      memberId: text(),
      email: text(),
      name: text(),
      isAdmin: flag,
      /** "suspended", or anything else. */
      status: text(),
    }),
  ),
  notFound: list(text()),
});

/** Whom a pasted list of addresses names. */
export type BulkLookup = Checked<typeof lookup>;
export type FoundMember = BulkLookup['found'][number];

export function lookupIn(reply: unknown): BulkLookup {
  if (!lookup(reply)) throw new Error('INVALID_RESPONSE');
  return reply;
}

export const canSuspend = ({ isAdmin, status }: FoundMember) => !isAdmin && status !== 'suspended';

const mostAddresses = 50;
const address = /^[^\s@]+@[^\s@]+$/;

/** The addresses of a pasted list, one on each line, in the order in which they first stand there. */
export function parseEmails(text: string): { valid: string[]; invalid: string[]; tooMany: boolean } {
  const lines = new Set(text.split('\n').map((line) => line.trim().toLowerCase()));
  lines.delete('');
  const isValid = (line: string) => line.length <= 254 && address.test(line);
  const valid = [...lines].filter(isValid);
  const invalid = [...lines].filter((line) => !isValid(line));
  return { valid, invalid, tooMany: valid.length > mostAddresses };
}

export const bulkErrors: Record<string, string> = {
  MEMBERS_INTERFACE_DISABLED: 'Operazioni multiple non ancora disponibili.',
  ACTIVITY_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  ACTIVITY_NOT_FOUND: 'Player non trovato.',
  ACTIVITY_TARGET_ADMIN: 'Un amministratore non può essere sospeso.',
  IDEMPOTENCY_CONFLICT: 'Operazione già registrata con dati diversi.',
  INVALID_BULK: 'Controlla gli indirizzi email.',
  RESULT_UNKNOWN: 'Esito non confermato: riprova per verificarlo.',
};

export const bulkMessage = (failure: unknown) =>
  readingText(failure, bulkErrors, 'Operazione non riuscita. Riprova.');

/** Of the list that is read again after each suspension: that one was done. */
export const duplicatesMessage = (failure: unknown) => readingText(failure, bulkErrors, unread);
