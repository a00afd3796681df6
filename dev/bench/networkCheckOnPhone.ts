import { networkDashboard } from '#/member/networkFormat';
import { quickest } from './quickest';

/** Runs on the phone's engine, which has no module system and no console of its own here. */
declare const print: (text: string) => void;
declare const reply: string;

const body: unknown = JSON.parse(reply);
if (!networkDashboard(body)) throw new Error('The reply does not pass its check.');

print(
  JSON.stringify({
    parsing: quickest(4, () => JSON.parse(reply)),
    check: quickest(4, () => networkDashboard(body)),
  }),
);
