/** A mono track that sounds are laid onto; values from -1 to 1. */
export type Track = Float64Array;

export const rate = 44_100;

export function silence(seconds: number): Track {
  return new Float64Array(Math.round(seconds * rate));
}

/** Lays a sound onto the track from `start` seconds on; `sound` gives its value at a time of its own. */
function lay(track: Track, start: number, sound: (time: number) => number) {
  for (let i = Math.round(start * rate); i < track.length; i++) {
    track[i] = (track[i] as number) + sound(i / rate - start);
  }
}

const attack = (time: number, seconds: number) => Math.min(1, time / seconds);
const turn = 2 * Math.PI;

type Strike = { pitch: number; at?: number; loud?: number; seconds?: number };

/** A small metal bell: the partials of a struck bar, the higher ones fading first. */
export function bell(track: Track, { pitch, at = 0, loud = 1, seconds = 0.3 }: Strike) {
  const partials = [
    [1, 1],
    [2.003, 0.28],
    [2.756, 0.42],
    [5.404, 0.16],
  ] as const;
  lay(track, at, (time) => {
    let value = 0;
    for (const [ratio, share] of partials) {
      if (pitch * ratio > 16_000) continue;
      value += share * Math.sin(turn * pitch * ratio * time) * Math.exp((-time * ratio ** 0.7) / seconds);
    }
    return loud * value * attack(time, 0.0015);
  });
}

/** A wooden bar under a soft mallet. */
export function marimba(track: Track, { pitch, at = 0, loud = 1, seconds = 0.12 }: Strike) {
  lay(track, at, (time) => {
    const body = Math.sin(turn * pitch * time) * Math.exp(-time / seconds);
    const tap = 0.22 * Math.sin(turn * pitch * 3.93 * time) * Math.exp((-time * 5) / seconds);
    return loud * (body + tap) * attack(time, 0.004);
  });
}

/** A drop or a bubble: a tone that slides from one pitch to another while it fades. */
export function slide(track: Track, from: number, to: number, seconds: number, at = 0, loud = 1) {
  const bend = Math.log(to / from) / seconds;
  lay(track, at, (time) => {
    if (time > seconds) return 0;
    const phase = (from * (Math.exp(bend * time) - 1)) / bend;
    const fade = Math.sin((Math.PI * Math.min(1, time / seconds + 0.15)) / 1.15) ** 2;
    return loud * Math.sin(turn * phase) * fade * attack(time, 0.003);
  });
}

/** Metal parts that meet: a burst of noise around one pitch. The noise is the same at every run. */
export function click(track: Track, at: number, pitch: number, loud: number, seconds = 0.012) {
  let seed = Math.round(at * 1e6) + pitch;
  const noise = () => {
    seed = (Math.imul(seed, 1_664_525) + 1_013_904_223) >>> 0;
    return seed / 2 ** 31 - 1;
  };
  // A resonator of two poles.
  const closeness = 0.965;
  const turnBack = 2 * closeness * Math.cos((turn * pitch) / rate);
  let last = 0;
  let beforeLast = 0;
  lay(track, at, (time) => {
    const value = noise() * Math.exp(-time / seconds) + turnBack * last - closeness ** 2 * beforeLast;
    beforeLast = last;
    last = value;
    return loud * 0.12 * value;
  });
}

const decibels = (level: number) => 10 ** (level / 20);

/** Brings the loudest 50 ms to `level` dB, keeps every peak under -1 dB, and begins and ends without a crack. */
export function master(track: Track, level: number): Track {
  const span = Math.round(0.05 * rate);
  let loudest = 0;
  for (let start = 0; start + span <= track.length; start += span / 5) {
    const part = track.subarray(start, start + span);
    loudest = Math.max(loudest, Math.sqrt(part.reduce((sum, value) => sum + value * value, 0) / span));
  }
  const peak = track.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  const gain = Math.min(decibels(level) / loudest, decibels(-1) / peak);
  const rise = 0.001 * rate;
  const fade = 0.03 * rate;
  return track.map((value, i) => value * gain * Math.min(1, i / rise, (track.length - 1 - i) / fade));
}

/** 16 bits a value, one channel. */
export function wav(track: Track): Buffer {
  const header = Buffer.alloc(44);
  const bytes = track.length * 2;
  header.write('RIFF', 0);
  header.writeUInt32LE(36 + bytes, 4);
  header.write('WAVEfmt ', 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(rate, 24);
  header.writeUInt32LE(rate * 2, 28);
  header.writeUInt16LE(2, 32);
  header.writeUInt16LE(16, 34);
  header.write('data', 36);
  header.writeUInt32LE(bytes, 40);
  const samples = Buffer.alloc(bytes);
  track.forEach((value, i) => {
    samples.writeInt16LE(Math.round(value * 32_767), i * 2);
  });
  return Buffer.concat([header, samples]);
}
