/*
 * Turns the reply of a store export into CSV text, with the row count and whether the list was
 * cut. The rows pass soundRows with one expected shape, then each store becomes a line of eight
 * cells. Free text goes through csvCell, while codes and dates take a shorter path that quotes
 * only when needed.
 */
import { amount, flag, maybeText, object, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { csvCell } from '#/core/formats/csvCell';

const exported = object({
  name: text(),
  legalName: maybeText,
  countryCode: maybeText,
  active: flag,
  stockPoints: amount,
  ownerName: maybeText,
  ownerEmail: maybeText,
  createdOn: maybeText,
});

/**
 * Same order as the cells in exportIn; nothing else ties a heading to its column.
 */
const headings = 'Nome,Ragione sociale,Paese,Stato,Stock NB,Proprietario,Email,Creato';

/** All stores as a spreadsheet reads them, and how many they are. */
export function exportIn(reply: unknown): { csv: string; count: number; truncated: boolean } {
  const { rows, truncated } = (reply ?? {}) as { rows?: unknown; truncated?: unknown };
  const stores = soundRows(rows, exported);
  const lines = stores.map((store) =>
    [
      csvCell(store.name),
      csvCell(store.legalName ?? ''),
      plainCell(store.countryCode),
      store.active ? 'Attivo' : 'Bloccato',
      store.stockPoints,
      csvCell(store.ownerName ?? ''),
      csvCell(store.ownerEmail ?? ''),
      plainCell(store.createdOn),
    ].join(','),
  );
  return { csv: [headings, ...lines].join('\n'), count: stores.length, truncated: truncated === true };
}

/** Codes and dates stand without quotes, unless they hold something else. */
function plainCell(value: string | null | undefined): string {
  const text = value ?? '';
  // IT stands bare and a missing value gives an empty cell, but a comma or a leading = fails the
  // pattern and goes to csvCell.
  return /^(\w[\w :.+-]*)?$/.test(text) ? text : csvCell(text);
}
