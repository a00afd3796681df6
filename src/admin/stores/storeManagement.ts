/*
 * Checks what the server says about stores for administrators and prepares it for display. Replies
 * come in as unknown: storesIn turns one into a list and detailIn one into the detail of a store,
 * and the types are derived from the same checks. The rest formats points and times and puts error
 * codes into words.
 */
import { amount, type Checked, flag, maybeText, object, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { dateFormatter } from '#/core/formats/formatter';
import { errorText, readingText } from '#/core/requests/errorText';
import { coinPoints } from '../consoleFormats';

export const storesPath = '/api/mobile/v1/admin-pv';

/**
 * The same three values are the keys of the tabs, so a new status needs a tab too.
 */
export type StoreStatus = 'all' | 'active' | 'blocked';

/** Points come as digits, since a number does not hold all of them. */

const item = object({
  id: text(),
  name: text(),
  legalName: maybeText,
  countryCode: maybeText,
  /** Or else it is blocked. */
  active: flag,
  ownerName: maybeText,
  ownerEmail: maybeText,
  stockPoints: amount,
});

/** A store as administrators see it. */
export type PvAdminItem = Checked<typeof item>;

/**
 * `counts` may be missing, and the tabs then show without figures.
 */
export type PvAdminList = {
  counts?: { total: number; active: number; blocked: number };
  items: PvAdminItem[];
  truncated: boolean;
};

/**
 * A null reply becomes an empty list and not an error. `truncated` must be exactly true, so a
 * missing value counts as a complete list.
 */
export function storesIn(reply: unknown): PvAdminList {
  const { counts, items, truncated } = (reply ?? {}) as Partial<PvAdminList>;
  return { counts, items: soundRows(items, item), truncated: truncated === true };
}

const movement = object({
  id: text(),
  kind: text(),
  direction: text(),
  points: amount,
  createdAt: text(),
  orderRef: maybeText,
});

export type PvStockMovement = Checked<typeof movement>;

/**
 * Leaves out the movements, which detailIn checks as rows of their own. Stock and totals are
 * required, since there is no detail to show without them.
 */
const detail = object({
  item: object({ ownerName: maybeText, ownerEmail: maybeText, stockPoints: amount }),
  totals: object({ credits: amount, debits: amount, entries: amount }),
});

export type PvAdminDetail = Checked<typeof detail> & { movements: PvStockMovement[] };

/**
 * Stricter than storesIn: a reply without a proper item or totals throws, so the caller must be
 * ready for it. The checked movements come after the spread and so replace the raw ones.
 */
export function detailIn(reply: unknown): PvAdminDetail {
  if (!detail(reply)) throw new Error('SERVICE_UNAVAILABLE');
  return { ...reply, movements: soundRows((reply as Partial<PvAdminDetail>).movements, movement) };
}

/**
 * Takes numbers too, but large amounts should arrive as digits: a number beyond 2^53 may have lost
 * its last digits before String sees it.
 */
export const grouped = (points: string | number) => coinPoints(String(points));

/** What is known of these, on one line. */
export const joined = (...parts: (string | null | undefined)[]) => parts.filter(Boolean).join(' · ');

/**
 * Looked up by the kind of a movement. A kind that isn't listed gives undefined, which the type
 * doesn't show.
 */
export const stockMovementLabels: Record<string, string> = {
  purchase: 'Acquisto',
  cashback: 'Cashback',
  commission: 'Commissione',
  admin_adjustment: 'Rettifica admin',
  reversal: 'Storno',
  stock_purchase: 'Acquisto stock',
  transfer: 'Trasferimento',
};

/**
 * The zone is fixed, so administrators read the same time wherever their device is: 11:00 UTC on 1
 * March shows as 12:00.
 */
const romanTime = dateFormatter({
  day: '2-digit',
  month: 'short',
  hour: '2-digit',
  minute: '2-digit',
  timeZone: 'Europe/Rome',
});

/**
 * Text that isn't a date gives an empty string, so the formatter never gets NaN.
 */
export function movementTime(createdAt: string): string {
  const at = Date.parse(createdAt);
  return Number.isNaN(at) ? '' : romanTime(at);
}

/**
 * The code for a short reason has the same sentence that the sheet shows before sending, so both
 * ways of being turned down read alike.
 */
export const pvAdminErrors: Record<string, string> = {
  PV_INTERFACE_DISABLED: 'Gestione punti vendita non ancora disponibile.',
  PV_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  PV_NOT_FOUND: 'Punto vendita non trovato.',
  INVALID_PV_REASON: 'Inserisci un motivo di almeno 5 caratteri.',
  INVALID_PV_NAME: 'Il nome del punto vendita è obbligatorio.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Ricarica la lista prima di ripetere.',
};

export const storesMessage = (failure: unknown) =>
  readingText(failure, pvAdminErrors, 'Punti vendita non disponibili. Controlla la connessione e riprova.');

/**
 * For commands such as blocking; its fallback says that the operation wasn't completed, where the
 * one above speaks of reading the list.
 */
export const storeActionMessage = (failure: unknown) =>
  errorText(failure, pvAdminErrors, 'Operazione non completata. Riprova.');
