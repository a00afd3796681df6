import {
  type Checked,
  either,
  flag,
  matching,
  maybe,
  number,
  object,
  oneOf,
  text,
  whole,
} from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone } from '#/core/formats/storeTime';
import type { GetToken } from '#/core/requests/exchange';
import { num } from '../runs/deliveries';
import { deliveryRequest } from '../runs/deliveryClient';

/** Euro cents, of any size. */
const cents = either(matching(/^-?\d+$/), whole());
const figure = either(matching(/^-?\d+(\.\d+)?$/), number());

/** One delivered run, with what its driver gets for it. */
const earningsRun = object({
  id: text(),
  address: maybe(text()),
  receiptReference: maybe(text()),
  startedAt: maybe(text()),
  deliveredAt: text(),
  /** Null as long as nobody can tell. */
  payoutMinor: maybe(cents),
  paid: flag,
  oneWayMeters: maybe(number()),
  minutes: maybe(number()),
  estimatedMinutes: maybe(number()),
  /** How fast it was, out of 100. */
  speedBonusPoints: maybe(number()),
  awardedPoints: maybe(figure),
  driverUserId: maybe(text()),
});

const day = object({ key: matching(/^\d{4}-\d\d-\d\d$/), earningsMinor: cents });

const summary = object({
  /** Runs made through the app, and none of an imported history. */
  provenance: oneOf('zefo_native'),
  totalsComplete: oneOf(true),
  period: oneOf('week', 'all'),
  /** Null when they are the earnings of all the store's drivers. */
  driverUserId: maybe(text()),
  canManage: flag,
  activeDeliveries: figure,
  payMode: text(),
  rateMinor: maybe(number()),
  today: object({ earningsMinor: cents, deliveries: figure, roundTripMeters: figure }),
  week: object({ earningsMinor: cents }),
  /** What the unknown payouts would add stands in none of the amounts. */
  all: object({ unpaidMinor: cents, paidMinor: cents, unknownPayoutCount: figure, deliveries: figure }),
  hasMore: flag,
  nextCursor: maybe(text()),
});

export type EarningsPeriod = 'week' | 'all';
export type EarningsRun = Checked<typeof earningsRun>;
export type EarningsDay = Checked<typeof day>;
export type DriverEarnings = Checked<typeof summary> & { series: EarningsDay[]; history: EarningsRun[] };

export type EarningsScope = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  /** One driver's, as the store's manager sees them. */
  driverUserId?: string;
};

type Page = { period: EarningsPeriod; limit?: number; cursor?: string | null };

export async function readDriverEarnings(scope: EarningsScope, page: Page): Promise<DriverEarnings> {
  const { merchantId, driverUserId } = scope;
  const { period, limit = 20, cursor } = page;
  const command = {
    action: 'driverEarnings',
    merchantId,
    ...(driverUserId && { driverUserId }),
    period,
    limit,
    ...(cursor && { cursor }),
  };
  const reply = await deliveryRequest(scope, command);
  const isAsked = (earnings: Checked<typeof summary>) =>
    earnings.period === period && (!driverUserId || earnings.driverUserId === driverUserId);
  const { series, history } = (reply ?? {}) as { series?: unknown; history?: unknown };
  // Without its runs an account would read as if nothing were owed for them.
  if (!summary(reply) || !isAsked(reply) || !Array.isArray(history)) throw new Error('INVALID_RESPONSE');
  return { ...reply, series: soundRows(series, day), history: soundRows(history, earningsRun) };
}

/** The next page's runs after those already known; all the rest is as the newest page tells it. */
export function withNextPage(known: DriverEarnings, page: DriverEarnings): DriverEarnings {
  const ids = new Set(known.history.map(({ id }) => id));
  return { ...page, history: [...known.history, ...page.history.filter(({ id }) => !ids.has(id))] };
}

/** The failures after which nothing may stay on screen. */
export function isBarred(failure: unknown): boolean {
  const code = failure instanceof Error ? failure.message : '';
  return ['FORBIDDEN', 'INSUFFICIENT_SCOPE', 'UNAUTHENTICATED'].includes(code);
}

/** How high a day's bar stands: 100 for the best one, and never so low that it can't be seen. */
export function barHeights(series: readonly EarningsDay[]): number[] {
  const earned = series.map(({ earningsMinor }) => BigInt(earningsMinor));
  // biome-ignore lint/complexity/useMathMinMax: it takes no big integers
  const most = earned.reduce((best, amount) => (amount > best ? amount : best), 1n);
  return earned.map((amount) => Math.max(2, Number((amount * 100n) / most)));
}

export function kilometres(meters: unknown): string {
  return ((num(meters) ?? 0) / 1000).toFixed(1);
}

const writtenTime = dateFormatter({
  timeZone: shopTimeZone,
  day: '2-digit',
  month: 'short',
  hour: '2-digit',
  minute: '2-digit',
});

export function deliveryTime(instant: string): string {
  const at = Date.parse(instant);
  return Number.isNaN(at) ? '—' : writtenTime(at).replace(',', ' ·');
}
