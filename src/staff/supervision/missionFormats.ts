import { dateFormatter } from '#/core/formats/formatter';
import { localParts, shopTimeZone } from '#/core/formats/storeTime';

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

/** The same in the form in which the service takes a moment: "2027-01-01T17:30+01:00". */
export function writtenMoment(instant: string): string {
  const time = Date.parse(instant);
  if (Number.isNaN(time)) return instant;
  const clock = localParts(new Date(time));
  const local = `${clock.day}T${clock.time}`;
  const hoursAhead = Math.round((Date.parse(`${local}Z`) - time) / 3_600_000);
  return `${local}+0${hoursAhead}:00`;
}

/** Enough of an id to tell it from others, and to name it to somebody. */
export const shortId = (id: string): string => `#${id.slice(0, 8)}`;

/** Facts on one line: "Ingresso: 1 gen, 17:30 · Sessione: #48d1e59b". */
export const told = (...facts: string[]): string => facts.join(' · ');
