import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { rate } from './synth';

const folder = join(__dirname, '../../assets/sounds');

function samples(name: string): number[] {
  const file = readFileSync(join(folder, name));
  return Array.from({ length: (file.length - 44) / 2 }, (_, i) => file.readInt16LE(44 + i * 2) / 32_768);
}

/** How strong one pitch is in a sound: one value of four is enough for those here. */
function strength(track: number[], pitch: number): number {
  const turn = (8 * Math.PI * pitch) / rate;
  const [across, up] = track
    .filter((_, i) => i % 4 === 0)
    .reduce<[number, number]>(
      ([x, y], value, i) => [x + value * Math.cos(turn * i), y + value * Math.sin(turn * i)],
      [0, 0],
    );
  return Math.hypot(across, up);
}

test.each(readdirSync(folder))('%s is short, never clipped, and begins and ends in silence', (name) => {
  const track = samples(name);
  expect(track.length).toBeLessThan(2 * rate);
  const peak = Math.max(...track.map(Math.abs));
  expect(peak).toBeGreaterThan(0.1);
  expect(peak).toBeLessThan(0.95);
  for (const end of [track.slice(0, 4), track.slice(-4)])
    expect(Math.max(...end.map(Math.abs))).toBeLessThan(0.005);
});

test('each level of the network rings higher than the one before', () => {
  const scale = Array.from({ length: 30 }, (_, half) => 523.25 * 2 ** (half / 12));
  const strongest = [1, 2, 3, 4, 5].map((level) => {
    const track = samples(`chaching_l${level}.wav`);
    const strengths = scale.map((pitch) => strength(track, pitch));
    return strengths.indexOf(Math.max(...strengths));
  });
  const steps = strongest.slice(1).map((half, place) => half - (strongest[place] as number));
  expect(Math.min(...steps)).toBeGreaterThanOrEqual(3);
});
