import type { Circuit } from '../../../machine/call';
import { movementsSince } from '../../../town/ledger';
import { memberById } from '../../../town/members';
import { lastDays, perDay } from './days';
import { ranked } from './ranked';

const week = 7 * 24 * 60 * 60_000;

const labels: Record<string, string> = {
  cashback: 'Cashback',
  commission: 'Commissione',
  redemption: 'Spesa',
  transfer: 'Trasferimento',
  point_purchase: 'Acquisto punti',
  expiry: 'Scadenza',
  reversal: 'Storno',
  admin_adjustment: 'Rettifica',
};

/** The latest two hundred movements of points and what they come to, and the volume of a week. */
export function transactions(circuit: Circuit) {
  const ofTheWeek = movementsSince(circuit.now() - week, circuit);
  const movements = ofTheWeek.slice(0, 200);
  const volume = movements.reduce((total, { points }) => total + Number(points), 0);
  const average = Math.round(volume / Math.max(1, movements.length));
  const isUnusual = (points: bigint) => Number(points) > 3 * average;
  const volumeOn = perDay(
    ofTheWeek.map(({ createdAt, points }) => ({ at: createdAt, points })),
    ({ points }) => Number(points),
  );
  return {
    summary: {
      volume: String(volume),
      count: movements.length,
      average: String(average),
      anomalies: movements.filter(({ points }) => isUnusual(points)).length,
      series: lastDays(7, circuit).map((date) => ({ date, volume: volumeOn(date) })),
      types: ranked(movements, ({ kind }) => kind).map(({ label: kind, value }) => ({
        kind,
        label: labels[kind] ?? kind,
        count: value,
      })),
    },
    items: movements.slice(0, 50).map(({ id, kind, direction, points, memberId, createdAt }) => ({
      id,
      label: labels[kind] ?? kind,
      anomaly: isUnusual(points),
      direction,
      points: Number(points),
      account: memberById(memberId, circuit)?.name ?? '',
      createdAt,
    })),
  };
}
