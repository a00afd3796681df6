import { amount, type Checked, flag, list, object, text } from '#/core/checks/check';
import { csvCell } from '#/core/formats/csvCell';

const exported = object({
  email: text(),
  name: text(),
  balance: amount,
  /** All that was ever credited. */
  earned: amount,
  sponsorEmail: text(),
  active: flag,
});

export type MemberExportRow = Checked<typeof exported>;

/** Fails where a row can't be written: a member must not be missing from the table without a word. */
export function exportIn(reply: unknown): { rows: MemberExportRow[]; truncated: boolean } {
  const { rows, truncated } = (reply ?? {}) as { rows?: unknown; truncated?: unknown };
  if (!list(exported)(rows)) throw new Error('INVALID_RESPONSE');
  return { rows, truncated: truncated === true };
}

const headings = 'Email,Nome,Balance NB,Totale accreditato,Sponsor Email,Attivo';

/** The members as a spreadsheet reads them. */
export function bulkCSV(rows: readonly MemberExportRow[]): string {
  const lines = rows.map(({ email, name, balance, earned, sponsorEmail, active }) =>
    [csvCell(email), csvCell(name), balance, earned, csvCell(sponsorEmail), active ? 'Si' : 'No'].join(','),
  );
  return [headings, ...lines].join('\n');
}
