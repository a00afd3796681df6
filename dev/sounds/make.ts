/** Makes the app's sounds anew: `npx tsx dev/sounds/make.ts`. */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { bell, click, marimba, master, silence, slide, type Track, wav } from './synth';

const folder = join(__dirname, '../../assets/sounds');

/** The keys go down and the drawer springs open. */
function drawer(track: Track) {
  click(track, 0, 2100, 0.8);
  click(track, 0.034, 3300, 0.55);
  click(track, 0.062, 1500, 0.9, 0.02);
}

/** The register of a store: two bells that ring together, under a hammer that bounces twice. */
function cashRegister(pitch: number): Track {
  const track = silence(1.1);
  drawer(track);
  const ring = 0.1;
  bell(track, { pitch, at: ring, loud: 0.9, seconds: 0.3 });
  bell(track, { pitch: pitch * 1.26, at: ring + 0.012, loud: 0.75, seconds: 0.34 });
  bell(track, { pitch: pitch * 1.26, at: ring + 0.085, loud: 0.4, seconds: 0.3 });
  bell(track, { pitch, at: ring + 0.14, loud: 0.22, seconds: 0.3 });
  return track;
}

type Stroke = [pitch: number, at: number];

/**
 * Earnings at a level of the network ring as many strokes as the level has steps, each level in a rhythm of its
 * own and higher than the one before, from wood to metal.
 */
function levelRegister(strokes: Stroke[], metal: number): Track {
  const track = silence(1.15);
  drawer(track);
  for (const [pitch, at] of strokes) {
    marimba(track, { pitch, at: 0.1 + at, loud: 1 - metal, seconds: 0.13 });
    bell(track, { pitch, at: 0.1 + at, loud: metal, seconds: at === strokes.at(-1)?.[1] ? 0.28 : 0.12 });
  }
  return track;
}

function notes(seconds: number, pitches: number[], apart: number): Track {
  const track = silence(seconds);
  pitches.forEach((pitch, index) => {
    marimba(track, { pitch, at: index * apart, loud: 0.8 + index * 0.1 });
  });
  return track;
}

/** A call of three notes, twice: it carries over a kitchen's noise by its melody, not by a shrill pitch. */
function newOrder(): Track {
  const track = silence(1.75);
  for (const start of [0, 0.62]) {
    [g5, c6, e6].forEach((pitch, index) => {
      const at = start + index * 0.14;
      marimba(track, { pitch, at, loud: 1, seconds: 0.2 });
      bell(track, { pitch, at, loud: 0.35, seconds: 0.28 });
    });
  }
  return track;
}

function slides(seconds: number, lay: (track: Track) => void): Track {
  const track = silence(seconds);
  lay(track);
  return track;
}

const [c5, e5, g5, c6, e6, g6, c7, e7] = [523.3, 659.3, 784, 1046.5, 1318.5, 1568, 2093, 2637] as const;

const sounds: Record<string, { track: Track; level: number }> = {
  cha_ching: { track: cashRegister(g6), level: -14 },
  chaching_l1: { track: levelRegister([[g5, 0]], 0), level: -15 },
  chaching_l2: {
    track: levelRegister(
      [
        [g5, 0],
        [c6, 0.2],
      ],
      0.35,
    ),
    level: -15,
  },
  chaching_l3: {
    track: levelRegister(
      [
        [c6, 0],
        [e6, 0.14],
        [g6, 0.28],
      ],
      0.6,
    ),
    level: -15,
  },
  // Two pairs.
  chaching_l4: {
    track: levelRegister(
      [
        [g6, 0],
        [e6, 0.09],
        [g6, 0.3],
        [c7, 0.39],
      ],
      0.8,
    ),
    level: -15,
  },
  // A run up to the highest.
  chaching_l5: {
    track: levelRegister(
      [
        [c6, 0],
        [e6, 0.07],
        [g6, 0.14],
        [c7, 0.21],
        [e7, 0.36],
      ],
      1,
    ),
    level: -15,
  },
  'chat-receive': { track: notes(0.5, [g5, c6], 0.09), level: -18 },
  'chat-send': { track: slides(0.16, (track) => slide(track, 420, 880, 0.13)), level: -21 },
  'chat-invite': { track: notes(0.65, [c5, e5, g5, c6], 0.08), level: -18 },
  'reaction-pop': {
    track: slides(0.14, (track) => {
      click(track, 0, 1800, 0.25, 0.004);
      slide(track, 380, 1250, 0.08);
    }),
    level: -19,
  },
  'cart-drop': {
    track: slides(0.3, (track) => {
      slide(track, 900, 330, 0.1);
      marimba(track, { pitch: 262, at: 0.085, loud: 0.9, seconds: 0.05 });
    }),
    level: -20,
  },
  'pv-new-order': { track: newOrder(), level: -9 },
};

mkdirSync(folder, { recursive: true });
for (const [name, { track, level }] of Object.entries(sounds)) {
  writeFileSync(join(folder, `${name}.wav`), wav(master(track, level)));
}
