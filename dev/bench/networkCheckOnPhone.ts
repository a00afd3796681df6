import { networkDashboard } from '#/core/networkFormat';

/** Runs on the phone's engine, which has no module system and no console of its own here. */
declare const print: (text: string) => void;
declare const reply: string;

function quickest(work: () => void): number {
  let best = Number.POSITIVE_INFINITY;
  for (let round = 0; round < 15; round++) {
    const start = Date.now();
    for (let i = 0; i < 4; i++) work();
    best = Math.min(best, (Date.now() - start) / 4);
  }
  return best;
}

const body: unknown = JSON.parse(reply);
if (!networkDashboard(body)) throw new Error('The reply does not pass its check.');

print(
  JSON.stringify({
    parsing: quickest(() => JSON.parse(reply)),
    check: quickest(() => networkDashboard(body)),
  }),
);
