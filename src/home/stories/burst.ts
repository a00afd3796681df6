import type { StoryReaction } from './stories';

/** One of the emoji that fly up from a reaction, in points, milliseconds and degrees. */
export type Particle = {
  id: number;
  dx: number;
  rise: number;
  duration: number;
  delay: number;
  scale: number;
  tilt: number;
};

export const burstSize = (reaction: StoryReaction) => (reaction === 'heart' ? 5 : 4);

/** Numbers from 0 to 1, always the same ones after the same seed. */
function numbersAfter(seed: number): () => number {
  let x = seed >>> 0;
  const next = () => {
    x = (Math.imul(x, 1_664_525) + 1_013_904_223) >>> 0;
    return x / 2 ** 32;
  };
  next();
  return next;
}

export function burstParticles(reaction: StoryReaction, seed: number, width: number): Particle[] {
  const spread = Math.max(40, Math.min(width * 0.28, 120));
  const u = numbersAfter(seed);
  return Array.from({ length: burstSize(reaction) }, (_, id) => ({
    id,
    dx: Math.round((2 * u() - 1) * spread),
    rise: Math.round(260 + 220 * u()),
    duration: Math.round(1500 + 700 * u()),
    delay: Math.round(70 * id + 50 * u()),
    scale: Math.round((0.9 + 0.7 * u()) * 100) / 100,
    tilt: Math.round((2 * u() - 1) * 24),
  }));
}
