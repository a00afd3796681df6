/*
 * Describes the replies for the member view and the wallet page as checks, and derives their types
 * from these. Each check first settles the fields, and `also` then adds the rules that tie fields
 * together. Both views end in balancesAgree, and amounts stay strings of digits until it turns
 * them into BigInt, because they may exceed what a number holds exactly.
 */
import {
  also,
  anyUuid,
  type Check,
  type Checked,
  either,
  flag,
  list,
  matching,
  maybe,
  maybeText,
  nullable,
  object,
  oneOf,
  optional,
  text,
  whole,
} from '#/core/checks/check';
import { date } from '#/core/checks/personalChecks';

/** Points, or a count, as decimal digits of any length. */
export const pointsAmount = matching(/^\d+$/);

/**
 * The pattern alone would let '2024-15-01T10:00:00Z' through; parsing it gives NaN and refuses it.
 * A date without a time passes.
 */
export const timestamp: Check<string> = (value): value is string =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\d(?:T|$)/.test(value) && !Number.isNaN(Date.parse(value));

/** A field that must be there and hold nothing. */
export const nothing = oneOf(null);

const figures = { count: pointsAmount, points: pointsAmount };
const levelFigures = object({ level: whole(), ...figures });

const activity = also(
  object({
    active: flag,
    exempt: flag,
    suspended: flag,
    daysLeft: nullable(whole(0)),
    totalDays: nullable(whole(1)),
    expiresOn: nullable(date),
    purchasedOn: nullable(date),
  }),
  ({ active, exempt, suspended, daysLeft }) => {
    // Suspension rules out the other two states, so it is settled first.
    if (suspended) return !active && !exempt;
    if (exempt) return active;
    // An active member who is not exempt needs an end; who is exempt may have null for the days
    // left.
    return !active || daysLeft !== null;
  },
);

const homeSummary = object({
  day: date,
  today: object({
    ...figures,
    signups: nullable(pointsAmount),
    levels: also(list(levelFigures, 5, 5), (levels) => levels.every(({ level }, i) => level === i + 1)),
    cashback: optional(object(figures)),
  }),
  activity,
});

/**
 * Only the balance is required. Where held or available points are left out, their sum is not
 * checked.
 */
const balances = {
  balancePoints: pointsAmount,
  heldPoints: optional(pointsAmount),
  availablePoints: optional(pointsAmount),
};

const noBalances = {
  balancePoints: nothing,
  heldPoints: optional(nothing),
  availablePoints: optional(nothing),
};

const person = {
  displayName: text(),
  locale: text(),
  memberState: oneOf('ready', 'not_provisioned'),
  memberId: maybe(anyUuid),
  home: optional(homeSummary),
};

/**
 * The wallet's state decides whether amounts or nulls are expected. The member's state is
 * separate: a ready member may lack a wallet, but a home summary needs a ready member.
 */
export const memberView = also(
  either(
    object({ walletState: oneOf('ready'), ...person, ...balances }),
    object({ walletState: oneOf('not_provisioned'), ...person, ...noBalances }),
  ),
  (view) => (view.home === undefined || view.memberState === 'ready') && balancesAgree(view),
);

export const walletMovement = object({
  id: anyUuid,
  direction: oneOf('credit', 'debit'),
  kind: text(),
  points: pointsAmount,
  level: nullable(whole()),
  createdAt: timestamp,
  sourceName: maybeText,
  merchantName: maybeText,
  description: maybeText,
  orderNumber: maybeText,
  orderId: maybe(anyUuid),
  transferId: maybe(anyUuid),
});

/**
 * A wallet that is not provisioned has no movements and no cursor, so nobody can page on from it.
 */
export const walletPage = also(
  either(
    object({
      state: oneOf('ready'),
      items: list(walletMovement, 50),
      nextCursor: nullable(anyUuid),
      ...balances,
    }),
    object({
      state: oneOf('not_provisioned'),
      items: list(walletMovement, 0),
      nextCursor: nothing,
      ...noBalances,
    }),
  ),
  balancesAgree,
);

export type HomeSummary = Checked<typeof homeSummary>;
export type MemberView = Checked<typeof memberView>;
export type WalletMovement = Checked<typeof walletMovement>;
export type WalletPage = Checked<typeof walletPage>;

type Balances = {
  balancePoints: string | null;
  heldPoints?: string | null;
  availablePoints?: string | null;
};

/** What is available is the balance less what is held, and never below nothing. */
function balancesAgree({ balancePoints, heldPoints, availablePoints }: Balances): boolean {
  // The loose comparison catches absent fields as well as null.
  if (balancePoints === null || heldPoints == null || availablePoints == null) return true;
  return calculable(() => {
    // A balance of 100 with 150 held leaves -50, which counts as 0.
    const left = BigInt(balancePoints) - BigInt(heldPoints);
    return BigInt(availablePoints) === (left > 0n ? left : 0n);
  });
}

/** A rule on amounts. The phone's integers end somewhere: an amount beyond that is refused, not thrown. */
export function calculable(rule: () => boolean): boolean {
  try {
    return rule();
  } catch {
    return false;
  }
}
