/*
 * Shows the outcome of comparing stored records with the ledger: an overall verdict, then a card
 * for each check with its count and sample records. The report comes through useReport without an
 * interval, and the button calls its read to run the comparison again. ReportState tells of
 * waiting and failure, apart from the report itself. A null count means that the source could not
 * be read and is never shown as zero.
 */
import { list, object, text } from '#/core/checks/check';
import { Button } from '#/ui/Button';
import { Card, Heading } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { consoleTime } from '../consoleFormats';
import { ReportState } from './ReportState';
import { type ReportProps, reportMessage, useReport } from './useReport';

/** A record that says something else than the ledger. */
type IntegritySample = { id: string; label: string; expected: string; actual: string };
/**
 * One comparison, with its number of violations and some of the records concerned.
 */
type IntegrityCheck = {
  key: string;
  label: string;
  detail: string;
  /** Null when it may not be read. */
  count: number | null;
  samples: IntegritySample[];
};
/**
 * Verdict uses ok and incomplete as received and does not derive them from the counts of the
 * checks.
 */
type IntegrityReport = { ok: boolean; incomplete: boolean; checkedAt: string; checks: IntegrityCheck[] };

/**
 * Even the id of a sample is checked to be text, because Check cuts it with slice, which would
 * throw on a number. Expected and actual are only filled into a message.
 */
const parts = object({ checks: list(object({ samples: list(object({ id: text() })) })) });

export function IntegrityAdmin(props: ReportProps) {
  const reading = useReport<IntegrityReport>(props, { action: 'integrity' }, parts);
  const { value: report, loading, read } = reading;
  // The button is disabled while a reading runs, so that a second press can't ask for another one
  // meanwhile.
  return (
    <>
      <Heading message="Integrità Nubix" />
      <Text
        message="Verifica saldi, stock e liquidazioni rispetto al ledger. È una lettura: non corregge nulla."
        style={prose}
      />
      <Button
        disabled={loading}
        message={loading ? 'Controllo in corso…' : 'Esegui di nuovo il controllo'}
        onPress={read}
      />
      <ReportState message={message} reading={reading} />
      {report ? (
        <>
          <Verdict report={report} />
          {report.checks.map((check) => (
            <Check check={check} key={check.key} />
          ))}
        </>
      ) : null}
    </>
  );
}

const message = reportMessage(
  'Controllo non ancora disponibile.',
  'Controllo non disponibile. Controlla la connessione e riprova.',
);

/**
 * Sums up the report in one line and a colour. Without ok, an incomplete check comes before
 * violations: the headline is then the gold one even if some checks did count violations, which
 * still stand out in red on their own cards.
 */
function Verdict({ report: { ok, incomplete, checkedAt } }: { report: IntegrityReport }) {
  const doubt = incomplete
    ? { text: 'Controllo incompleto: alcune fonti non sono leggibili', colour: colours.gold }
    : { text: 'Violazioni da verificare', colour: colours.danger };
  // Inside this function, text is the headline and hides the imported check of the same name.
  const { text, colour } = ok ? { text: 'Nessuna violazione trovata', colour: colours.good } : doubt;
  return (
    <Card>
      <Text accessibilityRole="header" message={text} style={[styles.title, { color: colour }]} />
      <Text message="Controllato alle {time}" style={smallPrint} values={{ time: consoleTime(checkedAt) }} />
    </Card>
  );
}

/**
 * Draws one check. When count is null, "n/d" alone would not explain itself, so a line about
 * permissions is added. A sample without a label goes by its whole id, and the last eight
 * characters follow below in either case.
 */
function Check({ check: { label, detail, count, samples } }: { check: IntegrityCheck }) {
  return (
    <Card>
      <View style={styles.line}>
        <View style={styles.words}>
          <Text message={label} style={styles.title} />
          <Text message={detail} style={smallPrint} />
        </View>
        <Text message={count === null ? 'n/d' : String(count)} style={[styles.count, toneOf(count)]} />
      </View>
      {count === null ? (
        <Text message="Fonte non leggibile con i permessi attuali." style={smallPrint} />
      ) : null}
      {samples.map(({ id, label: name, expected, actual }) => (
        <View key={id}>
          <Written style={styles.sample}>{name || id}</Written>
          <Text
            message="Atteso {expected} · registrato {actual}"
            style={smallPrint}
            values={{ expected, actual }}
          />
          <Text message="ID {id}" style={smallPrint} values={{ id: id.slice(-8) }} />
        </View>
      ))}
    </Card>
  );
}

/**
 * Null goes first so that an unreadable source is not painted in the good colour of zero. Above
 * zero the figure takes the danger colour, since here anything counted is a violation.
 */
function toneOf(count: number | null) {
  if (count === null) return styles.unknown;
  return count > 0 ? styles.wrong : styles.sound;
}

/**
 * The title has a colour of its own for the checks; Verdict puts another after it in the style
 * list, and the later one wins.
 */
const styles = StyleSheet.create({
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  line: { flexDirection: 'row', gap: space.m },
  words: { flex: 1, gap: 2 },
  count: { fontSize: font.hero, fontWeight: '800' },
  sound: { color: colours.good },
  wrong: { color: colours.danger },
  unknown: { color: colours.gold },
  sample: { color: colours.text, fontSize: font.body, fontWeight: '600' },
});
