import { ageOf } from '#/core/ageOf';
import { createSound, type Sound } from '#/platform/sounds';

/** Between two sounds of the cash register, whoever rang them. */
export const CHACHING_GAP_MS = 5000;
const betweenLevelsMs = 1200;

/** The plain sound first, then one for each level of the network. */
const files: number[] = [
  require('../../assets/sounds/cha_ching.wav'),
  require('../../assets/sounds/chaching_l1.wav'),
  require('../../assets/sounds/chaching_l2.wav'),
  require('../../assets/sounds/chaching_l3.wav'),
  require('../../assets/sounds/chaching_l4.wav'),
  require('../../assets/sounds/chaching_l5.wav'),
];

const sounds: Sound[] = [];
let lastAt = 0;

export function chaChingDue(last: number, now: number): boolean {
  return ageOf(last, now) >= CHACHING_GAP_MS;
}

/** The levels that are heard: each once, the lowest first, at most three. */
export function levelSoundOrder(levels: readonly number[]): number[] {
  const known = [...new Set(levels)].filter((level) => Number.isInteger(level) && level >= 1 && level <= 5);
  return known.sort((one, other) => one - other).slice(0, 3);
}

/** Rings for earnings at these levels. False when the last ring is too near, or the plain sound can't start. */
export function playChaChing(levels: readonly number[] = []): boolean {
  const now = Date.now();
  if (!chaChingDue(lastAt, now)) return false;
  lastAt = now;
  const [first, ...further] = levelSoundOrder(levels);
  if (first === undefined) return ring(0);
  ring(first);
  further.forEach((level, index) => {
    setTimeout(() => ring(level), (index + 1) * betweenLevelsMs);
  });
  return true;
}

/** The system rang with a notification: the app keeps its distance from that too. */
export function markSystemChaChing(): void {
  lastAt = Date.now();
}

function ring(sound: number): boolean {
  try {
    sounds[sound] ??= createSound(files[sound] as number);
    sounds[sound].play();
    return true;
  } catch {
    return false;
  }
}
