import { useAppPreferences } from '#/ui/AppPreferences';
import { Text } from '#/ui/kit';
import { RecoveryCard } from '#/ui/RecoveryCard';
import { recoveryLook } from '../supervision/recoveryLook';
import type { AttendanceCommandRun } from './useAttendanceCommand';

/** What became of the last clocking or acceptance, and the one that the phone still keeps. */
export function AttendanceRecovery({ command }: { command: AttendanceCommandRun }) {
  const { pending } = command;
  return (
    <RecoveryCard command={command} look={recoveryLook} name={pending?.label}>
      {pending ? <Kept {...pending} /> : null}
    </RecoveryCard>
  );
}

function Kept({ profileId, command }: NonNullable<AttendanceCommandRun['pending']>) {
  return (
    <>
      <Line label="Profilo" value={profileId} />
      {command.action === 'clockOut' ? <Line label="Sessione" value={command.sessionId} /> : null}
      {command.action === 'acceptRules' ? (
        <>
          <Line label="Versione" value={`${command.documentVersion} · ${command.language}`} />
          <Line label="Impronta del documento" value={command.documentDigest} />
        </>
      ) : null}
    </>
  );
}

function Line({ label, value }: { label: string; value: string }) {
  const { t } = useAppPreferences();
  return (
    <Text selectable style={recoveryLook.text}>
      {`${t(label)}: ${value}`}
    </Text>
  );
}
