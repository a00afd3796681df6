import { useEffect, useState } from 'react';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Failure, Notice } from '#/ui/Notice';
import { PointsNotice } from '#/ui/PointsNotice';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { HistoryFilters } from './history/HistoryFilters';
import { HistoryStatistics } from './history/HistoryStatistics';
import { HistoryTools } from './history/HistoryTools';
import { MovementDetail } from './history/MovementDetail';
import { MovementRow } from './history/MovementRow';
import { type History, type HistorySubject, useHistory } from './history/useHistory';

type Props = HistorySubject & {
  onClearOrder?(): void;
  /** A few rows only, with the way to all of them. */
  compact?: boolean;
  onAll?(): void;
  /** Told when a movement is open, some are looked for, or older ones were read; and when that is over. */
  onUse?(isInUse: boolean): void;
};

/** The movements of the member's wallet: found, summed up, opened and taken along. */
export function WalletTransactionsPanel(props: Props) {
  const { compact = false, onClearOrder, onAll, onUse, ...subject } = props;
  const history = useHistory(subject);
  const [statisticsOpen, setStatisticsOpen] = useState(false);
  const [filtersOpen, setFiltersOpen] = useState(false);
  const { origin, getToken, orderId } = subject;
  const { page, movements, shown, loading, error, filter, openId, isInUse } = history;

  useEffect(() => {
    onUse?.(isInUse);
    return () => onUse?.(false);
  }, [onUse, isInUse]);

  return (
    <View style={styles.panel}>
      {compact ? null : (
        <HistoryTools
          filtersOpen={filtersOpen}
          history={history}
          onFilters={() => setFiltersOpen(!filtersOpen)}
          onStatistics={() => setStatisticsOpen(!statisticsOpen)}
          statisticsOpen={statisticsOpen}
        />
      )}
      {statisticsOpen && page ? <HistoryStatistics movements={shown} /> : null}
      {orderId ? <OrderLink onClear={onClearOrder} orderId={orderId} /> : null}
      {error ? (
        <Failure message={error} onRetry={history.readAnew} />
      ) : (
        <>
          {compact ? null : <PointsNotice />}
          {filtersOpen ? (
            <HistoryFilters filter={filter} movements={movements} onChoose={history.choose} />
          ) : null}
          {loading && !page ? <Spinner accessibilityMessage="Caricamento transazioni" /> : null}
          <Nothing history={history} ofOrder={orderId !== undefined} />
          <LongList items={compact ? shown.slice(0, 3) : shown} rowHeight={80}>
            {(movement) => <MovementRow key={movement.id} movement={movement} onOpen={history.open} />}
          </LongList>
          <Notice message={history.moreError} />
          {page?.nextCursor && !compact ? (
            <Button busy={loading} kind="quiet" message="Altri movimenti" onPress={history.readMore} />
          ) : null}
          {compact && onAll ? (
            <Button
              accessibilityMessage="Apri lo storico completo"
              icon="ChevronRight"
              kind="quiet"
              message="Storico completo"
              onPress={onAll}
            />
          ) : null}
        </>
      )}
      {openId ? (
        <MovementDetail getToken={getToken} id={openId} onClose={history.close} origin={origin} />
      ) : null}
    </View>
  );
}

function OrderLink({ orderId, onClear }: { orderId: string; onClear?(): void }) {
  return (
    <Card>
      <Text message="Movimenti di questo ordine" style={styles.strong} />
      <Text selectable style={smallPrint}>
        {orderId}
      </Text>
      {onClear ? <TextLink message="Mostra tutti i movimenti" onPress={onClear} /> : null}
    </Card>
  );
}

/** Why there are no movements to see, if there are none. */
function Nothing({ history, ofOrder }: { history: History; ofOrder: boolean }) {
  const { page, shown, loading, filter, choose } = history;
  if (page?.state === 'not_provisioned') return <Text message="Wallet non ancora attivo." style={prose} />;
  if (!page || loading || shown.length > 0) return null;
  let title = 'Nessuna transazione';
  if (filter.query) title = 'Nessun risultato';
  else if (ofOrder) title = 'Nessun movimento NB registrato per questo ordine.';
  return (
    <View style={styles.nothing}>
      <ShellIcon color={colours.muted} name="Coins" size={32} />
      <Text message={title} style={styles.strong} />
      {filter.query ? (
        <View>
          <TextLink message="Azzera ricerca" onPress={() => choose({ query: '' })} />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  strong: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  nothing: { alignItems: 'center', gap: space.s, paddingVertical: 40 },
});
