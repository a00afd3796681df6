import { addDay, localDay } from '#/core/formats/storeTime';

// How long a store's points last. The server sends finished forecasts; these are the rules they are made by.

/** How many past days an average may cover. */
export const AUTONOMY_WINDOWS = [7, 15, 30, 60, 90] as const;
/** How many days a recharge may be meant to last. */
export const RECHARGE_HORIZONS = [15, 30, 60, 90] as const;
/** How many days ahead the circuit's demand is told. */
export const DEMAND_HORIZONS = [7, 30, 60, 90] as const;

export type AutonomyWindow = (typeof AUTONOMY_WINDOWS)[number];
export type RechargeHorizon = (typeof RECHARGE_HORIZONS)[number];

/** What moved a store's points on one calendar day. */
export type AutonomyDay = {
  /** "YYYY-MM-DD" */
  day: string;
  /** Given to customers. */
  issued: number;
  /** The part of the points spent at the store that came back to it, and the part that was destroyed. */
  recovered: number;
  burned: number;
  /** Bought by the store: never counted as coming back. */
  purchased: number;
  decay: number;
};

/** From the most comfortable to the most urgent. */
export type AutonomyLevel = 'green' | 'yellow' | 'orange' | 'red';

export const levelText: Record<AutonomyLevel, string> = {
  green: 'Autonomia ottimale',
  yellow: 'Autonomia buona: pianifica la ricarica',
  orange: 'Autonomia bassa: ricarica presto',
  red: 'Autonomia critica: ricarica subito',
};

export const levelColor: Record<AutonomyLevel, string> = {
  green: '#1fbf75',
  yellow: '#e8b730',
  orange: '#ff8a3d',
  red: '#e84545',
};

export const levelRank: Record<AutonomyLevel, number> = { green: 0, yellow: 1, orange: 2, red: 3 };

export function levelFor(days: number): AutonomyLevel {
  if (days > 30) return 'green';
  if (days >= 16) return 'yellow';
  return days >= 4 ? 'orange' : 'red';
}

/** What the averages of one window say about a stock. */
export type AutonomySummary = {
  stock: number;
  avgIssued: number;
  avgRecovered: number;
  /** Points used up a day; negative when more come back than leave. */
  netDaily: number;
  /** There is too little history for a forecast. */
  preliminary: boolean;
  mode: 'empty' | 'depleting' | 'stable';
  /** Null when the stock does not run out. */
  autonomyDays: number | null;
  depletionDate: string | null;
  /** Null while preliminary. */
  level: AutonomyLevel | null;
};

export type AutonomyAnalysis = AutonomySummary & {
  windowDays: number;
  /** Since the store's first day with movements, today counted. */
  historyDays: number;
  /** Days with sales in the window. */
  openDays: number;
  issuedTotal: number;
  recoveredTotal: number;
  burnedTotal: number;
  purchasedTotal: number;
  decayTotal: number;
  avgIssuedOpenDays: number;
  avgRecoveredOpenDays: number;
  /** The last week took clearly more than the last 90 days. */
  rising: boolean;
  /** The points to buy, by the days that they are to last. */
  recharge: Record<string, number>;
};

const dayLength = 86_400_000;

export const addDays: (day: string, days: number) => string = addDay;

export function dayDiff(from: string, to: string): number {
  return Math.round((Date.parse(to) - Date.parse(from)) / dayLength);
}

export function brusselsDay(instant: number | string | Date): string {
  return localDay(new Date(instant));
}

const largestRecharge = 10_000_000;

/** The points to buy so that a stock lasts so many days: whole hundreds. */
export function rechargeFor(netDaily: number, stock: number, horizon: number): number {
  if (!(netDaily > 0)) return 0;
  const need = netDaily * horizon - Math.max(0, stock);
  return need > 0 ? Math.min(largestRecharge, Math.ceil(need / 100) * 100) : 0;
}

/** The day on which a stock ends, or null for one so far away that no calendar has it. */
function depletion(today: string, days: number): string | null {
  const end = Date.parse(today) + Math.floor(days) * dayLength;
  return end < Date.UTC(10_000, 0, 1) ? new Date(end).toISOString().slice(0, 10) : null;
}

const divisor = (windowDays: number, historyDays: number) =>
  historyDays === 0 ? windowDays : Math.min(windowDays, historyDays);

export function summarizeTotals(
  givenStock: number,
  windowDays: number,
  historyDays: number,
  openDays: number,
  issued: number,
  recovered: number,
  today: string,
): AutonomySummary {
  const stock = Math.max(0, Math.floor(givenStock));
  const length = divisor(windowDays, historyDays);
  const avgIssued = issued / length;
  const avgRecovered = recovered / length;
  const netDaily = avgIssued - avgRecovered;
  const preliminary = historyDays < 7 || openDays < 3;
  const known = { stock, avgIssued, avgRecovered, netDaily, preliminary };
  const level = (days: number | null) => (preliminary ? null : days === null ? 'green' : levelFor(days));

  if (stock === 0) return { ...known, mode: 'empty', autonomyDays: 0, depletionDate: today, level: level(0) };
  if (!(netDaily > 0)) {
    return { ...known, mode: 'stable', autonomyDays: null, depletionDate: null, level: level(null) };
  }
  const days = stock / netDaily;
  const depletionDate = depletion(today, days);
  return { ...known, mode: 'depleting', autonomyDays: days, depletionDate, level: level(days) };
}

type Amount = Exclude<keyof AutonomyDay, 'day'>;

/** The days that a window covers, today being the last. */
function totals(days: readonly AutonomyDay[], windowDays: number, historyDays: number, today: string) {
  const first = addDays(today, 1 - windowDays);
  const rows = days.filter(({ day }) => day >= first && day <= today);
  const sum = (amount: Amount) => rows.reduce((total, row) => total + row[amount], 0);
  return {
    sum,
    openDays: rows.filter(({ issued, recovered }) => issued > 0 || recovered > 0).length,
    net: (sum('issued') - sum('recovered')) / divisor(windowDays, historyDays),
  };
}

export function analyzeAutonomy(
  stock: number,
  windowDays: number,
  days: readonly AutonomyDay[],
  firstDay: string | null | undefined,
  today: string,
): AutonomyAnalysis {
  const historyDays = firstDay ? Math.max(1, dayDiff(firstDay, today) + 1) : 0;
  const { sum, openDays } = totals(days, windowDays, historyDays, today);
  const [issued, recovered] = [sum('issued'), sum('recovered')];
  const summary = summarizeTotals(stock, windowDays, historyDays, openDays, issued, recovered, today);
  const lastWeek = totals(days, 7, historyDays, today).net;
  const lastMonths = totals(days, 90, historyDays, today).net;
  const isAbove = lastMonths <= 0 || lastWeek > 1.25 * lastMonths;
  return {
    windowDays,
    stock: summary.stock,
    historyDays,
    openDays,
    preliminary: summary.preliminary,
    issuedTotal: issued,
    recoveredTotal: recovered,
    burnedTotal: sum('burned'),
    purchasedTotal: sum('purchased'),
    decayTotal: sum('decay'),
    avgIssued: summary.avgIssued,
    avgRecovered: summary.avgRecovered,
    avgIssuedOpenDays: openDays && issued / openDays,
    avgRecoveredOpenDays: openDays && recovered / openDays,
    netDaily: summary.netDaily,
    mode: summary.mode,
    autonomyDays: summary.autonomyDays,
    depletionDate: summary.depletionDate,
    level: summary.level,
    rising: !summary.preliminary && historyDays >= 14 && lastWeek > 0 && isAbove,
    recharge: Object.fromEntries(
      RECHARGE_HORIZONS.map((horizon) => [
        String(horizon),
        rechargeFor(summary.netDaily, summary.stock, horizon),
      ]),
    ),
  };
}

/** The most urgent store has the lowest; whoever lacks a forecast comes last. */
export function urgency({
  preliminary,
  autonomyDays,
}: Pick<AutonomySummary, 'preliminary' | 'autonomyDays'>): number {
  if (preliminary) return 1_000_000_000;
  return autonomyDays ?? 100_000_000;
}

/** What several stores together must buy to last so many days. */
export function demandFor(
  stores: readonly Pick<AutonomySummary, 'netDaily' | 'stock'>[],
  horizon: number,
): number {
  return stores.reduce((total, { netDaily, stock }) => total + rechargeFor(netDaily, stock, horizon), 0);
}
