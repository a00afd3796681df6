import { storeMoment } from '#/core/formats/storeTime';
import { useNow } from '#/core/screen/useNow';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Text, View } from '#/ui/kit';
import { supervisionStyle } from '../supervision/SupervisionLook';
import { attendanceElapsed, attendanceMoney } from './attendanceFormats';
import type { AttendanceSession, AttendanceState } from './attendanceRecords';
import { Line } from './Line';
import { Punctuality } from './Punctuality';
import type { TimeClock } from './timeClock';

const policyLines = [
  ['expected_shift_start_time', 'Inizio previsto'],
  ['expected_shift_end_time', 'Fine prevista'],
  ['allow_early_clock_in_minutes', 'Tolleranza anticipo (min)'],
  ['allow_late_clock_in_minutes', 'Tolleranza ritardo (min)'],
  ['max_daily_hours', 'Massimo ore giornaliere'],
] as const;

/** What the service knows of a profile: its acceptance, the session that is open, its policy and its plan. */
export function ClockDetails({ clock }: { clock: TimeClock }) {
  const { t, preferences } = useAppPreferences();
  const { language } = preferences;
  const { state } = clock;
  const { acceptance, activeSession, policy } = state;
  const values = policy.values as Record<string, unknown>;
  const rate = policy.currentRateMinor;
  return (
    <>
      <EarlierAcceptance {...state.legacyAcceptance} />
      {acceptance ? (
        <Line
          label="Accettazione registrata"
          value={`${storeMoment(acceptance.acceptedAt)} · ${acceptance.language}`}
        />
      ) : null}
      {activeSession ? (
        <OpenSession clock={clock} session={activeSession} />
      ) : (
        <Text
          message="Nessuna sessione nativa aperta alla lettura. Verifica anche lo storico importato."
          style={supervisionStyle.copy}
        />
      )}
      <View style={supervisionStyle.card}>
        <Text message="Policy effettiva del profilo" style={supervisionStyle.heading} />
        {policyLines.map(([name, label]) => (
          <Line key={name} label={label} value={String(values[name] ?? t('Da verificare'))} />
        ))}
      </View>
      <Line
        label="Tariffa corrente del profilo"
        value={attendanceMoney(rate === null ? null : String(rate), language)}
      />
      <Line label="Base retributiva configurata" value={t(policy.payBasis ?? 'Da deliberare')} />
      <Plan plan={state.chosenPlan} />
      <Text selectable style={supervisionStyle.copy}>
        {[
          named(t, 'Account', state.actorId),
          named(t, 'Profilo', state.profileId),
          named(t, 'Punto vendita', state.merchantId),
        ].join(' · ')}
      </Text>
    </>
  );
}

function EarlierAcceptance({ accepted, acceptedAt }: AttendanceState['legacyAcceptance']) {
  const { t } = useAppPreferences();
  if (!accepted) return null;
  const text = t('Accettazione originale registrata: testo e versione non attestati.');
  return (
    <Text style={supervisionStyle.warning}>{acceptedAt ? `${text} ${storeMoment(acceptedAt)}` : text}</Text>
  );
}

function OpenSession({ clock, session }: { clock: TimeClock; session: AttendanceSession }) {
  const { language } = useAppPreferences().preferences;
  const now = useNow(1000);
  const elapsed = attendanceElapsed(session.clockIn, clock.state.serverNow, clock.readAt, now);
  return (
    <View style={supervisionStyle.card}>
      <Text message="Sessione aperta alla lettura" style={supervisionStyle.heading} />
      <Line label="Sessione" selectable value={session.sessionId} />
      <Line label="Ingresso registrato" value={storeMoment(session.clockIn)} />
      <Line label="Tempo trascorso indicativo" value={elapsed ?? '—'} />
      <Text
        message="Il timer non è un compenso registrato. Durata e importo sono determinati dal servizio all’uscita."
        style={supervisionStyle.copy}
      />
      <Line
        label="Tariffa congelata all’ingresso"
        value={attendanceMoney(String(session.rateMinor), language)}
      />
      <Punctuality session={session} />
    </View>
  );
}

function Plan({ plan }: { plan: AttendanceState['chosenPlan'] }) {
  const { t } = useAppPreferences();
  if (!plan) return null;
  const times = [plan.startsAt, plan.endsAt].map((instant) => storeMoment(instant));
  return (
    <View style={supervisionStyle.card}>
      <Text message="Piano selezionato dal servizio" style={supervisionStyle.heading} />
      <Text style={supervisionStyle.text}>{times.join(' / ')}</Text>
      <Text selectable style={supervisionStyle.copy}>
        {`${t(plan.provenance)} · ${plan.planId}`}
      </Text>
    </View>
  );
}
