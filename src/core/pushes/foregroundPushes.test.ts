import type { createSound } from '#/platform/sounds';

jest.mock('#/platform/sounds', () => ({ createSound: jest.fn() }));

const message = { kind: 'network_chat_message', conversationId: 'luca' };
const played: number[] = [];
let pushes: typeof import('./foregroundPushes');
let chaChing: typeof import('#/home/chaChing');
let chat: typeof import('./chatSounds');

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
  played.length = 0;
  // Each test begins with an app that has not rung yet; a sound is known by its place in order of making.
  jest.isolateModules(() => {
    let made = 0;
    jest.mocked(require('#/platform/sounds').createSound as typeof createSound).mockImplementation(() => {
      const place = made++;
      return { play: () => void played.push(place) };
    });
    pushes = require('./foregroundPushes');
    chaChing = require('#/home/chaChing');
    chat = require('./chatSounds');
  });
});
afterEach(() => jest.useRealTimers());

test.each([
  ['the conversation on screen', message, [false, false, false]],
  ['another conversation', { ...message, conversationId: 'emma' }, [true, false, true]],
  ['another one, silently', { ...message, conversationId: 'emma', silent: '1' }, [true, false, false]],
  ['an order', { kind: 'new_order' }, [true, true, false]],
  ['an order, silently', { kind: 'new_order', silent: '1' }, [true, false, false]],
  ['no data', undefined, [true, true, false]],
])('presents %s', (_name, data, [banner, systemSound, chatSound]) => {
  pushes.setOpenChat('luca');
  expect(pushes.foregroundPresentation(data)).toEqual({ banner, systemSound, chatSound });
});

test('with no conversation on screen an empty one is not visible', () => {
  expect(pushes.isChatPushVisibleNow({ ...message, conversationId: '' })).toBe(false);
});

test.each<[Record<string, string | undefined>, number | null, boolean]>([
  [{ money: 'network', level: '3' }, 3, true],
  [{ money: 'network', level: '3', silent: '1' }, 3, false],
  [{ money: 'store', level: '3' }, null, false],
  [{ money: 'network' }, null, true],
  [{ money: 'network', level: '' }, null, true],
  [{ money: 'network', level: '6' }, null, true],
  [{ money: 'network', level: '2.5' }, null, true],
])('reads the money push %j', (data, level, rings) => {
  expect([pushes.levelFromPush(data), pushes.isMoneyPush(data)]).toEqual([level, rings]);
});

test('a failing listener keeps a money push from nobody', () => {
  const heard = jest.fn();
  pushes.onMoneyPush(() => {
    throw new Error('closed');
  });
  pushes.onMoneyPush(heard);
  pushes.emitMoneyPush(2);
  pushes.emitMoneyPush();
  expect(heard.mock.calls).toEqual([[2], [null]]);
});

test('rings for three levels one after the other, and not again within five seconds', () => {
  expect(chaChing.levelSoundOrder([5, 1, 1, 3, 2, 0, 2.5])).toEqual([1, 2, 3]);
  expect(chaChing.playChaChing([5, 1, 1, 3, 2])).toBe(true);
  expect(played).toHaveLength(1);
  jest.advanceTimersByTime(2_399);
  expect(played).toHaveLength(2);
  jest.advanceTimersByTime(2_600);
  expect(played).toHaveLength(3);
  expect(chaChing.playChaChing()).toBe(false);
  jest.advanceTimersByTime(1);
  expect(chaChing.playChaChing([0, 7])).toBe(true);
  chaChing.markSystemChaChing();
  jest.advanceTimersByTime(4_999);
  expect(chaChing.playChaChing([1])).toBe(false);
  expect(played).toHaveLength(4);
});

test('a message rings once for its push and for the screen that finds it', () => {
  expect([chat.playChatReceive(), chat.playChatReceive()]).toEqual([null, null]);
  jest.advanceTimersByTime(3_000);
  chat.playChatReceive();
  expect(played).toEqual([0, 0]);
});

test('tells why a sound can’t play, and plays those that can', () => {
  jest.isolateModules(() => {
    const make = jest.mocked(require('#/platform/sounds').createSound as typeof createSound);
    make.mockReset();
    make.mockReturnValueOnce({ play: () => {} }).mockReturnValueOnce({
      play: () => {
        throw 'busy';
      },
    });
    make.mockImplementationOnce(() => {
      throw new Error('no memory');
    });
    const { playChatReceive, playChatSend, playChatInvite, playReactionPop } = require('./chatSounds');
    expect([playChatReceive(), playChatSend(), playChatInvite(), playReactionPop()]).toEqual([
      null,
      'riproduzione',
      'no memory',
      'no memory',
    ]);
  });
});
