import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone } from '#/core/formats/storeTime';

const shown = dateFormatter({
  day: 'numeric',
  month: 'short',
  hour: '2-digit',
  minute: '2-digit',
  timeZone: shopTimeZone,
});

/** A moment as the store's clock shows it; one that can't be read stays as the server wrote it. */
export function missionTime(instant: string): string {
  const time = Date.parse(instant);
  return Number.isNaN(time) ? instant : shown(time);
}

/** Enough of an id to tell it from others, and to name it to somebody. */
export const shortId = (id: string): string => `#${id.slice(0, 8)}`;

/** Facts on one line: "Ingresso: 1 gen, 17:30 · Sessione: #48d1e59b". */
export const told = (...facts: string[]): string => facts.join(' · ');
