import { commandRun } from './commandRun';
import type { Kept } from './kept';
import { keptCommand } from './keptCommand';
import { keptFile } from './keptFile';
import { keptValue } from './keptValue';

type Command = { requestKey: string; text: string };

/** What outlives the app, and the life that the app is in: it ends at one of its waits. */
const mockPhone = { values: new Map<string, string>(), files: new Map<string, string>() };
let life = { number: 0, waitsLeft: 0, end: () => {} };

/** Waits for the phone or the server. Half of the deaths come before it has done its part, half after. */
function mockWait<T>(effect: () => T, inLife = life.number): Promise<T> {
  const never = new Promise<T>(() => {});
  if (inLife !== life.number) return never;
  life.waitsLeft--;
  if (life.waitsLeft >= 0) return Promise.resolve().then(effect);
  // A half stands for the death after the effect.
  if (life.waitsLeft > -1) effect();
  life.end();
  return never;
}

/** Each life has keys of its own, "wish.7", because what a dead one left waiting holds its queue for ever. */
function mockAt<T>(key: string, effect: (place: string) => T): Promise<T> {
  const [place = '', number] = key.split('.');
  return mockWait(() => effect(place), Number(number));
}

jest.mock('#/platform/secureStorage', () => ({
  getItem: (key: string) => mockAt(key, (place) => mockPhone.values.get(place) ?? null),
  setItem: (key: string, value: string) => mockAt(key, (place) => void mockPhone.values.set(place, value)),
  deleteItem: (key: string) => mockAt(key, (place) => void mockPhone.values.delete(place)),
}));
jest.mock('#/platform/files', () => ({
  fileSize: (path: string) => mockWait(() => mockPhone.files.get(path)?.length ?? null),
  readText: (path: string) =>
    mockWait(() => {
      const text = mockPhone.files.get(path);
      if (text === undefined) throw new Error('No such file');
      return text;
    }),
  async writeText(path: string, text: string) {
    await mockWait(() => void mockPhone.files.set(`${path}.tmp`, text.slice(1)));
    await mockWait(() => void (mockPhone.files.delete(`${path}.tmp`) && mockPhone.files.set(path, text)));
  },
  listFiles: (folder: string) =>
    mockWait(() => [...mockPhone.files.keys()].map((path) => ({ name: path.slice(folder.length + 1) }))),
  remove: (path: string) => mockWait(() => void mockPhone.files.delete(path)),
}));

const places: Record<string, (key: string) => Kept<Command>> = {
  'in the keystore': (key) => keptValue(key, { parse: JSON.parse, unreadable: 'stays' }),
  'in a file': (key) =>
    keptFile<Command>({
      key,
      folder: 'documents/kept',
      most: 1000,
      pack: (command) => ({ id: command.requestKey, text: JSON.stringify(command), note: {} }),
      unpack: (text) => JSON.parse(text),
    }),
};

const settled = () => new Promise((resolve) => setTimeout(resolve));
const keyOf = (number: number) => `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`;

/** Somebody who wants one thing done, whatever becomes of their app, and what has come of it by the end. */
async function wanting(place: (key: string) => Kept<Command>, waits: number) {
  const done = new Set<string>();
  mockPhone.values.clear();
  mockPhone.files.clear();
  let presses = 0;

  async function live() {
    const { number } = life;
    const key = `wish.${number}`;
    const rules = {
      store: keptCommand(place(key), 'OTHER_KEPT'),
      record: (command: Command) => command,
      send: ({ requestKey }: Command) => mockWait(() => void done.add(requestKey), number),
      isFinal: () => false,
      message: String,
      refresh: async () => ({}),
    };
    const run = commandRun<Command, Command, void>(key);
    run.open(() => rules);
    await settled();
    while (life.number === number && presses < 9 && (run.state.now.pending || done.size === 0)) {
      await run.send(rules, { requestKey: keyOf(++presses), text: 'caffè' });
      await settled();
    }
  }

  /** Whether the app died. */
  const begin = (waitsLeft: number) =>
    new Promise<boolean>((resolve) => {
      life = { number: life.number + 1, waitsLeft, end: () => resolve(true) };
      void live().then(() => resolve(false));
    });
  const hasDied = await begin(waits);
  if (hasDied) await begin(Number.POSITIVE_INFINITY);
  return { hasDied, done: done.size, left: [...mockPhone.values.keys(), ...mockPhone.files.keys()] };
}

test.each(Object.entries(places))(
  'a command kept %s is carried out once, wherever the app dies',
  async (_, place) => {
    const outcomes = [];
    for (let waits = 0, hasDied = true; hasDied; waits += 0.5) {
      const { hasDied: isOver, ...outcome } = await wanting(place, waits);
      hasDied = isOver;
      outcomes.push({ waits, ...outcome });
    }
    expect(outcomes.filter(({ done, left }) => done !== 1 || left.length > 0)).toEqual([]);
    expect(outcomes.length).toBeGreaterThan(10);
  },
);
