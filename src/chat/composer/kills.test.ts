import type { EnabledContext } from '#/member/chatClient';
import type { ChatCommand, ChatReceipt } from '#/member/chatCommands';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { conversationsOf } from '#dev/circuit/town/conversations';
import { type Member, memberOf } from '#dev/circuit/town/members';
import { mortalPhone } from '#dev/testing/mortalPhone';

const mockPhone = mortalPhone();
jest.mock('#/platform/secureStorage', () => mockPhone.secureStorage);
jest.mock('#/platform/files', () => mockPhone.files);

// What a killed app still waits for never comes, not even the end of its patience.
jest.useFakeTimers({ doNotFake: ['setImmediate', 'Date'] });

const circuit = createCircuit();
const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
const sender = { origin, getToken: () => mockPhone.wait(getToken) };

const giulia = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
const conversationId = 'chat-luca-moretti';
const messagesThere = () =>
  conversationsOf(giulia, circuit).find(({ id }) => id === conversationId)?.messages.length ?? 0;

/** An app that was just started: it knows nothing but what the phone has kept. */
function startApp() {
  let app = {} as typeof import('./sending') &
    typeof import('#/member/chatClient') &
    typeof import('#/core/kept/commandRun');
  jest.isolateModules(() => {
    app = {
      ...require('./sending'),
      ...require('#/member/chatClient'),
      ...require('#/core/kept/commandRun'),
    };
  });
  // The phone's modules bring a `fetch` of their own.
  globalThis.fetch = (input, init) => mockPhone.wait(() => circuit.fetch(input, init));
  return app;
}

const said = {
  text: { action: 'send', text: 'Arrivo!' },
  photo: { action: 'media', mediaType: 'image', base64: 'AAAA', durationSeconds: null },
};

type Said = (typeof said)[keyof typeof said];

/** Somebody with one thing to say, who sends it until the app calls it sent, or shows it in the conversation. */
async function live(before: number, what: Said): Promise<void> {
  const { readChatContext, chatRules, commandRun, newRequestKey } = startApp();
  const { signal } = new AbortController();
  const context = await readChatContext(origin, sender.getToken, conversationId, giulia.id, signal);
  const rules = { ...chatRules(sender, context as EnabledContext), refresh: async () => ({}) };
  const run = commandRun<ChatCommand, ChatCommand, ChatReceipt>(rules.store.key);
  run.open(() => rules);
  await new Promise(setImmediate);
  const { action, ...content } = what;
  const names = { conversationId, expectedMemberId: giulia.id, requestKey: newRequestKey() };
  for (let presses = 0; presses < 5; presses++) {
    if (run.state.now.pending === null && messagesThere() > before) return;
    await run.send(rules, { action, ...names, ...content } as ChatCommand);
  }
}

/** Whether the app was killed. */
const begin = (before: number, waitsLeft: number, what: Said) =>
  mockPhone.live(waitsLeft, () => live(before, what));

test.each([
  ['text', 'arrives', 20],
  ['text', 'gets lost', 26],
  ['photo', 'arrives', 20],
  ['photo', 'gets lost', 26],
] as const)('a %s whose answer %s arrives once, wherever the app is killed', async (kind, answer, least) => {
  const outcomes = [];
  for (let waits = 0, isKilled = true; isKilled; waits += 0.5) {
    const before = messagesThere();
    if (answer === 'gets lost') circuit.fail({ action: said[kind].action, kind: 'lost' });
    isKilled = await begin(before, waits, said[kind]);
    // Killed again at the same place, the next life brings it to its end.
    if (isKilled && (await begin(before, waits, said[kind]))) {
      await begin(before, Number.POSITIVE_INFINITY, said[kind]);
    }
    outcomes.push({ waits, made: messagesThere() - before, kept: mockPhone.values.size });
  }
  expect(outcomes.filter(({ made, kept }) => made !== 1 || kept > 0)).toEqual([]);
  expect(outcomes.length).toBeGreaterThan(least);
});
