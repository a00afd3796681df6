import type { OperationsAttendance } from '#/staff/hub/operationsView';
import { StaffRewardControl } from '#/staff/team/StaffRewardControl';
import { hasEndedAt, hasStars } from '#/staff/team/today';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { workEuro, workSpan } from './storeWork';
import type { OperationsDesk } from './useOperations';
import { WorkRow } from './WorkRow';

/** A session of the clock: an open one can be ended, a closed one rated. */
export function AttendanceRow({ session, desk }: { session: OperationsAttendance; desk: OperationsDesk }) {
  const { t } = useAppPreferences();
  const { work, busy, send } = desk;
  const { clock_in, clock_out, duration_minutes: minutes, earned_minor, star_reward: reward } = session;
  const facts = [
    workSpan(clock_in, clock_out),
    `${minutes ?? t('In corso')} min`,
    workEuro(earned_minor) ?? '—',
  ];

  const award = (stars: number, notes: string) =>
    send(
      () => ({ action: 'assignStaffStars', attendanceId: session.id, stars, notes }),
      ({ attendance }) => hasStars(attendance, session.id, stars),
      'Valutazione e premio confermati.',
    );

  return (
    <WorkRow facts={facts}>
      {clock_out && (work.canManage || reward) ? (
        <StaffRewardControl
          busy={busy}
          enabled={work.canManage && work.staffRewardsEnabled === true}
          onAward={(stars, notes) => void award(stars, notes)}
          reward={reward}
        />
      ) : null}
      {!clock_out && work.canManage ? <ClockOutForm desk={desk} sessionId={session.id} /> : null}
    </WorkRow>
  );
}

/** For whoever forgot to clock out: when they really left. */
function ClockOutForm({ desk, sessionId }: { desk: OperationsDesk; sessionId: string }) {
  const { work, isCurrent, busy, forms, write, send } = desk;
  const typed = forms.clockOut[sessionId];
  const confirm = () =>
    send(
      () => ({
        action: 'reconcileAttendance',
        sessionId,
        requestKey: work.requestKey,
        ...(typed && { clockOutTime: typed }),
        confirmed: true,
      }),
      ({ attendance }) => hasEndedAt(attendance, sessionId, typed ?? ''),
    );
  return (
    <>
      <Field
        onChangeText={(text) => write({ clockOut: { ...forms.clockOut, [sessionId]: text } })}
        placeholderMessage="Uscita effettiva ISO con fuso, es. 2026-10-02T22:00:00+02:00"
        value={typed ?? ''}
      />
      <Button
        disabled={busy || !isCurrent}
        message="Confermo uscita effettiva da riconciliare"
        onPress={() => void confirm()}
      />
    </>
  );
}
