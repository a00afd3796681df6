import { useContext, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { Card } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { PlaceName } from '#/ui/PlaceName';
import { SideRow } from '#/ui/SideRow';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { toolPage } from '../../toolPage';
import { Exports } from '../Exports';
import { type PVAnalytics, readAnalytics } from './analytics';
import { analyticsCsv, analyticsHtml } from './analyticsExport';
import { type AnalyticsPeriod, PERIODS, periodTitle } from './analyticsFormat';
import { SalesReport, UpdatedAt } from './SalesReport';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  storeId: string;
  storeName: string;
  onClose(): void;
};

/** What the store sells, when and to whom. */
export function PVAnalyticsPanel(props: Props) {
  const { origin, actorId, storeId } = props;
  return <StoreAnalytics key={`${origin} ${actorId} ${storeId}`} {...props} />;
}

function StoreAnalytics({ storeName, onClose, ...store }: Props) {
  const isNamed = useContext(PlaceName) !== undefined;
  const [period, setPeriod] = useState<AnalyticsPeriod>('month');
  const { value, failure, read } = useReading({
    about: [period],
    read: (signal) => readAnalytics(store, period, signal),
    onReturn: 60_000,
  });
  return (
    <ScrollView contentContainerStyle={toolPage}>
      <TextLink accessibilityMessage="Indietro" message="← Indietro" onPress={onClose} />
      {isNamed ? null : (
        <View>
          <Text accessibilityRole="header" message="Analytics" style={styles.title} />
          <Written style={prose}>{storeName}</Written>
        </View>
      )}
      <SideRow>
        {PERIODS.map(({ key, label }) => (
          <Chip key={key} message={label} onPress={() => setPeriod(key)} selected={key === period} />
        ))}
      </SideRow>
      {failure ? (
        <Failure message="Analytics non disponibili. Controlla la connessione e riprova." onRetry={read} />
      ) : value === undefined ? (
        <Card>
          <Spinner accessibilityMessage="Caricamento" />
        </Card>
      ) : value.kpis ? (
        <>
          <SalesReport report={value} />
          <ReportExports key={period} report={value} />
          <UpdatedAt asOf={value.asOf} />
        </>
      ) : value.state === 'unavailable' ? (
        <Card>
          <Text
            message="Analytics non ancora disponibili per questo punto vendita: i permessi di lettura del server non sono attivi."
            style={prose}
          />
        </Card>
      ) : null}
    </ScrollView>
  );
}

function ReportExports({ report }: { report: PVAnalytics }) {
  const [note, setNote] = useState('');
  return (
    <Exports
      csv={() => analyticsCsv(report)}
      html={() => analyticsHtml(report)}
      note={note}
      onNote={setNote}
      shared="📊 CSV pronto."
      title={`Analytics ${periodTitle(report.period)}`}
    />
  );
}

const styles = StyleSheet.create({
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
});
