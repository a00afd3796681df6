/*
 * Describes the forecast and ranking replies as checks and derives their types from the same
 * checks, so the two cannot drift apart. Each reply is taken in two steps: its frame goes through
 * sound with the list left open, then the list goes through soundRows with the check for one row.
 */
import {
  anything,
  type Checked,
  flag,
  maybe,
  maybeText,
  nullable,
  number,
  object,
  oneOf,
  optional,
  text,
} from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { type StockRecharge, stockRecharge } from './statement';
import { sound } from './stockRecords';

/**
 * Null belongs to a store whose history is too short for a level.
 */
const level = nullable(oneOf('green', 'yellow', 'orange', 'red'));
const mode = oneOf('empty', 'depleting', 'stable');
const points = optional(number());

/**
 * Names a part of what analyzeAutonomy returns; a field that a screen needs must be added here to
 * appear in Forecast. The recharge keys match RECHARGE_HORIZONS and have to change with it.
 */
const analysis = object({
  windowDays: number(),
  stock: number(),
  historyDays: number(),
  openDays: number(),
  preliminary: flag,
  issuedTotal: optional(number()),
  purchasedTotal: number(),
  burnedTotal: number(),
  avgIssued: number(),
  avgRecovered: number(),
  netDaily: number(),
  mode,
  autonomyDays: nullable(number()),
  depletionDate: maybeText,
  level,
  rising: flag,
  recharge: object({ 15: points, 30: points, 60: points, 90: points }),
});

/** The forecast over one window, as far as the screens show it. */
export type Forecast = Checked<typeof analysis>;

/**
 * In this module the name stands for the check of one window and hides the browser's global.
 */
const window = optional(analysis);

/**
 * The keys of analyses match AUTONOMY_WINDOWS. Each may be absent, so a reader has to expect a
 * window without a forecast.
 */
const autonomyReport = object({
  /** The store's business day. */
  today: text(),
  analyses: object({ 7: window, 15: window, 30: window, 60: window, 90: window }),
  recharges: anything,
  invoices: maybe(object({ note: optional(text()) })),
});

/** How long one store's points last. */
export type AutonomyReport = Checked<typeof autonomyReport> & { recharges: StockRecharge[] };

export function reportFrom(reply: unknown): AutonomyReport {
  const report = sound(autonomyReport, reply);
  // The checked rows come after the spread, so they replace the unchecked list of the same name.
  return { ...report, recharges: soundRows(report.recharges, stockRecharge) };
}

const rankingRow = object({
  merchantId: text(),
  name: text(),
  stock: number(),
  level,
  preliminary: flag,
  mode,
  autonomyDays: nullable(number()),
});

export type AutonomyRankingRow = Checked<typeof rankingRow>;

/**
 * The demand keys follow DEMAND_HORIZONS, which starts at 7 and has no 15, unlike the recharge of
 * one store.
 */
const autonomyRanking = object({
  windowDays: number(),
  merchants: number(),
  preliminary: number(),
  levels: object({ red: points, orange: points, yellow: points, green: points }),
  /** The points that the stores must buy, by the days that they are to last. */
  demand: object({ 7: points, 30: points, 60: points, 90: points }),
  rows: anything,
  truncated: optional(flag),
});

/** All stores of the circuit, the most urgent first. */
export type AutonomyRanking = Checked<typeof autonomyRanking> & { rows: AutonomyRankingRow[] };

export function rankingFrom(reply: unknown): AutonomyRanking {
  const ranking = sound(autonomyRanking, reply);
  // Nothing here sorts the rows by urgency; the order is left to the reply.
  return { ...ranking, rows: soundRows(ranking.rows, rankingRow) };
}
