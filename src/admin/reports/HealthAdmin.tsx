/*
 * Shows which operational matters need somebody to act, with a verdict, a tile for each counter
 * and samples of what was counted. The report is read through useReport with an interval of a
 * minute and checked against parts. ReportState and Report are drawn independently, so a failure
 * can be told above a report that is still held. Throughout, a null count means unknown and is
 * kept apart from zero.
 */
import { list, object } from '#/core/checks/check';
import { counted, type Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { SectionHead } from '#/ui/SectionHead';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { consoleTime } from '../consoleFormats';
import { rows } from '../withParts';
import { ReportState } from './ReportState';
import { type ReportProps, reportMessage, useReport } from './useReport';

/**
 * The id only serves as the key of the row, and a sample without detail takes one line instead of
 * two.
 */
type Sample = { id: string; title: string; detail?: string };
/**
 * A counter feeds two places: its tile, which is always drawn, and a card of samples, which is
 * drawn only if there are some.
 */
type Counter = {
  key: string;
  label: string;
  detail: string;
  /** Null when it could not be counted. */
  count: number | null;
  /**
   * It may hold fewer than count says; Samples tells how many were left out.
   */
  samples: Sample[];
};
/**
 * The verdict rests on allClear and actionable as they were received. Neither is worked out again
 * from the cards, so the tiles and the verdict agree only as far as the answer does.
 */
type HealthReport = {
  allClear: boolean;
  actionable: number;
  /** Some of it could not be read. */
  incomplete: boolean;
  updatedAt: string;
  cards: Counter[];
  /**
   * Shown for information only: it has no part in the verdict, and null is written as "n/d".
   */
  unavailableItems: number | null;
};

/**
 * The check reaches down to the samples of each card, because Report reads samples.length on every
 * one and would throw if a list were missing.
 */
const parts = object({ cards: list(object({ samples: rows })) });

/** What in the day's work waits for somebody to step in. */
export function HealthAdmin(props: ReportProps) {
  const reading = useReport<HealthReport>(props, { action: 'health' }, parts, 60_000);
  const { value: report, loading, read } = reading;
  return (
    <>
      <SectionHead busy={loading && 'Controllo in corso…'} onRead={read} title="Salute operativa" />
      <ReportState message={message} reading={reading} />
      {report ? <Report report={report} /> : null}
    </>
  );
}

const message = reportMessage(
  'Controllo non ancora disponibile.',
  'Controllo non disponibile. Controlla la connessione e riprova.',
);

/**
 * Draws the verdict first, then the tiles, then the samples. The note on unreadable sources needs
 * actionable above zero, because otherwise verdict already says that the check was incomplete and
 * the card would say it twice. A tile gets its gold border only for a count above zero; an unknown
 * one has a gold figure but no such border.
 */
function Report({ report }: { report: HealthReport }) {
  const { t } = useAppPreferences();
  const { allClear, actionable, incomplete, updatedAt, cards, unavailableItems } = report;
  return (
    <>
      <Card>
        <Written
          accessibilityRole="header"
          style={[styles.verdict, { color: allClear ? colours.good : colours.gold }]}
        >
          {verdict(t, report)}
        </Written>
        {incomplete && actionable > 0 ? (
          <Text
            message="Alcune fonti non sono leggibili: il conteggio può essere parziale."
            style={smallPrint}
          />
        ) : null}
        <Text message="Aggiornato alle {time}" style={smallPrint} values={{ time: consoleTime(updatedAt) }} />
      </Card>
      <View style={styles.counters}>
        {cards.map(({ key, label, count, detail }) => (
          <View accessible key={key} style={[styles.counter, (count ?? 0) > 0 && styles.waiting]}>
            <Text message={label} style={styles.label} />
            <Text message={count === null ? 'n/d' : String(count)} style={[styles.count, toneOf(count)]} />
            <Text message={detail} style={smallPrint} />
          </View>
        ))}
      </View>
      {cards
        .filter(({ samples }) => samples.length > 0)
        .map((counter) => (
          <Samples counter={counter} key={counter.key} />
        ))}
      <Card title="Informazioni, non allarmi">
        <View style={styles.row}>
          <Text message="Prodotti disattivati" style={styles.label} />
          <Text message={String(unavailableItems ?? 'n/d')} style={styles.label} />
        </View>
        <Text
          message="Una disponibilità disattivata può essere una scelta commerciale e non è trattata come criticità."
          style={smallPrint}
        />
      </Card>
    </>
  );
}

/**
 * The order decides: allClear wins over the rest, then a number of matters to attend to, and what
 * remains is a check that could not be completed. So allClear false with actionable 3 tells of
 * three situations, while allClear false with actionable 0 tells of unreadable sources.
 */
function verdict(t: Translate, { allClear, actionable }: HealthReport): string {
  if (allClear) return t('Nessun intervento operativo urgente.');
  return actionable > 0
    ? counted(t, '{count} situazioni richiedono attenzione reale.', actionable)
    : t('Controllo incompleto: alcune fonti non sono leggibili.');
}

/**
 * Null has to be tested first, or an unknown count would end up in the muted colour of a zero.
 */
function toneOf(count: number | null) {
  if (count === null) return styles.unknown;
  return count > 0 ? styles.some : styles.none;
}

/**
 * Lists the samples of one counter under its label and closes with the number of those not listed.
 */
function Samples({ counter: { label, count, samples } }: { counter: Counter }) {
  // With a count of 12 and 5 samples, 7 others are announced. A null count is taken as 0, which
  // gives a negative number here, and the line is then left out.
  const others = (count ?? 0) - samples.length;
  return (
    <Card title={label}>
      {samples.map(({ id, title, detail }) => (
        <View key={id}>
          <Text message={title} style={styles.label} />
          {detail ? <Text message={detail} style={smallPrint} /> : null}
        </View>
      ))}
      {others > 0 ? <Text message="e altri {count}" style={prose} values={{ count: others }} /> : null}
    </Card>
  );
}

/**
 * A tile has a border even when nothing waits, in the colour of the card itself, so that waiting
 * only changes a colour and moves nothing. With a basis of 46% at most two tiles fit in a row, and
 * flexGrow lets a last odd one fill the width.
 */
const styles = StyleSheet.create({
  verdict: { fontSize: font.strong, fontWeight: '800' },
  counters: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  counter: {
    backgroundColor: colours.card,
    borderColor: colours.card,
    borderRadius: radius.medium,
    borderWidth: 1,
    flexBasis: '46%',
    flexGrow: 1,
    gap: 2,
    padding: space.m,
  },
  waiting: { borderColor: colours.gold },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  count: { fontSize: font.hero, fontWeight: '800' },
  some: { color: colours.text },
  none: { color: colours.muted },
  unknown: { color: colours.gold },
  row: { flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
});
