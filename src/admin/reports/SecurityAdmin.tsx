/*
 * Shows suspicious activity as a summary by severity, a card for each alert and the limits that
 * the rules apply. The report is read through useReport without an interval, and the link in the
 * heading reads it again. Counts, alerts and limits all come from the answer, and nothing is
 * detected or added up here. An incomplete report is never presented as quiet.
 */
import { object } from '#/core/checks/check';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { SectionHead } from '#/ui/SectionHead';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { Badge } from '../Badge';
import { coinDate } from '../consoleFormats';
import { rows } from '../withParts';
import { ReportState } from './ReportState';
import { type ReportProps, reportMessage, useReport } from './useReport';

/**
 * The severity is an open string: a value without an entry in severities gets the badge for low.
 */
type SecurityAlert = { id: string; title: string; detail: string; severity: string };
/**
 * The total in the headline is the one received, not the length of alerts, so the two may differ.
 */
type SecurityReport = {
  counts: { total: number; high: number; medium: number; low: number };
  /** Some of it may not be read. */
  incomplete: boolean;
  updatedAt: string;
  alerts: SecurityAlert[];
  /** From where on something counts as unusual. */
  limits: { domainAccounts: number; movements24h: number; idleBalance: number; idleDays: number };
};

/**
 * The two empty objects ask for counts and limits to be there without naming their fields. Report
 * reads counts.total at once and would throw if counts were missing.
 */
const parts = object({ counts: object({}), alerts: rows, limits: object({}) });

export function SecurityAdmin(props: ReportProps) {
  const reading = useReport<SecurityReport>(props, { action: 'security' }, parts);
  const { value: report, loading, read } = reading;
  return (
    <>
      <SectionHead title="Sicurezza">
        <TextLink message={loading ? 'Controllo in corso…' : 'Aggiorna'} onPress={read} />
      </SectionHead>
      <Text message="Anomalie e attività sospette. Si aggiorna quando premi Aggiorna." style={prose} />
      <ReportState message={message} reading={reading} />
      {report ? <Report report={report} /> : null}
    </>
  );
}

/**
 * The first text is for a report that is not available yet, the second for other failures, where
 * trying again may help.
 */
const message = reportMessage(
  'Controllo sicurezza non ancora disponibile.',
  'Controllo non disponibile. Controlla la connessione e riprova.',
);

/**
 * Draws the summary, the alerts in the order received and last the limits, which are shown even if
 * there are no alerts.
 */
function Report({ report: { counts, incomplete, updatedAt, alerts, limits } }: { report: SecurityReport }) {
  const { t } = useAppPreferences();
  // A total of 0 counts as quiet only if everything could be read. With 0 and incomplete, the
  // headline gives the number of reports instead, and the warning below says why it may be too
  // low.
  const isQuiet = counts.total === 0 && !incomplete;
  // The counts and limits are handed over whole as values, so their field names must match the
  // names in braces in the messages. The total among the counts has no place in its message.
  return (
    <>
      <Card>
        <Written accessibilityRole="header" style={styles.title}>
          {isQuiet
            ? t('Nessuna attività sospetta rilevata')
            : counted(t, '{count} segnalazioni', counts.total)}
        </Written>
        <Text
          message="Critiche {high} · Attenzione {medium} · Basse {low}"
          style={smallPrint}
          values={counts}
        />
        <Text message="Aggiornato {date}" style={smallPrint} values={{ date: coinDate(updatedAt) }} />
        {incomplete ? (
          <Text
            message="Alcuni controlli non sono leggibili con i permessi attuali: l’elenco può essere incompleto."
            style={styles.warning}
          />
        ) : null}
      </Card>
      {alerts.map(({ id, title, detail, severity }) => (
        <Card key={id}>
          <View style={styles.line}>
            <Text message={title} style={styles.title} />
            <Badge {...(severities[severity] ?? low)} />
          </View>
          <Text message={detail} style={prose} />
        </Card>
      ))}
      <Card title="Regole applicate">
        <Text
          message="Più di {domainAccounts} account con lo stesso dominio email · più di {movements24h} movimenti in 24 ore · saldo sopra {idleBalance} NB senza acquisti da {idleDays} giorni."
          style={prose}
          values={limits}
        />
        <Text
          message="La regola sui prelievi alti non c’è: in Nubix i prelievi sono disattivati dal 4 settembre 2026 e ZEFO non li gestisce."
          style={smallPrint}
        />
      </Card>
    </>
  );
}

/**
 * Declared on its own because it is both an entry of severities and the fallback, and placed first
 * because the table reads it while the module loads. With "as const" the kind stays the literal
 * "plain" instead of widening to string.
 */
const low = { message: 'Basso', kind: 'plain' } as const;
/**
 * Each entry is spread onto a Badge, so its fields have to be named like the props of Badge.
 */
const severities: Partial<Record<string, { message: string; kind: 'bad' | 'warning' | 'plain' }>> = {
  high: { message: 'Critico', kind: 'bad' },
  medium: { message: 'Attenzione', kind: 'warning' },
  low,
};

/**
 * A long title shrinks and wraps, so that it doesn't push the badge off the card.
 */
const styles = StyleSheet.create({
  title: { color: colours.text, flexShrink: 1, fontSize: font.strong, fontWeight: '700' },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  warning: { color: colours.gold, fontSize: font.small },
});
