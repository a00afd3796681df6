import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { ApiError, tokenNotRenewed } from '#/core/requests/apiError';
import type { ChatMessage } from '#/member/sectionRecords';
import { Alert } from '#/ui/kit';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { allConversations, type Conversation, conversationsOf } from '#dev/circuit/town/conversations';
import { type Member, memberOf } from '#dev/circuit/town/members';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { NetworkChatComposer } from './NetworkChatComposer';
import type { ComposerProps } from './useComposer';

jest.mock('#/platform/files');
jest.mock('#/core/pushes/chatSounds', () => ({ playChatSend: () => null }));
jest.mock('#/platform/recorder', () => ({}));

const conversationId = 'chat-luca-moretti';
const calls = { onSaved: jest.fn(), onState: jest.fn(), onSending: jest.fn(), onSendEnded: jest.fn() };
const field = 'Scrivi un messaggio';

function openComposer(circuit = createCircuit(), more: Partial<ComposerProps> = {}) {
  const giulia = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
  const said = () =>
    conversationsOf(giulia, circuit)
      .find(({ id }) => id === conversationId)
      ?.messages.map(({ content }) => content) ?? [];
  const composer = (account: Pick<ComposerProps, 'origin' | 'getToken'>) => (
    <NetworkChatComposer
      {...account}
      {...calls}
      conversationId={conversationId}
      memberId={giulia.id}
      messages={[]}
      onReplyClear={() => {}}
      {...more}
    />
  );
  return { ...open(composer, 'Giulia Ferrari', circuit), said };
}

/** Writes once the conversation takes something. */
async function say(text: string) {
  await waitFor(() => expect(screen.getByLabelText(field).props.editable).toBe(true));
  await write(field, text);
}

const textIn = () => screen.getByLabelText(field).props.value;

test('a message is sent, and the input is free for the next one', async () => {
  const { said } = openComposer();
  await say('Arrivo! ');
  await press('Invia');
  await screen.findByText('Messaggio inviato.');
  expect(said().at(-1)).toBe('Arrivo!');
  const [[requestKey, text]] = calls.onSending.mock.calls;
  expect([text, calls.onSendEnded.mock.lastCall]).toEqual(['Arrivo!', [requestKey, true]]);
  expect([textIn(), canPress('Registra nota vocale'), keystore.size]).toEqual(['', true, 0]);
});

test('a message whose answer is lost is still there when the conversation opens again, and arrives once', async () => {
  const { circuit, said } = openComposer();
  const before = said().length;
  circuit.fail({ action: 'send', kind: 'lost' });
  await say('Arrivo!');
  await press('Invia');
  await screen.findByText('Esito non confermato. La richiesta resta salvata: tocca invio per riprovare.');
  expect([textIn(), canPress('Invia')]).toEqual(['', false]);

  screen.unmount();
  openComposer(circuit);
  await screen.findByDisplayValue('Arrivo!');
  await press('Riprova invio');
  await screen.findByText('Messaggio inviato.');
  expect(said().slice(before)).toEqual(['Arrivo!']);
});

test.each([
  [
    'refused for good',
    409,
    'Richiesta già registrata con dati diversi (409). Bozza scartata: riscrivi e reinvia.',
  ],
  ['let go by its writer', 503, 'Richiesta scartata. Puoi modificare e reinviare.'],
])('the text of a message that was %s comes back', async (_, status, notice) => {
  const { circuit } = openComposer();
  circuit.fail({ action: 'send', kind: 'refused', status });
  await say('Arrivo!');
  await press('Invia');
  if (status === 503) await press('Scarta richiesta');
  await screen.findByText(notice);
  expect([textIn(), canPress('Invia')]).toEqual(['Arrivo!', true]);
});

test('what is written while a message is on its way outlives a second sending', async () => {
  const { circuit } = openComposer();
  circuit.fail({ action: 'send', kind: 'unreachable' });
  await say('Arrivo!');
  fireEvent.press(screen.getByLabelText('Invia'));
  fireEvent.changeText(screen.getByLabelText(field), 'Porto il dolce');
  await press('Riprova invio');
  await screen.findByText('Messaggio inviato.');
  expect(textIn()).toBe('Porto il dolce');
});

/** So long after the last letter the phone keeps what is written. */
const pause = () => act(() => new Promise((resolve) => setTimeout(resolve, 600)));

test.each([
  ['Riprova invio', 'Arrivo'],
  ['Scarta richiesta', 'Arrivo!\nArrivo'],
])(
  'what was written since is there again after “%s”, also when the conversation was left',
  async (way, left) => {
    const { circuit } = openComposer();
    circuit.fail({ action: 'send', kind: 'unreachable' });
    await say('Arrivo!');
    fireEvent.press(screen.getByLabelText('Invia'));
    fireEvent.changeText(screen.getByLabelText(field), 'Arrivo');
    await pause();
    screen.unmount();
    openComposer(circuit);
    await screen.findByDisplayValue('Arrivo!');
    await press(way);
    await screen.findByDisplayValue(left);
    await pause();
    screen.unmount();
    openComposer(circuit);
    await screen.findByDisplayValue(left);
  },
);

test.each(['stays', 'leaves at once'])(
  'a message that was corrected as it went out leaves no draft, where its writer %s',
  async (what) => {
    const { said } = openComposer();
    await say('Alle otto');
    await pause();
    await write(field, 'Alle nove');
    fireEvent.press(screen.getByLabelText('Invia'));
    if (what !== 'stays') screen.unmount();
    await pause();
    expect([said().at(-1), keystore.size]).toEqual(['Alle nove', 0]);
  },
);

test('a message goes on when the conversation is closed, and its writer hears of it if it fails', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockReturnValue();
  for (const [kind, alerts] of [
    ['late', 0],
    ['unreachable', 1],
  ] as const) {
    const { circuit, said } = openComposer();
    circuit.fail({ action: 'send', kind, milliseconds: 50 });
    await say(`Arrivo ${kind}`);
    fireEvent.press(screen.getByLabelText('Invia'));
    screen.unmount();
    await act(() => new Promise((resolve) => setTimeout(resolve, 300)));
    expect([said().at(-1) === `Arrivo ${kind}`, alert.mock.calls.length]).toEqual([kind === 'late', alerts]);
  }
});

test('a message on its way stands in the thread when the conversation opens again, and the input is free', async () => {
  jest.useFakeTimers();
  const { circuit, said } = openComposer();
  const before = said().length;
  circuit.fail({ action: 'send', kind: 'late', milliseconds: 9_000 });
  await say('Arrivo!');
  fireEvent.press(screen.getByLabelText('Invia'));
  await settled();
  screen.unmount();
  calls.onSending.mockClear();
  calls.onSendEnded.mockClear();

  openComposer(circuit);
  await say('');
  const [[requestKey, text]] = calls.onSending.mock.calls;
  expect([text, textIn(), canPress('Invia')]).toEqual(['Arrivo!', '', false]);
  await act(() => jest.advanceTimersByTimeAsync(9_000));
  expect(calls.onSendEnded).toHaveBeenCalledWith(requestKey, true);
  expect(said().slice(before)).toEqual(['Arrivo!']);
  jest.useRealTimers();
});

test('what can’t be read any more is let go, and gives way to new messages', async () => {
  const { circuit } = openComposer();
  await say('Bozza');
  circuit.fail({ action: 'send', kind: 'unreachable' });
  await press('Invia');
  await settled();
  for (const key of keystore.keys()) keystore.set(key, '{');
  screen.unmount();
  openComposer(circuit);
  await press('Scarta richiesta');
  await say('Di nuovo');
  await press('Invia');
  await screen.findByText('Messaggio inviato.');
});

test('whoever was taken out of an open group learns that', async () => {
  const circuit = createCircuit();
  const giulia = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
  const group = conversationsOf(giulia, circuit).find(({ name }) => name) as Conversation;
  openComposer(circuit, { conversationId: group.id, isGroup: true });
  await say('Ci sono anch’io');
  group.memberIds = group.memberIds.filter((id) => id !== giulia.id);
  await press('Invia');
  await screen.findByText('Non fai più parte di questo gruppo.');
  screen.unmount();
  openComposer(circuit, { conversationId: group.id, isGroup: true });
  await screen.findByText('Non fai più parte di questo gruppo.');
});

test('whoever is blocked no more can write again without doing anything', async () => {
  jest.useFakeTimers();
  const circuit = createCircuit();
  const talk = allConversations(circuit).find(({ id }) => id === conversationId) as Conversation;
  talk.blockedBy.add('luca');
  openComposer(circuit);
  await screen.findByText(/^Contatto bloccato\./);
  talk.blockedBy.clear();
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  await say('Eccomi');
  jest.useRealTimers();
});

test('nobody is sent out of the app because the phone can’t renew its token without a network', async () => {
  const getToken = () => Promise.reject(new ApiError(401, tokenNotRenewed));
  openComposer(undefined, { getToken });
  await screen.findByText('Invio non disponibile. Riapri la conversazione per riprovare.');
});

test('reads are told once', async () => {
  AppState.currentState = 'active';
  const unread = { id: 'chat-luca-moretti-4', mine: false, unread: true } as ChatMessage;
  const { circuit } = openComposer(undefined, { messages: [unread] });
  const receipts = () => circuit.requests.filter(({ text }) => text.includes('"read"'));
  await waitFor(() => expect(receipts()).toHaveLength(1));
  await settled();
  expect(receipts().map(({ text }) => JSON.parse(text).messageIds)).toEqual([[unread.id]]);
});
