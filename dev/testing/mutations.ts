import { pick, type Random, seeded } from './random';

/** Test support: what a reply can look like when the other side, or the way between, is broken. */

const strangers = [
  null,
  true,
  false,
  0,
  -1,
  2.5,
  1e21,
  '',
  ' ',
  'constructor',
  '__proto__',
  '\u0001',
  '2024-02-30',
  '2024-13-45T99:00:00Z',
  'https://[',
  '-5',
  'x'.repeat(10_000),
  '9'.repeat(3_000),
  [],
  [null],
  {},
  { length: 3 },
];

/** A copy of `value` with one change somewhere in it. */
function mutated(value: unknown, random: Random): unknown {
  const isDeep = typeof value === 'object' && value !== null && Object.keys(value).length > 0;
  if (!isDeep || random() < 0.1) return pick(random, strangers);
  if (Array.isArray(value)) {
    const place = Math.floor(random() * value.length);
    const changes = [
      () => value.with(place, mutated(value[place], random)),
      () => value.toSpliced(place, 1),
      () => [...value, value[place]],
      () => Array.from({ length: 4_000 }, () => value[place]),
    ];
    return random() < 0.7 ? changes[0]?.() : pick(random, changes)();
  }
  const name = pick(random, Object.keys(value));
  const { [name]: field, ...rest } = value as Record<string, unknown>;
  return random() < 0.2 ? rest : { ...value, [name]: mutated(field, random) };
}

/** A copy with single fields set, named as "items.0.level"; undefined removes the field. */
export function changed<T>(sample: T, changes: Record<string, unknown>): T {
  const copy = structuredClone(sample);
  for (const [path, value] of Object.entries(changes)) {
    const names = path.split('.');
    const last = names.pop() as string;
    const place = names.reduce(
      (at, name) => at[name] as Record<string, unknown>,
      copy as Record<string, unknown>,
    );
    if (value === undefined) delete place[last];
    else place[last] = value;
  }
  return copy;
}

export function* mutations(sample: unknown, count = 3_000, seed = 1): Generator<unknown> {
  const random = seeded(seed);
  for (let i = 0; i < count; i++) {
    let reply = mutated(sample, random);
    while (random() < 0.3) reply = mutated(reply, random);
    yield reply;
  }
}

/**
 * The different failures, as texts, that `validate` gives for some thousand mutations of a good sample:
 * a sound one accepts, or refuses with its own error.
 */
export function failuresOnMutations(sample: unknown, validate: (reply: unknown) => unknown): string[] {
  validate(sample);
  const failures = new Set<string>();
  for (const reply of mutations(sample)) {
    try {
      validate(reply);
    } catch (error) {
      failures.add(String(error));
    }
  }
  return [...failures];
}
