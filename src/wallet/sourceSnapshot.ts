import {
  also,
  type Checked,
  distinct,
  either,
  flag,
  list,
  matching,
  nullable,
  object,
  oneOf,
  onlyFields,
  readableDate,
  text,
  whole,
} from '#/core/checks/check';
import { nothing } from '#/member/memberFormat';
import { largestOf, sumOf } from './points';

/** The sums of points that the circuit's earlier records held for a member. */
export const counterKeys = [
  'balance',
  'earned',
  'spent',
  'pending',
  'personalPoints',
  'groupPoints',
  'promoPoints',
] as const;

const counter = matching(/^\d{1,38}$/);
const statFields = {
  balance: counter,
  earned: counter,
  spent: counter,
  pending: counter,
  personalPoints: counter,
  groupPoints: counter,
  promoPoints: counter,
  promoNextExpiryAt: nullable(readableDate),
  promoNextExpiryDays: nullable(whole(0, 3650)),
};
const stats = also(
  object(statFields),
  ({ promoPoints, promoNextExpiryAt, promoNextExpiryDays }) =>
    /^0+$/.test(promoPoints) || (promoNextExpiryAt !== null && promoNextExpiryDays !== null),
);

const id = matching(/^[\w-]{1,160}$/);
const line = (most: number) => also(text(most), (written) => !written.includes('\0'));

const transactionFields = { id, type: line(60), points: matching(/^-?\d{1,38}$/), at: readableDate };
const recognitionFields = { id, title: line(200), message: line(2000), at: readableDate };
const achievementFields = { ...recognitionFields, kind: oneOf('achievement'), isRead: nothing };
const levelUpFields = { ...recognitionFields, kind: oneOf('level_up'), isRead: flag };

const transaction = object(transactionFields);
const recognition = either(object(achievementFields), object(levelUpFields));

const haveOwnIds = (entries: { id: string }[]) => distinct(entries.map((entry) => entry.id));

const readySnapshot = object({
  state: oneOf('ready'),
  exportedAt: readableDate,
  stats,
  transactions: also(list(transaction, 200), haveOwnIds),
  recognitions: also(list(recognition, 600), haveOwnIds),
});

const absentFields = {
  state: oneOf('not_migrated', 'not_provisioned', 'unavailable'),
  exportedAt: nothing,
  stats: nothing,
  transactions: list(transaction, 0),
  recognitions: list(recognition, 0),
};
const absentSnapshot = object(absentFields);

export type SnapshotStats = Checked<typeof stats>;
export type SnapshotTransaction = Checked<typeof transaction>;
export type SnapshotRecognition = Checked<typeof recognition>;
export type ReadySnapshot = Checked<typeof readySnapshot>;

/** A member's wallet as it stood when it was exported from the circuit's earlier records. */
export type WalletSnapshot = ReadySnapshot | Checked<typeof absentSnapshot>;

/** The snapshot with nothing but its own fields, its instants written alike, and the newest entries first. */
export function walletSnapshot(body: unknown): WalletSnapshot {
  if (absentSnapshot(body)) return onlyFields(absentFields, body);
  if (!readySnapshot(body)) throw new Error('INVALID_WALLET_SNAPSHOT');
  return {
    state: 'ready',
    exportedAt: utc(body.exportedAt),
    stats: onlyFields(statFields, body.stats),
    transactions: newestFirst(body.transactions.map((entry) => onlyFields(transactionFields, entry))),
    recognitions: newestFirst(body.recognitions.map(ownFields)),
  };
}

function ownFields(entry: SnapshotRecognition): SnapshotRecognition {
  return entry.kind === 'achievement'
    ? onlyFields(achievementFields, entry)
    : onlyFields(levelUpFields, entry);
}

const utc = (date: string) => new Date(date).toISOString();

function newestFirst<T extends { at: string }>(entries: T[]): T[] {
  return entries
    .map((entry) => ({ ...entry, at: utc(entry.at) }))
    .sort((one, other) => (one.at < other.at ? 1 : one.at > other.at ? -1 : 0));
}

const week = 7 * 24 * 60 * 60_000;
const credits = ['purchase', 'cashback', 'commission', 'coin_purchase', 'nb_recovery'];

/** What came in during the four weeks before the export, the oldest first, and how each compares with the best. */
export function walletSourceWeeks({ exportedAt, transactions }: WalletSnapshot) {
  const sums = [0n, 0n, 0n, 0n];
  for (const { type, points, at } of transactions) {
    const weeksBack = Math.floor((Date.parse(exportedAt ?? '') - Date.parse(at)) / week);
    const place = 3 - weeksBack;
    const sum = sums[place];
    if (sum !== undefined && credits.includes(type) && BigInt(points) > 0n)
      sums[place] = sum + BigInt(points);
  }
  const best = largestOf([...sums, 1n]);
  return {
    weeks: sums.map(String),
    total: String(sumOf(sums)),
    ratios: sums.map((sum) => Number((sum * 10_000n) / best) / 10_000),
  };
}
