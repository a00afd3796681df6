import { RecoveryCard } from '#/ui/RecoveryCard';
import { recoveryLook } from '../supervision/recoveryLook';
import { Line } from './Line';
import type { AttendanceCommandRun } from './useAttendanceCommand';

type Props = { command: AttendanceCommandRun; isAsking: boolean };

/** What became of the last clocking or acceptance, and the one that the phone still keeps. */
export function AttendanceRecovery({ command, isAsking }: Props) {
  const { pending } = command;
  return (
    <RecoveryCard command={command} isAsking={isAsking} look={recoveryLook} name={pending?.label}>
      {pending ? <Kept {...pending} /> : null}
    </RecoveryCard>
  );
}

function Kept({ profileId, command }: NonNullable<AttendanceCommandRun['pending']>) {
  return (
    <>
      <Line selectable label="Profilo" value={profileId} />
      {command.action === 'clockOut' ? <Line selectable label="Sessione" value={command.sessionId} /> : null}
      {command.action === 'acceptRules' ? (
        <>
          <Line label="Versione" value={`${command.documentVersion} · ${command.language}`} />
          <Line selectable label="Impronta del documento" value={command.documentDigest} />
        </>
      ) : null}
    </>
  );
}
