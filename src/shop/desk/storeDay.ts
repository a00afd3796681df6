import {
  also,
  type Checked,
  flag,
  matching,
  nullable,
  object,
  readableDate,
  text,
  whole,
} from '#/core/checks/check';
import { appLocale } from '#/core/formats/locale';
import { decimalEuros, grouped, inGroups } from '#/core/formats/money';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';

/** Points or cents as digits, of a size that numbers can't hold. */
const unsignedAmount = also(matching(/^(0|[1-9]\d*)$/), ({ length }) => length <= 40);
const signedAmount = also(matching(/^-?(0|[1-9]\d*)$/), ({ length }) => length <= 41);
const count = whole(0);

const summary = object({
  actorId: text(),
  storeId: text(),
  merchantId: text(),
  name: text(),
  imageUrl: nullable(matching(/^https:\/\//)),
  asOf: readableDate,
  day: matching(/^\d{4}-\d\d-\d\d$/),
  stockPoints: unsignedAmount,
  stockLedgerPoints: signedAmount,
  stockReconciled: flag,
  forecast: object({ issuedPoints: unsignedAmount, daysSpanned: whole(1, 7) }),
  lastMovement: nullable(object({ points: signedAmount, at: readableDate })),
  today: object({
    orders: count,
    paidOrders: count,
    revenueMinor: unsignedAmount,
    averageMinor: unsignedAmount,
    nbIssued: unsignedAmount,
    nbUsed: unsignedAmount,
  }),
  alerts: object({
    newOrders: count,
    unpaidCompleted: count,
    unpaidMinor: unsignedAmount,
    pointsToVerify: count,
  }),
});

/** A store's stock of points, and its day so far. */
export type PVOrderSummaryView = Checked<typeof summary>;

export function validPVOrderSummary(value: unknown): value is PVOrderSummaryView {
  if (!summary(value)) return false;
  const { stockPoints, stockLedgerPoints, stockReconciled, today } = value;
  const average = averageOf(BigInt(today.revenueMinor), BigInt(today.paidOrders));
  return (
    stockReconciled === (BigInt(stockPoints) === BigInt(stockLedgerPoints)) &&
    today.paidOrders <= today.orders &&
    BigInt(today.averageMinor) === average
  );
}

type About = { actorId: string; storeId: string; merchantId?: string };

export async function readPVOrderSummary(
  origin: string,
  getToken: GetToken,
  { actorId, storeId, merchantId }: About,
  signal: AbortSignal,
): Promise<PVOrderSummaryView> {
  const reply = await shopRequest(origin, getToken, { action: 'orderSummary', storeId }, actorId, signal);
  const isAsked =
    validPVOrderSummary(reply) &&
    reply.actorId === actorId &&
    reply.storeId === storeId &&
    (merchantId === undefined || reply.merchantId === merchantId);
  if (!isAsked) throw new Error('SERVICE_UNAVAILABLE');
  return reply;
}

/** Rounded half up to the cent. */
function averageOf(total: bigint, parts: bigint): bigint {
  return parts === 0n ? 0n : (total + parts / 2n) / parts;
}

function amountFrom(amount: string): bigint {
  if (!signedAmount(amount)) throw new Error('INVALID_AMOUNT');
  return BigInt(amount);
}

const sizeOf = (amount: bigint) => (amount < 0n ? -amount : amount);

/** Cents, or points at a cent each, as euros. The comma is the same in every language, so no group may end in one. */
export function pvEuro(amount: string): string {
  const value = amountFrom(amount);
  const euros = inGroups(decimalEuros(sizeOf(value), ','), appLocale().startsWith('fr') ? '\u202f' : '.');
  return `${value < 0n ? '−' : ''}${euros} €`;
}

export function pvPoints(amount: string): string {
  const value = amountFrom(amount);
  return `${value < 0n ? '-' : ''}${grouped(sizeOf(value))}`;
}

export type StockCoverage = {
  tone: 'neutral' | 'critical' | 'low' | 'medium' | 'good';
  label: string;
};

/** How long a stock lasts at the pace at which points were issued lately. */
export function pvStockCoverage(
  stockPoints: string,
  issuedPoints: string,
  daysSpanned: number,
): StockCoverage {
  if (!unsignedAmount(stockPoints) || !unsignedAmount(issuedPoints) || !whole(1, 7)(daysSpanned)) {
    throw new Error('INVALID_FORECAST');
  }
  const issued = BigInt(issuedPoints);
  if (issued === 0n) return { tone: 'neutral', label: 'Copertura non disponibile' };
  const stock = BigInt(stockPoints) * BigInt(daysSpanned);
  return { tone: toneOf(stock, issued), label: coverageLabel(stock, issued) };
}

/** The ends belong to the lower tone: exactly two days are critical. */
function toneOf(stock: bigint, issued: bigint): StockCoverage['tone'] {
  if (stock <= 2n * issued) return 'critical';
  if (stock <= 5n * issued) return 'low';
  return stock <= 10n * issued ? 'medium' : 'good';
}

function coverageLabel(stock: bigint, issued: bigint): string {
  if (stock > 365n * issued) return 'Copertura oltre un anno';
  const days = stock / issued;
  return `~${grouped(Number(days))}${days === 1n ? ' giorno di scorta' : ' giorni di scorta'}`;
}
