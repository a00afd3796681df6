import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone, sentOnceMore } from '#/core/requests/mayBeDone';
import { readChatContext } from '#/member/chatClient';
import { sendChatCommand } from '#/member/chatCommands';
import type { PastMeetup } from '../meetups';

/** Somebody whom the member has met, by the latest of their meet-ups. */
export type PastContact = { key: string; name: string; conversationId: string; entry: PastMeetup };

/** Whoever wrote last comes first. */
export function pastContacts(history: PastMeetup[]): PastContact[] {
  const contacts = new Map<string, PastContact>();
  for (const entry of history) {
    const { status, conversationId, otherName: name, otherId } = entry;
    const key = otherId ?? name;
    if (status !== 'completed' || !conversationId || contacts.has(key)) continue;
    contacts.set(key, { key, name, conversationId, entry });
  }
  const lastAt = ({ entry }: PastContact) => Date.parse(entry.lastMessageAt ?? '') || 0;
  return [...contacts.values()].sort((one, other) => lastAt(other) - lastAt(one));
}

type Account = { origin: string; getToken: GetToken; memberId?: string | null };

/** What to tell the member, and whether it was done. */
type Outcome = { text: string; isDone: boolean };
const unknown = 'Esito non ricevuto. Controlla lo stato prima di ripetere.';
const failed = (text: string): Outcome => ({ text, isDone: false });

/** Blocks a contact, or lets them write again. */
export async function toggleBlock(
  { conversationId, entry }: PastContact,
  { origin, getToken, memberId }: Account,
): Promise<Outcome> {
  if (!memberId) return failed('Profilo non ancora collegato: impossibile bloccare.');
  // Nobody calls it off: what was asked for is done though its screen closes.
  const { signal } = new AbortController();
  let isSent = false;
  try {
    const context = await readChatContext(origin, getToken, conversationId, memberId, signal);
    if (!context.enabled || !context.canBlock) return failed('Questo contatto non si può bloccare da qui.');
    const { requestKey } = context;
    const blocked = !entry.blocked;
    const names = { conversationId, expectedMemberId: memberId, requestKey };
    isSent = true;
    const command = { action: 'block', ...names, blocked } as const;
    await sentOnceMore(() => sendChatCommand(origin, getToken, context, command, signal));
    return { text: blocked ? 'Contatto bloccato' : 'Contatto riattivato', isDone: true };
  } catch (failure) {
    // It may have been done: the same press would take it back.
    return failed(isSent && mayBeDone(failure) ? unknown : 'Errore, riprova');
  }
}
