import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Figures } from '#/ui/Figures';
import { StyleSheet, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Text } from '#/ui/maps/FixedText';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { DriverConsoleScope } from '../../storeDrivers';
import { DeliveryTrend } from './DeliveryTrend';
import {
  type DriverReport,
  driverReportKm,
  driverReportMessage,
  type ReportChoice,
  type ReportRow,
} from './driverReport';
import { useDriverReport } from './useDriverReport';

type Props = {
  scope: DriverConsoleScope;
  choice: ReportChoice;
  onGranularity(granularity: ReportChoice['granularity']): void;
};

/** The report for one choice of source, period and granularity. */
export function ReportData({ scope, choice, onGranularity }: Props) {
  const { report, failure, loading, isOvertaken, more } = useDriverReport(scope, choice);
  const retry = isOvertaken ? 'Ricarica report' : report ? 'Riprova pagina' : 'Riprova';
  return (
    <>
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? (
        <>
          <Notice message={driverReportMessage(failure)} />
          <Button disabled={loading} kind="quiet" message={retry} onPress={more} />
        </>
      ) : null}
      {report ? <Totals report={report} /> : null}
      <DeliveryTrend
        granularity={choice.granularity}
        onGranularity={onGranularity}
        trend={report?.trend ?? []}
      />
      {report ? <Drivers report={report} /> : null}
      {report?.hasMore ? (
        <Button disabled={loading} kind="quiet" message="Carica altri driver" onPress={more} />
      ) : null}
    </>
  );
}

function Totals({ report: { totals, exclusions } }: { report: DriverReport }) {
  const { t } = useAppPreferences();
  const { deliveries, roundTripMeters, unknownDistanceCount, fallbackDateCount } = totals;
  const { invalidDateCount, futureDateCount } = exclusions;
  const notes = [
    {
      count: unknownDistanceCount,
      text: '{count} consegne senza distanza: escluse dai km, incluse nel conteggio.',
    },
    {
      count: fallbackDateCount,
      text: '{count} consegne datate usando la creazione perché manca la data di consegna.',
    },
  ];
  return (
    <>
      <Figures
        figures={[
          { caption: 'Consegne', value: deliveries },
          { caption: 'Km totali', value: driverReportKm(roundTripMeters) },
        ]}
        isCentred
        isFixed
        size="hero"
      />
      {notes.map(({ count, text }) =>
        count === '0' ? null : (
          <Written key={text} maxFontSizeMultiplier={1} style={smallPrint}>
            {counted(t, text, Number(count))}
          </Written>
        ),
      )}
      {invalidDateCount === '0' && futureDateCount === '0' ? null : (
        <Text
          message="Escluse dal report: {invalid} date non valide · {future} date future."
          style={smallPrint}
          values={{ invalid: invalidDateCount, future: futureDateCount }}
        />
      )}
    </>
  );
}

function Drivers({ report: { rows, totals } }: { report: DriverReport }) {
  const active = rows.filter(({ deliveries }) => deliveries !== '0').map((row) => ({ ...row, id: row.key }));
  return (
    <>
      <LongList items={active} rowHeight={72}>
        {(row) => <DriverLine key={row.key} row={row} />}
      </LongList>
      {totals.deliveries === '0' ? <Text message="Nessuna consegna in questo periodo" style={prose} /> : null}
    </>
  );
}

function DriverLine({ row }: { row: ReportRow }) {
  const { t } = useAppPreferences();
  const { identity, displayName, deliveries, roundTripMeters } = row;
  const name = displayName ?? t(identity.id ? 'Identità storica' : 'Non assegnato');
  return (
    <View style={styles.room}>
      <View accessible style={styles.driver}>
        <Text style={styles.sign}>{identity.id ? '🛵' : '📦'}</Text>
        <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.name}>
          {name}
        </Written>
        <View style={styles.sums}>
          <Written maxFontSizeMultiplier={1} style={styles.deliveries}>
            {counted(t, '{count} consegne', Number(deliveries))}
          </Written>
          <Written maxFontSizeMultiplier={1} style={smallPrint}>
            {[driverReportKm(roundTripMeters), 'km'].join(' ')}
          </Written>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  /** A long list measures its entries with the room between them. */
  room: { paddingBottom: space.s },
  driver: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 64,
    padding: space.m,
  },
  sign: { fontSize: 22 },
  name: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '700' },
  sums: { alignItems: 'flex-end', gap: 2 },
  deliveries: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
