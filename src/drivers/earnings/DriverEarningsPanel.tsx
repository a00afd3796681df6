import { useState } from 'react';
import { cashRequestMessage } from '#/core/requests/commands';
import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { StyleSheet, View } from '#/ui/kit';
import { LongList, PageScroll } from '#/ui/LongList';
import { Text } from '#/ui/maps/FixedText';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, space } from '#/ui/theme';
import type { DriverEarnings, EarningsPeriod, EarningsScope } from './driverEarnings';
import { EarningsChart } from './EarningsChart';
import { EarningsRunCard } from './EarningsRunCard';
import { EarningsTotals } from './EarningsTotals';
import { useDriverEarnings } from './useDriverEarnings';

type Props = EarningsScope & { onClose(): void };

/** What a driver earned at a store, or what all its drivers did, run by run. */
export function DriverEarningsPanel(props: Props) {
  const { origin, actorId, merchantId, driverUserId = '' } = props;
  return <Earnings key={[origin, actorId, merchantId, driverUserId].join(' ')} {...props} />;
}

function Earnings({ onClose, ...scope }: Props) {
  const { earnings, failure, loading, period, choose, more, restart } = useDriverEarnings(scope);
  const [openRun, setOpenRun] = useState<string>();
  const [isChartOpen, setChartOpen] = useState(false);
  useNativeBack(true, back, backLevel.page);

  function back() {
    if (openRun) setOpenRun(undefined);
    else if (isChartOpen) setChartOpen(false);
    else onClose();
  }

  function pick(other: EarningsPeriod) {
    if (other === period) return;
    setOpenRun(undefined);
    choose(other);
  }

  function refresh() {
    setOpenRun(undefined);
    restart();
  }

  return (
    <PageScroll contentContainerStyle={styles.page}>
      <SectionHead busy={loading} onBack={onClose} onRead={refresh} title="Storico & Guadagni" />
      {loading && !earnings ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? (
        <View style={styles.failure}>
          <Notice message={cashRequestMessage(failure)} />
          <Button disabled={loading} kind="quiet" message="Riprova" onPress={() => void more()} />
        </View>
      ) : null}
      {earnings ? (
        <>
          <EarningsTotals earnings={earnings} />
          <EarningsChart
            isOpen={isChartOpen}
            onPress={() => setChartOpen(!isChartOpen)}
            series={earnings.series}
          />
          <View style={styles.periods}>
            {periods.map(({ is, message }) => (
              <Chip
                disabled={loading}
                key={is}
                message={message}
                onPress={() => pick(is)}
                selected={is === period}
              />
            ))}
          </View>
          <Runs
            earnings={earnings}
            onPress={(id) => setOpenRun(id === openRun ? undefined : id)}
            openRun={openRun}
          />
          {earnings.hasMore ? (
            <Button disabled={loading} message="Carica altre consegne" onPress={() => void more()} />
          ) : null}
        </>
      ) : null}
    </PageScroll>
  );
}

const periods = [
  { is: 'week', message: 'Questa settimana' },
  { is: 'all', message: 'Tutto lo storico' },
] as const;

type RunsProps = { earnings: DriverEarnings; openRun?: string; onPress(id: string): void };

function Runs({ earnings, openRun, onPress }: RunsProps) {
  const { period, history, hasMore, canManage } = earnings;
  return (
    <>
      <Text
        accessibilityRole="header"
        message={period === 'week' ? 'Corse della settimana ({count})' : 'Tutte le corse ({count})'}
        style={styles.heading}
        values={{ count: `${history.length}${hasMore ? '+' : ''}` }}
      />
      {history.length === 0 ? <Text message="Nessuna consegna completata" style={prose} /> : null}
      <LongList items={history} rowHeight={82}>
        {(run) => (
          <EarningsRunCard
            isOpen={run.id === openRun}
            key={run.id}
            onPress={() => onPress(run.id)}
            run={run}
            showsDriver={canManage}
          />
        )}
      </LongList>
    </>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.m, padding: space.l },
  failure: { gap: space.s },
  periods: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  heading: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
});
