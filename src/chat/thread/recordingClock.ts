/*
 * Turns a length in milliseconds into minutes and seconds, with no hours.
 */
import { twoDigits } from '#/core/formats/twoDigits';
/** "1:05", as a recording counts. */
export function recordingClock(milliseconds: number): string {
  // Rounds down, so 65,900 gives "1:05"; negative or non-finite input counts as 0.
  const seconds = Number.isFinite(milliseconds) ? Math.max(0, Math.floor(milliseconds / 1000)) : 0;
  return `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;
}
