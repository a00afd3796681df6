import { useState } from 'react';
import { unread } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { SupervisionButton, supervisionStyle } from '../supervision/SupervisionLook';
import { AttendanceWorkspace } from './AttendanceWorkspace';
import { readAttendanceContext } from './attendance';
import { attendanceMessage } from './attendanceMessages';
import type { AttendanceContext } from './attendanceRecords';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

/** The employee's time clock: first at which store and under which profile, then the clock itself. */
export function EmployeeAttendancePanel({ origin, getToken, onClose }: Props) {
  const [chosen, setChosen] = useState<string>();
  const { value, failure, loading, read } = useReading({
    about: [origin, getToken],
    read: () => readAttendanceContext(origin, getToken),
    afterFailure: 'drop',
  });
  const registration = value?.registrations.find(({ profileId }) => profileId === chosen);

  useNativeBack(true, () => (registration ? setChosen(undefined) : onClose()), backLevel.page);

  return (
    <View style={supervisionStyle.root}>
      {registration ? null : <SectionHead onBack={onClose} title="Timbro" />}
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? (
        <Text
          accessibilityRole="alert"
          message={attendanceMessage(failure, unread)}
          style={supervisionStyle.warning}
        />
      ) : null}
      {value && registration ? (
        <AttendanceWorkspace
          getToken={getToken}
          key={registration.profileId}
          onClose={onClose}
          scope={{
            origin,
            actorId: value.actorId,
            merchantId: registration.merchantId,
            profileId: registration.profileId,
          }}
        />
      ) : (
        <>
          <Text message="Seleziona il tuo profilo e punto vendita" style={supervisionStyle.text} />
          {value ? <Registrations context={value} onChoose={setChosen} /> : null}
          <SupervisionButton disabled={loading} label="Aggiorna profili" onPress={() => void read()} />
        </>
      )}
    </View>
  );
}

type RegistrationsProps = { context: AttendanceContext; onChoose(profileId: string): void };

function Registrations({ context, onChoose }: RegistrationsProps) {
  const { available, reason, registrations } = context;
  return (
    <>
      {registrations.map(({ profileId, displayName, merchantName }) => (
        <SupervisionButton
          key={profileId}
          label={`${displayName} · ${merchantName}`}
          onPress={() => onChoose(profileId)}
        />
      ))}
      {available ? null : (
        <Text message={reason ?? 'ATTENDANCE_UNAVAILABLE'} style={supervisionStyle.warning} />
      )}
      {registrations.length === 0 ? (
        <Text
          message="Nessun profilo o punto vendita disponibile per questo accesso."
          style={supervisionStyle.copy}
        />
      ) : null}
    </>
  );
}
