import { ageOf } from '#/core/ageOf';
export type MainAction = 'finish' | 'send' | 'mic';

// Blanks, and characters that show nothing at all.
const unseen = /^[\s\u00ad\u200b-\u200f\u202a-\u202e\u2060-\u206f\u3164\ufeff]*$/;

/** Whether nobody would see anything of a text. */
export const isBlank = (text: string): boolean => unseen.test(text);

/** What the main button does: one button sends, records, and ends a recording. */
export function chatMainAction(
  recording: boolean,
  pending: boolean,
  text: string,
  mediaAllowed: boolean,
  blocked: boolean,
): MainAction {
  if (recording) return 'finish';
  if (pending || !isBlank(text)) return 'send';
  return mediaAllowed && !blocked ? 'mic' : 'send';
}

export const typingSendEveryMs = 3000;

/** Whether the other side is told now that somebody writes. */
export function shouldSendTyping(now: number, lastSentAt: number, text: string): boolean {
  return !isBlank(text) && ageOf(lastSentAt, now) >= typingSendEveryMs;
}
