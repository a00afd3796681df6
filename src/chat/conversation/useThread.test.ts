/*
 * Tests useThread and useJump together, rendered in one hook as the conversation uses them. Each
 * test works on a circuit, which holds the conversations and records the requests made to it.
 * Messages written there with say reach the hook only when it reads again, and this gap lets the
 * tests set the order of sending, answer and reading. They check that a sent text is neither
 * doubled nor lost, when the sound of a new message plays, and how many pages a jump loads.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { playChatReceive } from '#/core/pushes/chatSounds';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { type Conversation, conversationsOf, say } from '#dev/circuit/town/conversations';
import { type Member, memberOf } from '#dev/circuit/town/members';
import { recentThread } from '../recent';
import { useJump } from './useJump';
import { type Copy, useThread } from './useThread';

jest.mock('#/platform/files');
jest.mock('#/core/pushes/chatSounds', () => ({ playChatReceive: jest.fn() }));
// The app counts as being in the foreground throughout, and no change of state is ever reported.
jest.mock('react-native/Libraries/AppState/AppState', () => ({
  __esModule: true,
  default: { currentState: 'active', addEventListener: () => ({ remove() {} }) },
}));

const conversationId = 'chat-luca-moretti';
const heard = jest.mocked(playChatReceive);
// The mock is shared by all tests, so its calls would otherwise add up from one to the next.
beforeEach(() => heard.mockClear());

/** Giulia's conversation with Luca, in which he has written so many messages more. */
function openThread(more = 0, circuit = createCircuit(), copy: Copy = { isRecent: false }) {
  const giulia = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
  const luca = memberOf(circuit.person('Luca Moretti'), circuit) as Member;
  const talk = conversationsOf(giulia, circuit).find(({ id }) => id === conversationId) as Conversation;
  for (let i = 0; i < more; i++) say(talk, luca, circuit, { content: `Messaggio ${i}` });
  const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
  const member = { origin, getToken, memberId: giulia.id };
  const said: string[] = [];
  const tell = (text: string) => void said.push(text);
  // Both hooks speak through the same tell, so said holds their words in the order they came.
  const { result, unmount } = renderHook(() => {
    const thread = useThread(member, conversationId, copy, tell);
    return { thread, ...useJump(thread, tell) };
  });
  const isRead = () => waitFor(() => expect(result.current.thread.thread).toBeDefined());
  const texts = () => result.current.thread.messages.map(({ content }) => content);
  return { circuit, member, talk, giulia, luca, result, unmount, isRead, texts, said };
}

test('a text that was sent stands there once, before and after the thread brings it', async () => {
  const { circuit, talk, giulia, luca, result, isRead, texts } = openThread();
  await isRead();
  act(() => result.current.thread.sending('key', 'Arrivo', false));
  expect(texts().at(-1)).toBe('Arrivo');
  // The circuit gets the message only now, so the line seen above came from sending alone.
  say(talk, giulia, circuit, { content: 'Arrivo' });
  await act(async () => result.current.thread.sent('key', true));
  // The pending mark goes once the thread has brought the message, and one line must be left, not
  // two.
  await waitFor(() => expect(result.current.thread.messages.at(-1)?.pending).toBeUndefined());
  expect(texts().filter((text) => text === 'Arrivo')).toHaveLength(1);
  expect(heard).not.toHaveBeenCalled();

  // The member's own message made no sound; one from Luca makes exactly one.
  say(talk, luca, circuit, { content: 'Bene' });
  await act(() => result.current.thread.refresh());
  expect(heard).toHaveBeenCalledTimes(1);
});

test('a text whose answer is late or was lost stands there once, and the same text written anew is another one', async () => {
  const { circuit, talk, giulia, result, isRead, texts } = openThread();
  await isRead();
  const { sending, sent } = result.current.thread;
  const shown = () => texts().filter((text) => text === 'Arrivo');
  act(() => sending('key', 'Arrivo', false));
  // The message has arrived although its answer hasn't: the thread brings it while the key is
  // still open.
  say(talk, giulia, circuit, { content: 'Arrivo' });
  await act(() => result.current.thread.refresh());
  expect(shown()).toHaveLength(1);
  act(() => sent('key', false));
  // The same key goes out again after its answer was lost, so it is still the same message and
  // adds no line.
  act(() => result.current.thread.sending('key', 'Arrivo', true));
  expect(shown()).toHaveLength(1);
  await act(async () => result.current.thread.sent('key', true));
  // A new key makes it a new message, even with equal text: one line from the thread and one on
  // its way make two.
  act(() => result.current.thread.sending('other', 'Arrivo', false));
  expect(shown()).toHaveLength(2);
});

test('the same text sent again before the thread brings the first stands there twice', async () => {
  const { circuit, talk, giulia, result, isRead, texts } = openThread();
  await isRead();
  act(() => result.current.thread.sending('key', 'Sì', false));
  say(talk, giulia, circuit, { content: 'Sì' });
  // Both calls run in one go, so the second text starts before the thread can have brought the
  // first.
  await act(async () => {
    result.current.thread.sent('key', true);
    result.current.thread.sending('other', 'Sì', false);
  });
  // Waits for the thread itself to hold the first one; counting earlier could find two lines that
  // are both still unconfirmed.
  await waitFor(() => expect(result.current.thread.thread?.items.at(-1)?.content).toBe('Sì'));
  expect(texts().filter((text) => text === 'Sì')).toHaveLength(2);
});

test('a conversation that was on screen shows at once, and is sent again only when it has changed', async () => {
  const first = openThread();
  await first.isRead();
  first.unmount();
  const thread = recentThread(first.member, conversationId);
  // The same circuit is handed on, so nothing has changed there since the first screen was closed.
  const { circuit, result, texts } = openThread(0, first.circuit, { thread, isRecent: true });
  expect(texts()).toContain('Ci vediamo alle otto?');
  const before = result.current.thread.thread;
  await act(() => result.current.thread.refresh());
  expect(circuit.requests.at(-1)?.address).toContain(`known=${thread?.version}`);
  // Compares identity and not content: an unchanged conversation must keep the very same array.
  expect(result.current.thread.thread?.items).toBe(before?.items);
});

// With 200 messages more the wanted one is found after 6 older pages. With 300 the jump gives up
// after 7, and an id that doesn't exist ends it after 1, when no older page is left.
test.each([
  [200, `${conversationId}-0`, 6, undefined],
  [300, `${conversationId}-0`, 7, 'Messaggio troppo vecchio: usa «Messaggi precedenti».'],
  [40, 'gone', 1, 'Messaggio non più disponibile.'],
])('a jump in a conversation with %i messages more', async (more, wanted, pages, word) => {
  const { circuit, result, isRead, said } = openThread(more);
  await isRead();
  await act(() => result.current.jumpTo(wanted));
  // Only requests for older pages carry beforeId, so the first read isn't counted.
  expect(circuit.requests.filter(({ address }) => address.includes('beforeId='))).toHaveLength(pages);
  expect(said).toEqual(word ? [word] : []);
  expect(result.current.focus?.id).toBe(word ? undefined : wanted);
});

test('a jump that begins while an older page is on its way waits for it, and goes on', async () => {
  const { result, isRead, said } = openThread(100);
  await isRead();
  await act(async () => {
    // Not awaited, so this page is still on its way when the jump begins.
    result.current.thread.more();
    await result.current.jumpTo(`${conversationId}-0`);
  });
  expect([result.current.focus?.id, said]).toEqual([`${conversationId}-0`, []]);
});

test('an older message that moves up into the page, where another was deleted, is not heard as a new one', async () => {
  const { circuit, talk, result, isRead } = openThread(60);
  await isRead();
  const page = result.current.thread.thread?.items ?? [];
  // Removes the newest message of the page, so the next read fills the page with an older one the
  // hook hasn't seen.
  talk.messages = talk.messages.filter(({ id }) => id !== page.at(-1)?.id);
  await act(() => result.current.thread.refresh());
  expect(result.current.thread.thread?.items.at(-1)?.id).toBe(page.at(-2)?.id);
  // Shows that the refresh did ask again; without that, the silence checked next would prove
  // nothing.
  expect(circuit.requests.length).toBeGreaterThan(1);
  expect(heard).not.toHaveBeenCalled();
});
