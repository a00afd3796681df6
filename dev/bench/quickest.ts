/** The shortest of many runs of some work, in milliseconds, each run as often as told. */
export function quickest(times: number, work: () => void): number {
  let best = Number.POSITIVE_INFINITY;
  for (let round = 0; round < 15; round++) {
    const start = Date.now();
    for (let i = 0; i < times; i++) work();
    best = Math.min(best, (Date.now() - start) / times);
  }
  return best;
}
