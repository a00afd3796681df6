export type MainAction = 'finish' | 'send' | 'mic';

/** What the main button does: one button sends, records, and ends a recording. */
export function chatMainAction(
  recording: boolean,
  pending: boolean,
  text: string,
  mediaAllowed: boolean,
  blocked: boolean,
): MainAction {
  if (recording) return 'finish';
  if (pending || text.trim() !== '') return 'send';
  return mediaAllowed && !blocked ? 'mic' : 'send';
}

export const typingSendEveryMs = 3000;

/** Whether the other side is told now that somebody writes. */
export function shouldSendTyping(now: number, lastSentAt: number, text: string): boolean {
  return text.trim() !== '' && now - lastSentAt >= typingSendEveryMs;
}
