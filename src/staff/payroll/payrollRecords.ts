/*
 * Checks what the register's service replies and builds the commands that go back to it. A page
 * passes payrollPage, a row from it supplies commandFor with its revision, base and request key,
 * and confirmsPayroll holds the reply against the command that was sent. Replies may carry further
 * fields, while commands are checked exactly, also when a kept batch is read back from the phone.
 * The types are derived from the checks, so changing a check changes its type.
 */
import {
  also,
  type Check,
  type Checked,
  digest,
  distinct,
  either,
  exactObject,
  flag,
  holding,
  list,
  matching,
  nullable,
  object,
  oneOf,
  text,
  whole,
} from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';
import type { EmployeeScope } from '../lifecycle/employeeClient';
import { payrollInteger } from './payrollFormats';

/** One store's register, as the signed-in person sees it. */
export type PayrollScope = Pick<EmployeeScope, 'origin' | 'actorId' | 'merchantId'>;

export type PaymentStatus = 'unpaid' | 'paid';
export type Provenance = 'all' | 'zefo_native' | 'imported';

/**
 * Stays text, like the amounts: "90" and "7.5" pass, "-1" and ".5" don't.
 */
const decimal = matching(/^\d+(\.\d+)?$/);
const stars = whole(1, 5);
const shift = { kind: oneOf('native', 'imported'), id: cashUuid };

/** A closed shift with what it earned. An amount that nobody knows is null, and never taken as zero. */
const payrollRow = also(
  object({
    key: text(),
    target: object(shift),
    provenance: oneOf('zefo_native', 'imported'),
    requestKey: cashUuid,
    revision: payrollInteger,
    base: digest,
    employee: object({ profileId: nullable(text()), userId: nullable(text()) }),
    displayName: nullable(text()),
    employeeActive: flag,
    clockIn: nullable(text()),
    clockOut: nullable(text()),
    plannedClockIn: nullable(text()),
    paidAt: nullable(text()),
    durationMinutes: nullable(decimal),
    amountMinor: nullable(payrollInteger),
    paid: flag,
    paymentOrigin: oneOf(null, 'source', 'zefo'),
    payrollReview: object({ stars: nullable(stars), at: nullable(text()) }),
    reward: object({ stars: nullable(stars), points: nullable(decimal) }),
    canReview: flag,
    canMarkPaid: flag,
    blockedReason: oneOf(null, 'PAYROLL_INVALID_SHIFT', 'PAYROLL_AMOUNT_UNKNOWN', 'PAYROLL_ALREADY_PAID'),
  }),
  (row) =>
    row.key === keyOf(row.target) &&
    row.provenance === (row.target.kind === 'native' ? 'zefo_native' : 'imported') &&
    !(row.canMarkPaid && (row.paid || row.amountMinor === null)) &&
    !(row.canReview && row.paid),
);

/**
 * The type can't show what the check guarantees: a row with canMarkPaid is unpaid and has a known
 * amount, and one with canReview is unpaid.
 */
export type PayrollRow = Checked<typeof payrollRow>;

export const validPayrollRow = (value: unknown): value is PayrollRow => payrollRow(value);

/**
 * The kind is part of the key, so a native and an imported shift with the same id stay apart. The
 * row check above may use it before this line because it only runs once a value is checked.
 */
export const keyOf = ({ kind, id }: { kind: string; id: string }) => `${kind}:${id}`;

/**
 * Counts are compared as BigInt because they may have 40 digits. With a count of "12" and "3"
 * unknown amounts, amountComplete must be false. Comparing with "0" is enough, since
 * payrollInteger allows no leading zeros.
 */
const payrollTotal = also(
  object({
    count: payrollInteger,
    knownAmountMinor: payrollInteger,
    unknownAmountCount: payrollInteger,
    amountComplete: flag,
  }),
  ({ count, unknownAmountCount, amountComplete }) =>
    BigInt(unknownAmountCount) <= BigInt(count) && amountComplete === (unknownAmountCount === '0'),
);

export type PayrollTotal = Checked<typeof payrollTotal>;

const totals = object({ paid: payrollTotal, unpaid: payrollTotal });

/**
 * Beyond the shape, a page must agree with itself: no shift twice, each row in the stated payment
 * status and provenance, and a cursor exactly when there is more. One row that breaks a rule makes
 * the whole page invalid, so no partial list is shown.
 */
const page = also(
  object({
    actorId: cashUuid,
    merchantId: cashUuid,
    paymentStatus: oneOf('unpaid', 'paid'),
    provenance: oneOf('all', 'zefo_native', 'imported'),
    timezone: oneOf('Europe/Brussels'),
    totalsComplete: oneOf(true),
    fingerprint: digest,
    rows: list(payrollRow, 25),
    totals,
    sourceTotals: object({ zefo_native: totals, imported: totals }),
    hasMore: flag,
    nextCursor: nullable(text(20_000)),
    // The register only records: a service that says it moves money or grants points is not for this app.
    capabilities: also(
      object({ canManagePayroll: oneOf(true), canReview: flag, canMarkPaid: flag }),
      holding({ moneyTransfer: false, rewards: false }),
    ),
  }),
  ({ rows, paymentStatus, provenance, hasMore, nextCursor }) =>
    distinct(rows.map(({ key }) => key)) &&
    rows.every((row) => row.paid === (paymentStatus === 'paid')) &&
    rows.every((row) => provenance === 'all' || row.provenance === provenance) &&
    hasMore === Boolean(nextCursor),
);

export type PayrollPage = Checked<typeof page>;

/** Gives a reply of the register when it is sound and about exactly what was asked. */
export function payrollPage(
  answer: unknown,
  scope: PayrollScope,
  paymentStatus: PaymentStatus,
  provenance: Provenance,
): PayrollPage {
  const { actorId, merchantId } = scope;
  // A sound page for another person, store or filter is refused as well. Whether two pages belong
  // together isn't decided here but by their fingerprint, when they are joined.
  const asked = holding({ actorId, merchantId, paymentStatus, provenance });
  if (!asked(answer) || !page(answer)) throw new Error('PAYROLL_INVALID_RESPONSE');
  return answer;
}

const about = {
  merchantId: cashUuid,
  target: exactObject(shift),
  expectedRevision: payrollInteger,
  expectedBase: digest,
  requestKey: cashUuid,
};
/**
 * The command carries no amount, only the revision and base of the row that was confirmed.
 */
const markPaid = exactObject({
  action: oneOf('markEmployeePayrollPaid'),
  ...about,
  confirmed: oneOf(true),
});
const review = exactObject({ action: oneOf('reviewEmployeePayroll'), ...about, stars });

export type PayrollCommand = Checked<typeof markPaid> | Checked<typeof review>;
export const payrollCommand: Check<PayrollCommand> = either(markPaid, review);

/** Records that a shift was paid outside the app, or with stars rates it. */
export function commandFor(row: PayrollRow, merchantId: string, rating?: number): PayrollCommand {
  const { kind, id } = row.target;
  // The target is copied field by field: a row's target may hold further fields, which the exact
  // check of a command would refuse. The request key comes from the row, so building the command
  // again from the same row repeats the same request.
  const seen = {
    merchantId,
    target: { kind, id },
    expectedRevision: row.revision,
    expectedBase: row.base,
    requestKey: row.requestKey,
  };
  // Only a missing rating means a payment. A 0 still makes a review, which the check for 1 to 5
  // stars then refuses.
  return rating === undefined
    ? { action: 'markEmployeePayrollPaid', ...seen, confirmed: true }
    : { action: 'reviewEmployeePayroll', ...seen, stars: rating };
}

/**
 * The row in a receipt must be the shift it names, at the revision it names.
 */
const receipt = also(
  object({
    saved: oneOf(true),
    actorId: cashUuid,
    merchantId: cashUuid,
    action: text(),
    requestKey: cashUuid,
    target: object(shift),
    revision: payrollInteger,
    alreadyPaid: flag,
    row: payrollRow,
  }),
  ({ target, revision, row }) => row.key === keyOf(target) && row.revision === revision,
);

export type PayrollReceipt = Checked<typeof receipt>;

/** Whether a reply confirms this very command. */
export function confirmsPayroll(
  answer: unknown,
  command: PayrollCommand,
  { actorId, merchantId }: PayrollScope,
): answer is PayrollReceipt {
  const { action, requestKey, target } = command;
  // Targets are compared by key, since they are separate objects. For a payment, matching ids
  // aren't enough: the returned row must also stand as paid.
  return (
    holding({ actorId, merchantId, action, requestKey })(answer) &&
    receipt(answer) &&
    keyOf(answer.target) === keyOf(target) &&
    (action !== 'markEmployeePayrollPaid' || answer.row.paid)
  );
}
