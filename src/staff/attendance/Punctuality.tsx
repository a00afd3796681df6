import { useAppPreferences } from '#/ui/AppPreferences';
import { Text, View } from '#/ui/kit';
import { supervisionStyle } from '../supervision/SupervisionLook';
import type { AttendanceSession } from './attendanceRecords';
import { Line } from './Line';

/** How a session's clocking stood to its planned hours. */
export function Punctuality({ session }: { session: AttendanceSession | null }) {
  const { t } = useAppPreferences();
  const evidence = session?.evidence;
  if (!evidence) return null;
  const verdict = evidence.isPunctual ? 'Entro le tolleranze applicate' : 'Fuori dalle tolleranze applicate';
  return (
    <View style={supervisionStyle.card}>
      <Text message="Puntualità registrata" style={supervisionStyle.heading} />
      <Text message={verdict} style={supervisionStyle.text} />
      <Line label="Ritardo effettivo (min)" value={evidence.lateMinutes} />
      <Line label="Anticipo effettivo (min)" value={evidence.earlyMinutes} />
      <Line
        label="Orario previsto applicato"
        value={`${evidence.expectedStart ?? '—'} / ${evidence.expectedEnd ?? '—'}`}
      />
      <Line label="Provenienza orario" value={t(evidence.scheduleProvenance)} />
      <Line label="Provenienza tolleranze" value={t(evidence.policyProvenance)} />
    </View>
  );
}
