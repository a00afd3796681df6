import { object, optional, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { decimalEuros, typedHundredths } from '#/core/formats/money';
import { storeMoment } from '#/core/formats/storeTime';
import type { OperationsHistory, OperationsView } from '#/staff/hub/operationsView';
import { readTeamView, teamCall } from '#/staff/team/teamView';
import { num } from '../../runs/deliveries';
import type { DriverConsoleScope } from '../../storeDrivers';

/** What is said of every failure at a store's console. */
export const unconfirmed = 'Operazione non confermata. Riprendi la stessa richiesta.';

const historyRow = object({
  id: text(),
  profile_id: text(),
  kind: optional(text()),
  source_snapshot: object({}),
});

/** A store's people, with all that its records tell of their work. A row that can't be read hides itself. */
export async function readStoreWork(scope: DriverConsoleScope): Promise<OperationsView> {
  const { origin, getToken, actorId, merchantId } = scope;
  const view = await readTeamView(teamCall(origin, getToken, actorId), merchantId);
  return { ...view, history: soundRows(view.history, historyRow) as OperationsHistory[] };
}

/** Deliveries of the records from before that did arrive. */
export function deliveredRuns({ history }: Pick<OperationsView, 'history'>): OperationsHistory[] {
  return history.filter(({ kind, source_snapshot }) => kind === 'delivery' && isDelivered(source_snapshot));
}

export const isDelivered = ({ status }: OperationsHistory['source_snapshot']) => status === 'delivered';

/** Of the store's drivers, and nobody else. */
export function deliveredByDrivers(view: Pick<OperationsView, 'history' | 'profiles'>): OperationsHistory[] {
  const drivers = new Set(view.profiles.flatMap(({ id, kind }) => (kind === 'driver' ? id : [])));
  return deliveredRuns(view).filter(({ profile_id }) => drivers.has(profile_id));
}

/** What those runs brought their drivers, as far as the records tell, in cents. */
export function payoutTotals(runs: OperationsHistory[]) {
  const totals = { registered: 0, unpaid: 0, unknown: 0 };
  for (const { payout_minor, paid } of runs) {
    const payout = num(payout_minor);
    if (payout === null) totals.unknown += 1;
    else {
      totals.registered += payout;
      if (!paid) totals.unpaid += payout;
    }
  }
  return totals;
}

/** There and back. */
export function roundTripKm({ source_snapshot: run }: OperationsHistory): number | null {
  const oneWay = num(run.distance_km);
  return num(run.distance_km_round_trip) ?? (oneWay === null ? null : 2 * oneWay);
}

/** Cents, however the service writes them. */
export function workEuro(cents: unknown): string | null {
  const amount = num(cents);
  return amount === null ? null : `${decimalEuros(amount)} €`;
}

/** An amount as it is typed: nothing but digits, and at most two after the point or comma. */
export function typedCents(typed = ''): number {
  const cents = typedHundredths(typed, 13);
  if (cents === undefined) throw new Error('INVALID_RATE');
  return cents;
}

/** The records' own form of a time, alike in every language. */
export const workTime = (instant: unknown) => storeMoment(instant, 'fr-BE');

export const workSpan = (from: unknown, to: unknown) => `${workTime(from)} → ${workTime(to)}`;
