/*
 * Runs a presence against a made-up clock, position and service, to see when it sends, when it
 * reads and in which order. A test changes the state of its world between calls, and the log tells
 * what the presence did. The helper tick() moves the clock and the member first, then runs one
 * tick.
 */
import { createPresence } from './presence';
import { SocialError } from './socialCommands';
import type { LocationShare } from './socialView';

/**
 * One metre in degrees of latitude, so that north can count metres.
 */
const metre = 1 / 111_195;

function world(share: LocationShare | null) {
  const log: string[] = [];
  const state = { now: 1_000_000, north: 0, permission: true, share, revision: share?.revision ?? 0 };
  const presence = createPresence({
    key: () => '5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05',
    now: () => state.now,
    async position(ask) {
      log.push(ask ? 'ask' : 'look');
      if (!state.permission && ask) throw new SocialError('PERMISSION');
      return state.permission ? { latitude: state.north * metre, longitude: 0 } : null;
    },
    async read() {
      log.push('read');
      return state.share;
    },
    async send(command) {
      if (command.action !== 'setLocation') throw new Error('unexpected');
      // A stale revision is refused before the log is written, so the log holds accepted sends
      // only.
      if (command.expectedRevision !== state.revision) throw new SocialError('SOCIAL_CHANGED');
      log.push(`send ${command.isSharing} ${command.latitude === undefined ? 'nowhere' : 'here'}`);
      state.revision += 1;
      return { action: 'setLocation', revision: state.revision };
    },
  });
  async function tick(seconds: number, north: number) {
    state.now += seconds * 1000;
    state.north += north;
    return presence.tick();
  }
  return { log, state, presence, tick };
}

const on: LocationShare = { isSharing: true, visibility: 'everyone', revision: 4 };

test('a position is sent after 50 metres or two minutes, and read only when nothing is known', async () => {
  const { tick, log } = world(on);
  expect(await tick(0, 0)).toBe(true);
  expect(await tick(60, 20)).toBe(false);
  // Now 50.2 metres from the place last sent, so it is sent after 90 seconds. That restarts the
  // two minutes: 119 seconds are too few, one more is enough.
  expect(await tick(30, 30.2)).toBe(true);
  expect(await tick(119, 0)).toBe(false);
  expect(await tick(1, 0)).toBe(true);
  expect(log.filter((step) => step === 'read')).toHaveLength(1);
});

test('without sharing nobody looks where the member is', async () => {
  const { tick, log } = world({ ...on, isSharing: false });
  // The first tick reads because nothing is known. At 299 seconds "off" is still believed, at 300
  // it is read again.
  for (const seconds of [0, 299, 1]) expect(await tick(seconds, 0)).toBe(false);
  expect(log).toEqual(['read', 'read']);
});

test('a refused permission ends a change before any request; a share that is not trusted is never written', async () => {
  const refused = world(on);
  refused.state.permission = false;
  await expect(refused.presence.set(true, 'everyone')).rejects.toThrow('PERMISSION');
  // The permission comes before the read, so a refusal leaves nothing else in the log.
  expect(refused.log).toEqual(['ask']);
  expect(await refused.tick(0, 0)).toBe(false);
  await expect(world(null).presence.set(false)).rejects.toThrow('PERSONAL_SOCIAL_UNAVAILABLE');
});

test('after a change from elsewhere the setting is read again, and changes wait for each other', async () => {
  const { presence, state, log, tick } = world(on);
  await tick(0, 0);
  state.revision = 9;
  state.share = { ...on, revision: 9 };
  // The presence holds revision 5 from its own send. It forgot the share before sending, which is
  // why the next tick reads.
  await expect(tick(120, 0)).rejects.toThrow('SOCIAL_CHANGED');
  const told = jest.fn();
  presence.subscribe(told);
  log.length = 0;
  // The set waits for the whole tick. It then reads revision 9 while the world is already at 10,
  // so its refusal is swallowed.
  await Promise.all([presence.tick(), presence.set(false, 'everyone').catch(() => {})]);
  expect(log.slice(0, 3)).toEqual(['read', 'look', 'send true here']);
  expect(told).toHaveBeenCalled();
});
