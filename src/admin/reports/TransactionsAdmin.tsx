/*
 * Shows recent movements of points, headed by totals, a chart by day and the number of movements
 * of each type. The view is read through useReport every minute, and parts checks the lists before
 * they are drawn. Overview and Week draw the summary, which may be absent, and Row draws each
 * movement. Totals and anomalies are taken as received; the only thing worked out here is how high
 * the bars of the chart are.
 */
import { list, object, optional, text } from '#/core/checks/check';
import { Card, Heading } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ReadingView } from '#/ui/ReadingView';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { coinDate, coinPoints } from '../consoleFormats';
import { rows } from '../withParts';
import { type ReportProps, reportMessage, useReport } from './useReport';

/**
 * One line of the list. Whether it is an anomaly was decided before it arrived, and here it only
 * adds a mark.
 */
type Movement = {
  id: string;
  label: string;
  /** Far above the usual. */
  anomaly: boolean;
  /**
   * Only "credit" is recognised; any other value is drawn as a debit.
   */
  direction: string;
  /**
   * Number or string, so it goes through String before coinPoints formats it, as do volume and
   * average in the summary.
   */
  points: number | string;
  account: string;
  createdAt: string;
};
/**
 * The figures above the list. The volume in series is a plain number, unlike the total, because
 * Week calculates with it.
 */
type Summary = {
  volume: number | string;
  count: number;
  average: number | string;
  anomalies: number;
  /** Day by day, "YYYY-MM-DD". */
  series: { date: string; volume: number }[];
  /**
   * The kind is the key of its row, so it must not occur twice.
   */
  types: { kind: string; label: string; count: number }[];
};
/**
 * Without a summary the recent movements are still shown, just with nothing above them.
 */
type TransactionsView = { summary?: Summary; items: Movement[] };

/**
 * The summary may be left out, but if it is there, its series and types are checked as well. Each
 * date must be text because Week cuts it into pieces.
 */
const parts = object({
  summary: optional(object({ series: list(object({ date: text() })), types: rows })),
  items: rows,
});

/** What points have been moved lately, kept up to date. */
export function TransactionsAdmin(props: ReportProps) {
  // The interval is in milliseconds and has to agree with the 60 seconds promised in the text
  // below the heading.
  const reading = useReport<TransactionsView>(props, { action: 'transactions' }, parts, 60_000);
  return (
    <>
      <Heading message="Monitor transazioni" />
      <Text message="Aggiornamento automatico ogni 60 secondi" style={smallPrint} />
      <ReadingView message={message} reading={reading}>
        {({ summary, items }) => (
          <>
            {summary ? <Overview summary={summary} /> : null}
            <Card title="Transazioni recenti">
              {items.length === 0 ? <Text message="Nessuna transazione registrata." style={prose} /> : null}
              {items.map((movement) => (
                <Row key={movement.id} movement={movement} />
              ))}
            </Card>
          </>
        )}
      </ReadingView>
    </>
  );
}

const message = reportMessage(
  'Transazioni non ancora disponibili.',
  'Transazioni non disponibili. Controlla la connessione e riprova.',
);

/**
 * Draws four tiles, the chart and the types. An empty list of types gets a sentence of its own, so
 * that the card is not blank.
 */
function Overview({ summary }: { summary: Summary }) {
  const { volume, count, average, anomalies, series, types } = summary;
  // The notes are fixed words. Nothing here ties "Ultime 200" or ">3x media" to the numbers
  // received, so they must be changed by hand if what they describe changes.
  const tiles = [
    { caption: 'Volume totale', value: coinPoints(String(volume)), note: 'NB scambiati' },
    { caption: 'Transazioni', value: String(count), note: 'Ultime 200' },
    { caption: 'Media', value: coinPoints(String(average)), note: 'NB per transazione' },
    { caption: 'Anomalie', value: String(anomalies), note: '>3x media' },
  ];
  return (
    <>
      <Figures figures={tiles} />
      <Card title="Volume ultimi 7 giorni">
        <Week series={series} />
      </Card>
      <Card title="Distribuzione per tipo">
        {types.length === 0 ? <Text message="Nessuna transazione." style={prose} /> : null}
        {types.map(({ kind, label, count }) => (
          <View key={kind} style={styles.line}>
            <Text message={label} style={styles.label} />
            <Text style={styles.label}>{String(count)}</Text>
          </View>
        ))}
      </Card>
    </>
  );
}

/**
 * Draws a bar for each day, scaled to the busiest one. Each day is a single accessible element
 * whose label gives the date and volume, since the height of a bar says nothing to a screen
 * reader.
 */
function Week({ series }: Pick<Summary, 'series'>) {
  // The 1 keeps the divisor above zero when no points were moved, and gives Math.max something to
  // return for an empty series. Volumes of 0, 50 and 200 make this 200 and the bars 2, 23 and 90
  // high: the smallest is raised to 2 so that a day without volume still shows.
  const most = Math.max(1, ...series.map(({ volume }) => volume));
  return (
    <View style={styles.chart}>
      {series.map(({ date, volume }) => {
        // Cut from the text without making a Date, so no time zone can shift the day. Of
        // "YYYY-MM-DD", the characters from 8 give the day and those from 5 the month, joined as
        // DD/MM.
        const day = `${date.slice(8, 10)}/${date.slice(5, 7)}`;
        return (
          <View
            accessibilityLabel={`${day}: ${coinPoints(String(volume))} NB`}
            accessible
            key={date}
            style={styles.day}
          >
            <View style={[styles.bar, { height: Math.max(2, Math.round((volume / most) * 90)) }]} />
            <Written style={styles.date}>{day}</Written>
          </View>
        );
      })}
    </View>
  );
}

/**
 * Draws one movement with its amount, and below it the account and the time.
 */
function Row({ movement }: { movement: Movement }) {
  const { label, anomaly, direction, points, account, createdAt } = movement;
  const isCredit = direction === 'credit';
  // The sign comes from the direction and not from points, which are expected without one. Inside
  // Row this name hides the text style called amount further down.
  const amount = `${isCredit ? '+' : '-'}${coinPoints(String(points))} NB`;
  const origin = `${account} · ${coinDate(createdAt)}`;
  return (
    <View>
      <View style={styles.line}>
        <View style={styles.kind}>
          <Text message={label} style={styles.label} />
          {anomaly ? <Text message=" · Anomalia" style={styles.anomaly} /> : null}
        </View>
        <Written style={isCredit ? styles.credit : styles.debit}>{amount}</Written>
      </View>
      <Written style={smallPrint}>{origin}</Written>
    </View>
  );
}

/**
 * Shared by credit and debit, which differ only in colour. It stands before styles because it is
 * spread there while the module loads, and "as const" keeps the weight a literal that the style
 * types accept.
 */
const amount = { fontSize: font.body, fontWeight: '700' } as const;

/**
 * The bars stand on a common line at the bottom because of flex-end. The height of 120 leaves room
 * for the tallest bar, 90, with its date beneath.
 */
const styles = StyleSheet.create({
  chart: { alignItems: 'flex-end', flexDirection: 'row', gap: space.s, height: 120 },
  day: { alignItems: 'center', flex: 1, gap: space.xs },
  bar: { alignSelf: 'stretch', backgroundColor: colours.accent, borderRadius: 4 },
  date: { color: colours.muted, fontSize: font.tiny },
  line: { flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  kind: { flexDirection: 'row', flexShrink: 1, flexWrap: 'wrap' },
  label: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  anomaly: { color: colours.gold, fontSize: font.body, fontWeight: '700' },
  credit: { ...amount, color: colours.good },
  debit: { ...amount, color: colours.accentText },
});
