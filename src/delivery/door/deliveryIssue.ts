/*
 * Defines what a valid issue report is and how the phone keeps one for each delivery. `issueReady`
 * judges what is being written, `parseIssueDraft` what comes back from storage, and `keptIssue`
 * ties the stored form to its key. `issueMessage` words a failed sending.
 */
import { type Checked, matching, object, oneOf, optional, text } from '#/core/checks/check';
import { unwritable } from '#/core/checks/personalChecks';
import type { Kept } from '#/core/kept/kept';
import { keptValue } from '#/core/kept/keptValue';

/**
 * The one source for the chips, in this order, for `IssueType` and for the check of stored
 * reports. `as const` keeps the types literal; without it `IssueType` would be any string.
 */
export const ISSUE_OPTIONS = [
  { type: 'wrong_address', label: 'Indirizzo errato' },
  { type: 'customer_absent', label: 'Cliente assente' },
  { type: 'access_problem', label: 'Accesso impossibile' },
  { type: 'payment_issue', label: 'Problema di pagamento' },
  { type: 'damaged_order', label: 'Ordine danneggiato' },
  { type: 'other', label: 'Altro (scelta)' },
] as const;

export type IssueType = (typeof ISSUE_OPTIONS)[number]['type'];

/** In UTF-16 code units. */
export const ISSUE_MAX = 1500;

const issueType = oneOf(...ISSUE_OPTIONS.map(({ type }) => type));

/** What a driver tells the store, as the phone keeps it until the server has it. */
const deliveryIssue = object({
  requestKey: matching(/^[0-9a-fA-F-]{36}$/),
  issueType,
  description: text(),
  /** Whose report it is: a run may go on with another driver, on the same phone. */
  actorId: optional(text()),
});

export type DeliveryIssue = Checked<typeof deliveryIssue>;

export function issueReady(issue: { issueType?: unknown; description: string }): boolean {
  // Trimmed as in the sending, so blanks alone give 0 and are refused, and spaces at the ends
  // don't count towards the 1500.
  const { length } = issue.description.trim();
  return (
    issueType(issue.issueType) &&
    length > 0 &&
    length <= ISSUE_MAX &&
    !unwritable.test(issue.description.trim())
  );
}

export function parseIssueDraft(stored: string | null | undefined): DeliveryIssue | undefined {
  try {
    // Nothing stored becomes an empty string, which is no JSON: the parse throws and the result is
    // undefined, as for damaged text.
    const read: unknown = JSON.parse(stored ?? '');
    return deliveryIssue(read) ? read : undefined;
  } catch {
    return undefined;
  }
}

export function issueKey(deliveryId: string): string {
  // One place for each delivery, whoever drives it, and the same for an id in capitals. That is
  // why the report carries its `actorId`.
  return `zefo.driver.issue.${deliveryId.toLowerCase()}`;
}

/** One that can't be read stays until the next report takes its place. */
export function keptIssue(deliveryId: string): Kept<DeliveryIssue> {
  return keptValue(issueKey(deliveryId), {
    parse(stored) {
      const issue = parseIssueDraft(stored);
      if (!issue) throw new Error('INVALID_SAVED_COMMAND');
      return issue;
    },
    unreadable: 'stays',
  });
}

const texts: Record<string, string> = {
  ISSUE_FORBIDDEN: 'Puoi segnalare un problema solo su una consegna assegnata a te.',
  IDEMPOTENCY_CONFLICT:
    'Questa segnalazione è già stata inviata con un testo diverso. Chiudi e riapri la schermata.',
  INVALID_ISSUE: 'Scegli il tipo e descrivi il problema (massimo 1500 caratteri).',
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
};

export function issueMessage(code: string, isKept: boolean): string {
  // The code is the message of whatever was thrown. `hasOwn` keeps a word such as `constructor`
  // from finding an inherited property instead of a text.
  if (Object.hasOwn(texts, code)) return texts[code] as string;
  // The promise that the report stays saved is made only when the write to the phone succeeded.
  return isKept
    ? 'Invio non riuscito. La segnalazione resta salvata: riprova, non verrà duplicata.'
    : 'Operazione non riuscita. Riprova.';
}
