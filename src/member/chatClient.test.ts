/*
 * Runs the chat client and the chat commands against a mocked fetch, to pin down what they accept,
 * what they refuse and with which status. The fixtures share their ids, so a context, a command
 * and a receipt belong together until a table row changes one field. A test that expects a reply
 * has to set it with `answer` before it calls the client.
 */
import type { ApiError } from '#/core/requests/apiError';
import {
  chatRequest,
  type EnabledContext,
  liveOf,
  parseOnline,
  parseTyping,
  readChatAttachment,
  readChatContext,
} from './chatClient';
import type { ChatCommand } from './chatCommands';
import { pendingChatCommand, sendChatCommand } from './chatCommands';

const origin = 'https://circuit.example';
/**
 * id(1) gives 11111111-0000-4000-8000-000000000000. Only single digits give the right length.
 */
const id = (digit: number) => `${String(digit).repeat(8)}-0000-4000-8000-000000000000`;
const context: EnabledContext = {
  enabled: true,
  actorId: id(1),
  memberId: id(2),
  conversationId: 'chat-luca',
  requestKey: id(3),
};
/**
 * The key differs from the one in `context`, because a receipt must repeat the key of the command.
 */
const names = { conversationId: 'chat-luca', expectedMemberId: id(2), requestKey: id(4) };
const signal = new AbortController().signal;
const getToken = async () => 'token';

const request = jest.fn<Promise<Response>, [string, RequestInit]>();
globalThis.fetch = request as unknown as typeof fetch;
// The reset drops the prepared reply as well as the recorded calls, so nothing carries over to the
// next test.
beforeEach(() => request.mockReset());

/**
 * Every call would get this same Response, whose body can be read only once, so one `answer`
 * serves one request.
 */
const answer = (body: unknown, status = 200) =>
  request.mockResolvedValue(new Response(JSON.stringify(body), { status }));

const readContext = () => readChatContext(origin, getToken, 'chat-luca', id(2), signal);

// Unknown fields are kept, while `enabled: false` outweighs all the others and leaves nothing
// else. The changed actorId fails for its capital letter, and mutedUntil for being one character
// over its 40.
test.each([
  [
    { ...context, more: 1 },
    { ...context, more: 1 },
  ],
  [{ ...context, enabled: false }, { enabled: false }],
  [{ ...context, actorId: id(1).replace('1', 'A') }, 502],
  [{ ...context, memberId: id(9) }, 502],
  [{ ...context, canMedia: 'true' }, 502],
  [{ ...context, mutedUntil: 'x'.repeat(41) }, 502],
])('the context in %j', async (body, expected) => {
  answer(body);
  const outcome = await readContext().catch(({ status }) => status);
  expect(outcome).toEqual(expected);
});

// A `cause` is cut to 120 characters. An `error` is passed on only in the CHAT_GROUP_ form;
// otherwise just the status remains.
test.each([
  [{ cause: 'x'.repeat(200) }, 'x'.repeat(120)],
  [{ error: 'CHAT_GROUP_FULL' }, 'CHAT_GROUP_FULL'],
  [{ error: 'FORBIDDEN' }, undefined],
])('the cause of a refusal', async (body, causeCode) => {
  answer(body, 409);
  const failure = (await chatRequest(origin, getToken, signal).catch((error) => error)) as ApiError;
  expect([failure.status, failure.causeCode]).toEqual([409, causeCode]);
});

test('sends nothing to another address, nor for a conversation or a message that there can’t be', async () => {
  // `commands` is declared further down, which works because this body runs only after the whole
  // module has been evaluated.
  const refused = [
    chatRequest(`${origin}/`, getToken, signal),
    chatRequest(origin, getToken, signal, 'chat.luca'),
    readChatAttachment(origin, getToken, '../me', signal),
    sendChatCommand(origin, getToken, { ...context, memberId: id(9) }, commands.text as ChatCommand, signal),
  ];
  for (const { status, reason } of await Promise.allSettled(refused).then((all) => all as never[]))
    expect([status, (reason as { status: number }).status]).toEqual(['rejected', 400]);
  expect(request).not.toHaveBeenCalled();
});

/**
 * Each command is sound as it stands, so the change in a row alone decides. 60 seconds is the
 * longest voice note allowed.
 */
const commands: Record<string, ChatCommand> = {
  text: { action: 'send', ...names, text: 'Ciao' },
  voice: { action: 'media', ...names, mediaType: 'audio', base64: 'AA==', durationSeconds: 60 },
  block: { action: 'block', ...names, blocked: true },
};

// Commands are checked for exact fields, so `more` is refused here though a context may have it. A
// reply id may be missing but not null. An image needs a null duration, so changing only the
// mediaType fails.
test.each([
  ['text', {}, true],
  ['text', { text: ' Ciao' }, false],
  ['text', { replyToId: null }, false],
  ['text', { mentionMemberIds: [id(5), id(5)] }, false],
  ['text', { more: 1 }, false],
  ['text', { conversationId: 'chat-emma' }, false],
  ['voice', {}, true],
  ['voice', { durationSeconds: 61 }, false],
  ['voice', { mediaType: 'image' }, false],
  ['block', {}, true],
])('a kept %s with %j can be sent: %s %s', (kind, changes, isSound) => {
  const command = { ...commands[kind], ...changes };
  const restore = () => pendingChatCommand({ actorId: id(1), command }, context);
  // `toBe` asks for the very object that was kept, not a copy of it.
  if (isSound) expect(restore()).toBe(command);
  else expect(restore).toThrow('PENDING_INVALID');
  expect(() => pendingChatCommand({ actorId: id(9), command }, context)).toThrow('PENDING_INVALID');
});

// A sent message needs the id of the new message in its receipt, and a block must confirm the
// value that was asked for.
test.each([
  ['text', {}, 502],
  ['text', { messageId: 'm1' }, undefined],
  ['block', { blocked: false }, 502],
])('a receipt for a %s with %j', async (kind, outcome, failure) => {
  const { action } = commands[kind] as ChatCommand;
  const { conversationId, requestKey } = names;
  answer({ actorId: id(1), memberId: id(2), conversationId, requestKey, action, ...outcome });
  const sent = sendChatCommand(origin, getToken, context, commands[kind] as ChatCommand, signal);
  expect(
    await sent.then(
      () => undefined,
      ({ status }) => status,
    ),
  ).toBe(failure);
});

test('takes what can be read of who writes and who is there', () => {
  const many = ['x'.repeat(81), '', 'A', 'B', 'C', 'D', 'E', 'F'];
  // Unfit names are filtered out before the cut to five, so A to E remain and F falls away. A
  // conversation left without names is dropped, as is one whose id has a dot.
  expect(parseTyping({ typing: { c1: many, c2: ['x'.repeat(81)], 'c.3': ['A'] } })).toEqual({
    c1: ['A', 'B', 'C', 'D', 'E'],
  });
  const online = {
    c1: { online: true, lastSeenAt: null, more: 1 },
    c2: { online: true, lastSeenAt: 'ieri' },
  };
  expect(parseOnline({ online })).toEqual({ c1: { online: true, lastSeenAt: null } });
  expect([parseTyping(null), parseOnline({ online: [] })]).toEqual([{}, {}]);
  // A plain lookup of "constructor" would find what every object inherits; only own keys may
  // count.
  expect(['c1', '__proto__', 'constructor'].map((chat) => liveOf({ c1: 1 }, chat))).toEqual([
    1,
    undefined,
    undefined,
  ]);
});
