import { storeMoment } from '#/core/formats/storeTime';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, prose, smallPrint, space } from '#/ui/theme';
import type { AnalyticsKpis, PVAnalytics } from './analytics';
import { axisLabel, conversion, euro, pct, pts } from './analyticsFormat';
import { BarChart } from './BarChart';
import { Kpi } from './Kpi';
import { Rank, Split } from './Splits';

/** What a store sold in a period, from the takings to the best customers. */
export function SalesReport({ report }: { report: PVAnalytics }) {
  const { t } = useAppPreferences();
  const { timeSeries, byWeekday, topProducts, topCustomers } = report;
  const axis = timeSeries.map(({ bucket }) => axisLabel(bucket, report.bucketUnit));
  return (
    <>
      <KeyFigures report={report} />
      <Service report={report} />
      <Card title="Incasso nel tempo">
        {timeSeries.length === 0 ? (
          <Text message="Nessun ordine consegnato in questo periodo." style={prose} />
        ) : (
          <BarChart
            colour={colours.accent}
            format={euro}
            labels={axis}
            values={timeSeries.map(({ revenueMinor }) => revenueMinor)}
          />
        )}
      </Card>
      <Card title="Ordini per giorno della settimana">
        <BarChart
          colour={colours.info}
          format={(orders) => counted(t, '{count} ordini', orders)}
          labels={byWeekday.map(({ label }) => t(label))}
          values={byWeekday.map(({ orders }) => orders)}
        />
      </Card>
      <Split rows={report.bySlot} title="Fasce orarie" />
      <Split rows={report.byChannel} title="Canale" />
      <Rank
        empty="Nessun prodotto venduto in questo periodo."
        rows={topProducts.map(({ name, quantity, revenueMinor }) => ({
          name,
          detail: counted(t, '{count} venduti', quantity),
          value: euro(revenueMinor),
        }))}
        title="Prodotti più venduti"
      />
      <Rank
        empty="Nessun cliente in questo periodo."
        rows={topCustomers.map(({ name, orders, spentMinor }) => ({
          name,
          detail: counted(t, '{count} ordini', orders),
          value: euro(spentMinor),
        }))}
        title="Migliori clienti"
      />
      <Points axis={axis} report={report} />
    </>
  );
}

type KeyFigure = [label: string, field: keyof AnalyticsKpis, format: (value: number) => string];

const keyFigures: KeyFigure[] = [
  ['Incasso', 'revenueMinor', euro],
  ['Ordini', 'totalOrders', String],
  ['Scontrino medio', 'averageOrderMinor', euro],
  ['Nuovi clienti', 'newCustomers', String],
  ['Clienti', 'totalCustomers', String],
  ['Consegne', 'completedDeliveries', String],
];

const pointFigures: KeyFigure[] = [
  ['Punti erogati', 'nbDistributed', pts],
  ['Punti recuperati', 'nbRecovered', pts],
  ['Costo netto', 'nbNetCost', pts],
  ['Commissioni', 'nbCommissions', pts],
  ['Punti acquistati', 'nbPurchased', pts],
];

function KeyFigures({ report: { kpis, previous }, figures = keyFigures }: FiguresProps) {
  return (
    <View style={styles.figures}>
      {figures.map(([label, field, format]) => {
        const current = kpis[field];
        return (
          <Kpi
            current={current}
            inverted={field === 'nbNetCost'}
            key={field}
            label={label}
            previous={previous?.[field]}
            value={typeof current === 'number' ? format(current) : '—'}
          />
        );
      })}
    </View>
  );
}

type FiguresProps = { report: PVAnalytics; figures?: KeyFigure[] };

function Service({ report: { kpis, cancellationRate } }: { report: PVAnalytics }) {
  return (
    <Card title="Qualità del servizio">
      <Figures
        figures={[
          { caption: 'Consegnati', value: pct(conversion(kpis)) },
          {
            caption: 'Annullati',
            value: pct(cancellationRate),
            colour: cancellationRate > 10 ? colours.accentText : undefined,
          },
          { caption: 'Ordini chiusi', value: `${kpis.completedOrders}/${kpis.totalOrders}` },
        ]}
        ground="none"
        inRow={3}
        isCentred
        size="strong"
      />
    </Card>
  );
}

function Points({ report, axis }: { report: PVAnalytics; axis: string[] }) {
  const { timeSeries } = report;
  return (
    <Card title="Nubix">
      <KeyFigures figures={pointFigures} report={report} />
      {timeSeries.length > 0 ? (
        <BarChart
          colour={colours.gold}
          format={(points) => `${pts(points)} pt`}
          labels={axis}
          values={timeSeries.map(({ nbDistributed }) => nbDistributed)}
        />
      ) : null}
    </Card>
  );
}

/** When the figures were taken, by the stores' clock. */
export function UpdatedAt({ asOf }: { asOf: string }) {
  return (
    <Text
      message="Aggiornato {moment} · fuso Bruxelles"
      style={smallPrint}
      values={{ moment: storeMoment(asOf) }}
    />
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
