import type { Circuit } from '../machine/call';
import { driversOf } from './drivers';
import { storeTime } from './storeClock';
import { restaurant } from './stores';

/** A delivery from the records that a store had before it came to the circuit. */
export type ImportedRun = {
  id: string;
  merchantId: string;
  profileId: string;
  deliveredAt: number;
  /** There and back; null where the records don't tell. */
  kilometres: number | null;
  payoutMinor: number | null;
  paid: boolean;
};

export function importedRunsOf(circuit: Circuit): ImportedRun[] {
  return circuit.state('imported runs', () => {
    const imported = driversOf(circuit).filter(
      ({ merchantId, identityOrigin }) => merchantId === restaurant.id && identityOrigin === 'imported',
    );
    return imported.flatMap(({ profileId }, driver) =>
      records.map(([days, time, kilometres, payoutMinor, paid]) => ({
        id: crypto.randomUUID(),
        merchantId: restaurant.id,
        profileId,
        deliveredAt: Date.parse(storeTime(circuit.now(), -days - driver, time)),
        kilometres,
        payoutMinor,
        paid,
      })),
    );
  });
}

const records: [
  days: number,
  time: string,
  kilometres: number | null,
  cents: number | null,
  paid: boolean,
][] = [
  [41, '20:12', 6.4, 384, false],
  [42, '19:35', 3.8, 228, false],
  [43, '21:04', null, null, false],
  [48, '12:51', 5.2, 312, true],
  [55, '20:40', 8.6, 516, true],
  [63, '19:18', 4.4, 264, true],
];
