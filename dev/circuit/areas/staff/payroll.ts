import { shopTimeZone } from '#/core/formats/storeTime';
import { keyOf, type PayrollCommand, type PayrollRow, payrollCommand } from '#/staff/payroll/payrollRecords';
import type { Circuit } from '../../machine/call';
import { type Command, commandArea, nextKey, once, spendKey } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { managedStores, type Profile, plansOf, type Session, sha256, staffOf } from '../../town/staff';
import { earnedOf, minutesOf } from '../../town/worked';
import { euros } from '../shop/order';
import { tellWorker } from './news';

/** The stores' payroll registers: what each closed shift earned, and whether it was paid. */
export const employeePayroll = commandArea('employee-payroll', {
  context: ({ person, circuit }) => ({
    actorId: person.userId,
    payrollAvailable: true,
    payrollMerchants: managedStores(person, circuit).map(({ id, name }) => ({
      id,
      public_name: name,
      canManagePayroll: true,
    })),
  }),
  employeePayroll: register,
  markEmployeePayrollPaid: once(record),
  reviewEmployeePayroll: once(record),
});

type Shift = { profile: Profile; session: Session };
type Asked = {
  merchantId: string;
  paymentStatus: 'paid' | 'unpaid';
  provenance: 'all' | 'zefo_native' | 'imported';
  cursor?: string;
};

const pageLength = 25;

function register(command: Command<Asked>) {
  needPayroll(command);
  const { person, body, circuit } = command;
  const { merchantId, paymentStatus, provenance, cursor } = body;
  const shifts = closedShifts(merchantId, circuit);
  const fingerprint = sha256(shifts.map(({ session }) => session));
  const [known, from] = cursor ? cursor.split(' ') : [fingerprint, '0'];
  need(known === fingerprint, 'PAYROLL_CURSOR_CHANGED');

  const asked = shifts.filter(
    ({ session }) =>
      (session.paid !== null) === (paymentStatus === 'paid') &&
      (provenance === 'all' || provenanceOf(session) === provenance),
  );
  const start = Number(from);
  const end = start + pageLength;
  const hasMore = end < asked.length;
  const ofSource = (source: Asked['provenance']) =>
    totalsOf(shifts.filter(({ session }) => provenanceOf(session) === source));
  return {
    actorId: person.userId,
    merchantId,
    paymentStatus,
    provenance,
    timezone: 'Europe/Brussels',
    totalsComplete: true,
    fingerprint,
    rows: asked.slice(start, end).map((shift) => rowOf(shift, circuit)),
    totals: totalsOf(shifts),
    sourceTotals: { zefo_native: ofSource('zefo_native'), imported: ofSource('imported') },
    hasMore,
    nextCursor: hasMore ? `${fingerprint} ${end}` : null,
    capabilities: {
      canManagePayroll: true,
      canReview: true,
      canMarkPaid: true,
      moneyTransfer: false,
      rewards: false,
    },
  };
}

function needPayroll({ person, body, circuit }: Command<{ merchantId: string }>): void {
  const isManaged = managedStores(person, circuit).some(({ id }) => id === body.merchantId);
  need(isManaged, 'PAYROLL_FORBIDDEN');
}

/** The newest first. */
function closedShifts(merchantId: string, circuit: Circuit): Shift[] {
  return staffOf(circuit)
    .profiles.filter((profile) => profile.merchantId === merchantId)
    .flatMap((profile) => profile.sessions.map((session) => ({ profile, session })))
    .filter(({ session }) => session.clockOut !== null)
    .sort((one, other) => other.session.clockIn.localeCompare(one.session.clockIn));
}

function provenanceOf({ provenance }: Session): PayrollRow['provenance'] {
  return provenance === 'native' ? 'zefo_native' : 'imported';
}

function totalsOf(shifts: Shift[]) {
  const total = (isPaid: boolean) => {
    const counted = shifts.filter(({ session }) => (session.paid !== null) === isPaid);
    const amounts = counted.map(({ session }) => earnedOf(session));
    const known = amounts.filter((amount) => amount !== null);
    return {
      count: String(counted.length),
      knownAmountMinor: String(known.reduce((sum, amount) => sum + amount, 0)),
      unknownAmountCount: String(amounts.length - known.length),
      amountComplete: amounts.length === known.length,
    };
  };
  return { paid: total(true), unpaid: total(false) };
}

function rowOf({ profile, session }: Shift, circuit: Circuit): PayrollRow {
  const { sessionId: id, provenance: kind, paid, reward, payrollReview, planId } = session;
  const amount = earnedOf(session);
  const minutes = minutesOf(session);
  const blockedReason = blockOf(session);
  const plan = plansOf(profile, circuit).find((candidate) => candidate.planId === planId);
  return {
    key: keyOf({ kind, id }),
    target: { kind, id },
    provenance: provenanceOf(session),
    requestKey: nextKey(circuit, `payroll ${id}`),
    revision: String(session.revision),
    base: sha256(session),
    employee: { profileId: profile.profileId, userId: profile.userId },
    displayName: profile.displayName,
    employeeActive: profile.status === 'active',
    clockIn: session.clockIn,
    clockOut: session.clockOut,
    plannedClockIn: plan?.startsAt ?? null,
    paidAt: paid?.at ?? null,
    durationMinutes: minutes === null ? null : String(minutes),
    amountMinor: amount === null ? null : String(amount),
    paid: paid !== null,
    paymentOrigin: paid?.origin ?? null,
    payrollReview: { stars: payrollReview?.stars ?? null, at: payrollReview?.at ?? null },
    reward: { stars: reward?.stars ?? null, points: reward ? String(reward.points) : null },
    canReview: blockedReason === null || blockedReason === 'PAYROLL_AMOUNT_UNKNOWN',
    canMarkPaid: blockedReason === null,
    blockedReason,
  };
}

function blockOf(session: Session): PayrollRow['blockedReason'] {
  if (session.paid) return 'PAYROLL_ALREADY_PAID';
  if (minutesOf(session) === 0) return 'PAYROLL_INVALID_SHIFT';
  return earnedOf(session) === null ? 'PAYROLL_AMOUNT_UNKNOWN' : null;
}

/** Notes that a shift was paid outside the circuit, or what the store thinks of it. */
function record(command: Command<PayrollCommand>) {
  const { person, body, circuit } = command;
  need(payrollCommand(body), 'INVALID_PAYROLL_COMMAND');
  needPayroll(command);
  const { action, merchantId, target, requestKey } = body;
  const shift = closedShifts(merchantId, circuit).find(
    ({ session }) => session.sessionId === target.id && session.provenance === target.kind,
  );
  need(shift, 'PAYROLL_NOT_FOUND');
  const { session } = shift;
  const seen = rowOf(shift, circuit);
  const mayDo = body.action === 'reviewEmployeePayroll' ? seen.canReview : seen.canMarkPaid;
  need(mayDo, seen.blockedReason ?? 'PAYROLL_STATE_CONFLICT');
  need(body.expectedRevision === seen.revision && body.expectedBase === seen.base, 'PAYROLL_BASE_CHANGED');

  const act = { at: new Date(circuit.now()).toISOString(), userId: person.userId };
  if (body.action === 'reviewEmployeePayroll') session.payrollReview = { ...act, stars: body.stars };
  else session.paid = { ...act, origin: 'zefo' };
  session.revision++;
  if (body.action === 'markEmployeePayrollPaid') tellPaid(shift, circuit);
  spendKey(circuit, requestKey);
  const row = rowOf(shift, circuit);
  return {
    saved: true,
    actorId: person.userId,
    merchantId,
    action,
    requestKey,
    target,
    revision: row.revision,
    alreadyPaid: false,
    row,
  };
}

function tellPaid({ profile, session }: Shift, circuit: Circuit): void {
  const day = new Date(session.clockIn).toLocaleDateString('it-IT', { timeZone: shopTimeZone });
  const message = `${euros(earnedOf(session) ?? 0)} per il turno del ${day}.`;
  tellWorker(profile, 'Compenso registrato come pagato', circuit, message);
}
