import { storeMoment } from '#/core/formats/storeTime';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Text, View } from '#/ui/kit';
import { SupervisionButton, supervisionStyle } from '../supervision/SupervisionLook';
import type { AttendanceState } from './attendanceRecords';
import { Line } from './Line';
import type { Preview, TimeClockView } from './useTimeClock';

type Props = { view: TimeClockView; state: AttendanceState; preview: Preview };

/** What a scan is about to do, before it does it. */
export function ClockPreview({ view, state, preview: { command, label } }: Props) {
  const { t } = useAppPreferences();
  const { chosenPlan } = state;
  const planned = chosenPlan
    ? [chosenPlan.startsAt, chosenPlan.endsAt].map((instant) => storeMoment(instant)).join(' / ')
    : t('Nessun piano selezionato');
  return (
    <View style={supervisionStyle.card}>
      <Text accessibilityRole="header" message={label} style={supervisionStyle.heading} />
      <Text style={supervisionStyle.text}>{`${state.displayName} · ${state.merchantName}`}</Text>
      {command.action === 'clockOut' && state.activeSession ? (
        <Line label="Ingresso registrato" value={storeMoment(state.activeSession.clockIn)} />
      ) : null}
      {command.action === 'clockIn' ? <Line label="Piano selezionato dal servizio" value={planned} /> : null}
      <Text
        message="La conferma invia soltanto l’operazione mostrata per questo profilo e punto vendita."
        style={supervisionStyle.copy}
      />
      <Button disabled={!view.canConfirm} message="Conferma timbratura" onPress={view.confirm} />
      <SupervisionButton label="Annulla conferma" onPress={view.drop} />
    </View>
  );
}
