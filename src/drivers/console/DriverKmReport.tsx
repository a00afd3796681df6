/*
 * Reads a store's closed deliveries for a chosen period and shows them as four overall figures,
 * one card per driver and one line per delivery. DriverKmReport holds the period and does the
 * reading, and ReportBody is drawn only when there are rows. The overall figures are added up here
 * from the drivers' totals, while the single deliveries serve for the list and for counting those
 * without a price. Amounts stay in minor units until driverEuro writes them out.
 */
import { useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import { counted, filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { IconHeading } from '#/ui/IconHeading';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { driverEuro } from '../driverEuro';
import {
  type DriverKmReportData,
  type DriverLocationScope,
  driverKmReport,
  locationError,
} from '../driverPositions';
import { kilometres } from '../earnings/driverEarnings';
import { num } from '../runs/deliveries';
import { PeriodChips } from './PeriodChips';
import { RetryBox } from './RetryBox';

type Props = { scope: DriverLocationScope; merchantId: string };

/** The kilometres and the pay of a store's closed deliveries. */
export function DriverKmReport({ scope, merchantId }: Props) {
  const [period, setPeriod] = useState<'today' | '7d' | '30d'>('today');
  // The period stands apart from what the reading is about: store and person say whose report it
  // is, and the period only which stretch of it.
  const {
    value: report,
    failure,
    loading,
    read,
  } = useReading({
    about: [scope.origin, scope.actorId, merchantId],
    again: [period],
    onReturn: 60_000,
    // Takes the period of the current render, so a press on another chip asks the service for that
    // stretch rather than filtering what is already there.
    read: () => driverKmReport(scope, merchantId, period),
  });
  // The order of the cases matters. A failure is tested before the rows, because a report that
  // could not be read has no rows either and would otherwise be shown as a period without
  // deliveries.
  return (
    <View style={styles.report}>
      <IconHeading icon="Bike" message="Km e tempi consegne" />
      <PeriodChips chosen={period} onChoose={setPeriod} periods={['today', '7d', '30d']} />
      {loading ? (
        <Spinner accessibilityMessage="Caricamento" />
      ) : failure ? (
        <RetryBox message={locationError(failure)} onRetry={read} />
      ) : report?.rows.length ? (
        <ReportBody report={report} />
      ) : (
        <Text message="Nessuna consegna chiusa nel periodo." style={prose} />
      )}
    </View>
  );
}

/**
 * Reached only with at least one row.
 */
function ReportBody({ report: { partial, totals, rows } }: { report: DriverKmReportData }) {
  const { t } = useAppPreferences();
  // Adds one field over all drivers, and a value that is missing counts as 0. For payouts of 350,
  // nothing and 420 the sum is 770, which is formatted only afterwards. num comes before the
  // addition because + would string amounts together if they came as text. Metres are also added
  // first and turned into kilometres once, so that any rounding happens a single time.
  const sum = (field: 'deliveries' | 'meters' | 'payoutMinor' | 'outstandingMinor') =>
    totals.reduce((total, driver) => total + (num(driver[field]) ?? 0), 0);
  // Counts deliveries, not drivers. They stay in the list below although their pay is missing from
  // the total, and the warning says so.
  const unpriced = rows.filter((row) => row.unpriced).length;
  // The notice about a partial report stands above the figures because it applies to all of them.
  // In the delivery lines only missing minutes become a dash: the test is against null, so a run
  // of 0 minutes is written as 0′.
  return (
    <>
      {partial ? (
        <Text
          message="Report non verificato: raggiunto il limite di 500 consegne. I totali potrebbero non includere tutte le corse."
          style={styles.banner}
        />
      ) : null}
      <View style={styles.boxes}>
        <Box l="Consegne" v={String(sum('deliveries'))} />
        <Box l="Km A/R" v={kilometres(sum('meters'))} />
        <Box l="Maturato" v={driverEuro(sum('payoutMinor'))} />
        <Box amber l="Da pagare" v={driverEuro(sum('outstandingMinor'))} />
      </View>
      {unpriced > 0 ? (
        <Text
          message={counted(t, '⚠️ {count} corsa non inclusa nel totale: km da verificare', unpriced)}
          style={[styles.banner, styles.warning]}
        />
      ) : null}
      {totals.map((driver) => (
        <DriverTotal driver={driver} key={driver.driverId} />
      ))}
      {rows.map(({ id, address, meters, minutes, payoutMinor }) => (
        <View key={id} style={styles.run}>
          <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.address}>
            {address ?? ''}
          </Written>
          <Text style={smallPrint}>
            {`${kilometres(meters)} km  ·  ${minutes == null ? '—' : `${minutes}′`}  ·  ${driverEuro(payoutMinor)}`}
          </Text>
        </View>
      ))}
    </>
  );
}

function DriverTotal({ driver }: { driver: DriverKmReportData['totals'][number] }) {
  const { t } = useAppPreferences();
  const { name, deliveries, meters, payoutMinor, outstandingMinor, avgMinutes } = driver;
  // The average is the one fact that can be absent. Then the entry is false and is filtered out
  // before joining, so no separator is left dangling. An average of 0 is kept, since the filled
  // text is not empty.
  const facts = [
    counted(t, '{count} consegne', deliveries),
    filled(t('{km} km A/R'), { km: kilometres(meters) }),
    filled(t('{amount} maturati'), { amount: driverEuro(payoutMinor) }),
    avgMinutes != null && filled(t('{minutes} min in media'), { minutes: avgMinutes }),
  ];
  // The large amount is what is still owed. What the driver has earned in the period stands among
  // the facts below, and the two differ once something has been paid.
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.name}>
          {name ?? ''}
        </Written>
        <View style={styles.owed}>
          <Text style={styles.amount}>{driverEuro(outstandingMinor)}</Text>
          <Text message="da pagare" style={styles.label} />
        </View>
      </View>
      <Written maxFontSizeMultiplier={1} style={smallPrint}>
        {facts.filter(Boolean).join(' · ')}
      </Written>
    </View>
  );
}

/** One figure of the whole report. */
function Box({ l, v, amber = false }: { l: string; v: string; amber?: boolean }) {
  // Being accessible as a whole, the box is read out as one element, label and value together. A
  // long value shrinks to fit its single line instead of being cut off. Here amber is the flag
  // from the props and hides the colour of the same name.
  return (
    <View accessible style={[styles.box, amber && styles.amberBox]}>
      <Text message={l} style={[styles.label, amber && styles.amber]} />
      <Text adjustsFontSizeToFit numberOfLines={1} style={[styles.value, amber && styles.amberValue]}>
        {v}
      </Text>
    </View>
  );
}

/**
 * Must stand above the styles, which read it as soon as the module loads. The components above may
 * use the styles all the same, since they run only later.
 */
const amber = '#f59e0b';

/**
 * The two banners share one look, and warning only swaps the ground colour, so it has to come
 * after banner in the style list.
 */
const styles = StyleSheet.create({
  report: { gap: space.m, marginTop: space.m },
  banner: {
    backgroundColor: '#3a2a10',
    borderRadius: radius.small,
    color: colours.text,
    fontSize: font.small,
    lineHeight: 19,
    overflow: 'hidden',
    padding: space.m,
  },
  warning: { backgroundColor: colours.accentGround },
  boxes: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  box: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    flexBasis: '45%',
    flexGrow: 1,
    gap: 2,
    padding: space.m,
  },
  amberBox: { backgroundColor: '#3a2a10', borderColor: amber },
  label: { color: colours.muted, fontSize: 10, fontWeight: '800', textTransform: 'uppercase' },
  amber: { color: amber },
  value: { color: colours.text, fontSize: font.title, fontWeight: '700' },
  amberValue: { color: amber, fontWeight: '900' },
  card: { backgroundColor: colours.card, borderRadius: radius.medium, gap: space.xs, padding: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  name: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '800' },
  owed: { alignItems: 'flex-end' },
  amount: { color: amber, fontSize: font.strong, fontWeight: '800' },
  run: { alignItems: 'center', flexDirection: 'row', gap: space.m, paddingVertical: space.xs },
  address: { color: colours.text, flex: 1, fontSize: font.small },
});
