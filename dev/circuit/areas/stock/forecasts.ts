/*
 * Derives a store's figures from its stock movements: how long the points will last, how the
 * stores rank by urgency, and what a month did to the balance. `daysOf` adds the movements up by
 * local day, and the autonomy analyses and the statement both build on those sums. The first
 * movement is the opening stock, so it is kept out of the daily sums but still counts in balances.
 * Nothing here changes the stock; the results are computed anew on each call.
 */
import { localDay, localParts } from '#/core/formats/storeTime';
import {
  AUTONOMY_WINDOWS,
  type AutonomyDay,
  analyzeAutonomy,
  DEMAND_HORIZONS,
  demandFor,
  urgency,
} from '#/merchant/workspace/stock/autonomy';
import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import { type Shop, shopsOf } from '../shop/shops';
import { type StockMovement, stockMovements, stockOf } from '../shop/stock';
import { priceOf, type Recharge, rechargesOf } from './recharges';

const today = (circuit: Circuit) => localDay(new Date(circuit.now()));

/** What moved a store's points, day by day. What it began with is no purchase. */
function daysOf(movements: readonly StockMovement[]): AutonomyDay[] {
  const days = new Map<string, AutonomyDay>();
  for (const { at, issued, recovered, burned, purchased } of movements) {
    const day = localDay(new Date(at));
    const sums = days.get(day) ?? { day, issued: 0, recovered: 0, burned: 0, purchased: 0, decay: 0 };
    sums.issued += issued;
    sums.recovered += recovered;
    sums.burned += burned;
    sums.purchased += purchased;
    days.set(day, sums);
  }
  // Days begin with year and month as digits, so the order of the text is the order of time.
  return [...days.values()].sort((one, other) => one.day.localeCompare(other.day));
}

function analysesOf(shop: Shop, windows: readonly number[], circuit: Circuit) {
  // Drops the opening movement, which would otherwise be analysed as if it had happened in trade.
  const days = daysOf(stockMovements(shop, circuit).slice(1));
  const stock = stockOf(shop, circuit);
  // The first day with a movement tells the analysis where the data begin; it is undefined for a
  // store that has only its opening stock.
  return windows.map((window) => analyzeAutonomy(stock, window, days, days[0]?.day, today(circuit)));
}

export function autonomyReport(shop: Shop, circuit: Circuit) {
  const analyses = analysesOf(shop, AUTONOMY_WINDOWS, circuit);
  return {
    today: today(circuit),
    analyses: Object.fromEntries(analyses.map((analysis) => [String(analysis.windowDays), analysis])),
    recharges: credited(shop, circuit).slice(0, 10).map(rechargeView),
    invoices: { note: 'Le fatture delle ricariche arrivano per email all’intestatario del punto vendita.' },
  };
}

/** All stores of the circuit, the most urgent first. */
export function autonomyRanking(windowDays: number, circuit: Circuit) {
  need(
    AUTONOMY_WINDOWS.some((window) => window === windowDays),
    'INVALID_STOCK_WINDOW',
  );
  const stores = shopsOf(circuit).map((shop) => {
    const [analysis] = analysesOf(shop, [windowDays], circuit);
    return { merchantId: shop.merchantId, name: shop.name, ...(analysis as NonNullable<typeof analysis>) };
  });
  // Preliminary stores are left out of the level counts and the demand, but they still appear in
  // `rows` and in `merchants`.
  const foreseen = stores.filter(({ preliminary }) => !preliminary);
  const levels = ['red', 'orange', 'yellow', 'green'] as const;
  return {
    windowDays,
    merchants: stores.length,
    preliminary: stores.length - foreseen.length,
    levels: Object.fromEntries(
      levels.map((wanted) => [wanted, foreseen.filter(({ level }) => level === wanted).length]),
    ),
    demand: Object.fromEntries(
      DEMAND_HORIZONS.map((horizon) => [String(horizon), demandFor(foreseen, horizon)]),
    ),
    rows: stores
      .sort((one, other) => urgency(one) - urgency(other))
      .slice(0, 200)
      .map(({ merchantId, name, stock, level, preliminary, mode, autonomyDays }) => {
        return { merchantId, name, stock, level, preliminary, mode, autonomyDays };
      }),
    truncated: stores.length > 200,
  };
}

export function monthlyStatement(shop: Shop, month: unknown, circuit: Circuit) {
  // Takes '2026-02' but not '2026-2' or '2026-13'. The fixed width matters below, where months are
  // compared as text.
  need(typeof month === 'string' && /^\d{4}-(0[1-9]|1[0-2])$/.test(month), 'INVALID_STOCK_MONTH');
  // The current month is allowed, and its closing balance is then the balance so far.
  need(month <= today(circuit).slice(0, 7), 'INVALID_STOCK_MONTH');
  const movements = stockMovements(shop, circuit);
  const monthOf = ({ at }: { at: number }) => localDay(new Date(at)).slice(0, 7);
  const [opening, ...others] = movements;
  const days = daysOf(others.filter((movement) => monthOf(movement) === month));
  const total = (amount: Exclude<keyof AutonomyDay, 'day'>) =>
    days.reduce((sum, day) => sum + day[amount], 0);
  // Sums the points of all movements, the opening included, whose month passes the test. With an
  // opening of 1000 in January, then +500 and -200 in February, February opens at 1000 (`of <
  // month`) and closes at 1300 (`of <= month`).
  const balance = (isCounted: (of: string) => boolean) =>
    movements.reduce((sum, movement) => sum + (isCounted(monthOf(movement)) ? movement.points : 0), 0);
  return {
    merchant: { id: shop.merchantId, name: shop.name },
    month,
    openingBalance: balance((of) => of < month),
    totals: {
      purchased: total('purchased'),
      issued: total('issued'),
      recovered: total('recovered'),
      burned: total('burned'),
      decay: 0,
      other: opening && monthOf(opening) === month ? opening.points : 0,
    },
    closingBalance: balance((of) => of <= month),
    days,
    recharges: credited(shop, circuit)
      .filter(({ creditedAt }) => monthOf({ at: creditedAt ?? 0 }) === month)
      .map(rechargeView),
  };
}

/**
 * Leaves out what is pending or rejected, as `creditedAt` is set only on crediting. The
 * newest-first order of `rechargesOf` survives, so the report's first ten are the latest ordered.
 */
const credited = (shop: Shop, circuit: Circuit) =>
  rechargesOf(shop, circuit).filter(({ creditedAt }) => creditedAt !== null);

function rechargeView({ id, creditedAt, points, method }: Recharge) {
  // By the store's clock, since the app shows the day that stands there.
  const { day, time } = localParts(new Date(creditedAt ?? 0));
  return { id, at: `${day}T${time}`, points: String(points), method, ...priceOf(points) };
}
