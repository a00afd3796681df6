/*
 * Checks what the service answers for a member's network activity and leaderboard, and rebuilds
 * both from known fields alone. `validateProgress` picks the reader by view; the reader runs its
 * check over the whole body, throws the same error for whatever rule is broken, and only then
 * copies the fields out. Both page checks share `head`, and in both a state other than ready goes
 * with a null `exportedAt` and no items. The field tables serve twice: they build the checks, and
 * they tell `onlyFields` what to keep.
 */
import {
  also,
  type Checked,
  distinct,
  flag,
  list,
  matching,
  maybe,
  nullable,
  object,
  oneOf,
  onlyFields,
  optional,
  text,
  whole,
} from '#/core/checks/check';
import { instant } from '#/core/checks/personalChecks';
import { isHttpsUrl } from '#/core/requests/httpsUrl';
import { dataState } from './dataState';

/** What a notification about somebody whom the member referred can tell. */
export const referralActivityTypes = [
  'new_referral',
  'referral_purchase',
  'commission_earned',
  'referral_active',
] as const;

const key = matching(/^[A-Za-z0-9_-]{1,160}$/);
const plain = (most: number) => also(text(most), (value) => !value.includes('\0'));
const rankNumber = whole(1, 100_000);

/** When the data was taken: none is there until it is ready. */
const head = { state: dataState, exportedAt: nullable(instant) };

/**
 * A field added here is both checked in the reply and kept in the result.
 */
const itemFields = {
  id: key,
  kind: oneOf('notification', 'commission'),
  type: oneOf(...referralActivityTypes, 'commission'),
  at: instant,
  title: plain(200),
  message: plain(2000),
  points: nullable(matching(/^-?\d{1,38}$/)),
  /** The commission's, 0 for the administration's share. */
  level: nullable(whole(0, 5)),
  /** Only notifications are read. */
  isRead: nullable(flag),
};
/**
 * Ties `type`, `points` and `isRead` to `kind`: a commission needs points and a null `isRead`, a
 * notification needs a read mark but may lack points. `level` is left free for both.
 */
const activityItem = also(object(itemFields), ({ kind, type, points, isRead }) =>
  kind === 'commission'
    ? type === 'commission' && points !== null && isRead === null
    : type !== 'commission' && isRead !== null,
);
/**
 * One repeated id refuses the whole list.
 */
const activityList = also(list(activityItem, 50), (items) => distinct(items.map(({ id }) => id)));
/**
 * A ready page may be empty, but still needs its time.
 */
const activityPage = also(object({ ...head, items: activityList }), ({ state, exportedAt, items }) =>
  state === 'ready' ? exportedAt !== null : exportedAt === null && items.length === 0,
);

const entryFields = {
  id: key,
  memberId: maybe(key),
  name: plain(200),
  avatarUrl: nullable(also(plain(2048), isHttpsUrl)),
  points: matching(/^\d{1,38}$/),
  rank: rankNumber,
  self: flag,
};
const entry = object(entryFields);

/**
 * Ranks must rise strictly but may leave gaps: 3 then 12 passes, 12 then 12 does not. `nextRank`
 * must equal the last listed rank, so an empty list allows only null.
 */
const ranking = also(
  object({
    ...head,
    items: list(entry, 50),
    /** The member's own place, if the ranking holds it. */
    myPosition: nullable(also(entry, ({ self }) => self)),
    /** The next page starts after it. */
    nextRank: nullable(rankNumber),
    reason: optional(oneOf('restricted')),
  }),
  ({ state, exportedAt, items, myPosition, nextRank, reason }) =>
    (reason === undefined || state === 'unavailable') &&
    distinct(items.map(({ id }) => id)) &&
    items.every(({ rank }, place) => place === 0 || rank > (items[place - 1]?.rank ?? 0)) &&
    (nextRank === null || nextRank === items.at(-1)?.rank) &&
    (state === 'ready'
      ? exportedAt !== null
      : exportedAt === null && items.length === 0 && myPosition === null),
);

export type ActivityItem = Checked<typeof activityItem>;
export type NetworkActivity = Checked<typeof activityPage>;
export type LeaderboardEntry = Checked<typeof entry> & { memberId: string | null };
export type Leaderboard = Omit<Checked<typeof ranking>, 'items' | 'myPosition'> & {
  items: LeaderboardEntry[];
  myPosition: LeaderboardEntry | null;
};

const invalid = () => new Error('INVALID_NETWORK_PROGRESS');

/** The items with their times in UTC, the newest first. */
export function activityItems(items: unknown): ActivityItem[] {
  if (!activityList(items)) throw invalid();
  // Times must become UTC text before sorting: in that one form, comparing text compares moments.
  // 11:00+01:00 turns into 10:00Z and ties with 10:00Z, and then the id decides.
  return items
    .map((item) => ({ ...onlyFields(itemFields, item), at: new Date(item.at).toISOString() }))
    .sort((one, other) => other.at.localeCompare(one.at) || one.id.localeCompare(other.id));
}

function activity(body: unknown): NetworkActivity {
  if (!activityPage(body)) throw invalid();
  const { state, exportedAt, items } = body;
  return { state, exportedAt, items: activityItems(items) };
}

function leaderboard(body: unknown): Leaderboard {
  if (!ranking(body)) throw invalid();
  const { state, exportedAt, items, myPosition, nextRank, reason } = body;
  return {
    state,
    exportedAt,
    items: items.map(known),
    myPosition: myPosition && known(myPosition),
    nextRank,
    ...(reason && { reason }),
  };
}

function known(found: Checked<typeof entry>): LeaderboardEntry {
  // The check lets `memberId` be missing; here that becomes null, so screens meet one form of
  // absence.
  return { ...onlyFields(entryFields, found), memberId: found.memberId ?? null };
}

/** What the network's progress screens read: exactly their fields, or a failure for a reply that breaks a rule. */
export function validateProgress(view: 'activity', body: unknown): NetworkActivity;
export function validateProgress(view: 'leaderboard', body: unknown): Leaderboard;
export function validateProgress(view: 'activity' | 'leaderboard', body: unknown) {
  return view === 'activity' ? activity(body) : leaderboard(body);
}
