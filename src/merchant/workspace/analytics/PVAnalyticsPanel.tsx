import { useContext, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { printHtml } from '#/platform/printing';
import { Share } from '#/platform/share';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { PlaceName } from '#/ui/PlaceName';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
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
  });
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <TextLink accessibilityMessage="Indietro" message="← Indietro" onPress={onClose} />
      {isNamed ? null : (
        <View>
          <Text accessibilityRole="header" message="Analytics" style={styles.title} />
          <Written style={prose}>{storeName}</Written>
        </View>
      )}
      <ScrollView contentContainerStyle={styles.periods} horizontal showsHorizontalScrollIndicator={false}>
        {PERIODS.map(({ key, label }) => (
          <Chip key={key} message={label} onPress={() => setPeriod(key)} selected={key === period} />
        ))}
      </ScrollView>
      {failure ? (
        <Failure message="Analytics non disponibili. Controlla la connessione e riprova." onRetry={read} />
      ) : value === undefined ? (
        <Card>
          <Spinner accessibilityMessage="Caricamento" />
        </Card>
      ) : value.kpis ? (
        <>
          <SalesReport report={value} />
          <Exports key={period} report={value} />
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

function Exports({ report }: { report: PVAnalytics }) {
  const [note, setNote] = useState('');

  async function shareCsv() {
    try {
      const title = `Analytics ${periodTitle(report.period)}`;
      await Share.share({ title, message: analyticsCsv(report) });
      setNote('📊 CSV pronto.');
    } catch {
      setNote('Esportazione non completata.');
    }
  }

  async function print() {
    try {
      await printHtml(analyticsHtml(report));
      setNote('📄 Scegli «Salva come PDF» nella finestra di stampa.');
    } catch {
      setNote('Il PDF non è stato creato. Riprova.');
    }
  }

  return (
    <>
      <View style={styles.exports}>
        <View style={styles.export}>
          <Button kind="quiet" message="Esporta CSV" onPress={shareCsv} />
        </View>
        <View style={styles.export}>
          <Button kind="quiet" message="Esporta PDF" onPress={print} />
        </View>
      </View>
      {note ? <Text accessibilityLiveRegion="polite" message={note} style={smallPrint} /> : null}
    </>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.m, padding: space.l, paddingTop: 0 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  periods: { gap: space.s },
  exports: { flexDirection: 'row', gap: space.s },
  export: { flex: 1 },
});
