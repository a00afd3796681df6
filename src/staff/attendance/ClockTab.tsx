import { useState } from 'react';
import { decimalEuros } from '#/core/formats/money';
import { useNow } from '#/core/screen/useNow';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Text, View } from '#/ui/kit';
import { SupervisionButton, supervisionStyle } from '../supervision/SupervisionLook';
import { supervisionStatus } from '../supervision/supervisionStatus';
import type { AttendanceState } from './attendanceRecords';
import { ClockDetails } from './ClockDetails';
import { EmployeeClockNb, EmployeeClockState, isOffDuty } from './EmployeeClockNb';
import { Line } from './Line';
import { runningShift, type TimeClock, worked } from './timeClock';
import type { TimeClockView } from './useTimeClock';

type Props = { view: TimeClockView; clock: TimeClock; onMission(registerId: string): void };

/** The clock itself, the mission of the shift that runs, and what else is known of the profile. */
export function ClockTab({ view, clock, onMission }: Props) {
  const [isOpen, setOpen] = useState(false);
  const { state } = clock;
  return (
    <>
      {isOffDuty(state.status) ? (
        <EmployeeClockState status={state.status} />
      ) : (
        <Face clock={clock} view={view} />
      )}
      {state.activeSession ? <Mission {...state.supervision} onMission={onMission} /> : null}
      <SupervisionButton
        label={isOpen ? 'Nascondi i dettagli del profilo' : 'Dettagli del profilo'}
        onPress={() => setOpen(!isOpen)}
        selected={isOpen}
      />
      {isOpen ? <ClockDetails clock={clock} /> : null}
    </>
  );
}

/** Apart from the rest, since it moves every second. */
function Face({ view, clock }: Omit<Props, 'onMission'>) {
  const { language } = useAppPreferences().preferences;
  const now = useNow(1000);
  const { displayName, policy } = clock.state;
  return (
    <EmployeeClockNb
      busy={view.isBusy}
      canScan={view.canStart}
      live={runningShift(clock, now, language)}
      name={displayName}
      onScan={view.start}
      rate={policy.currentRateMinor === null ? null : decimalEuros(policy.currentRateMinor)}
      stats={{ ...worked(clock.history), stars: null }}
    />
  );
}

type MissionProps = AttendanceState['supervision'] & Pick<Props, 'onMission'>;

function Mission({ registerId, status, required, onMission }: MissionProps) {
  const { t } = useAppPreferences();
  if (registerId === null && !required) return null;
  const names: Record<string, string> = supervisionStatus;
  return (
    <View style={supervisionStyle.card}>
      {required ? (
        <Text
          message="Completa la missione di questa sessione prima dell’uscita."
          style={supervisionStyle.warning}
        />
      ) : null}
      {registerId === null ? null : (
        <>
          <Line label="Supervisione" value={status === null ? '—' : t(names[status] ?? status)} />
          <SupervisionButton label="Apri la missione di questo turno" onPress={() => onMission(registerId)} />
          <Text
            message="L’invio del registro non chiude il turno. Per uscire occorre una nuova scansione e conferma."
            style={supervisionStyle.copy}
          />
        </>
      )}
    </View>
  );
}
