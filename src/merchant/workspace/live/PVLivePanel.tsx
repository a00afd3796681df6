import { useState } from 'react';
import { useNow } from '#/core/screen/useNow';
import { useReading } from '#/core/screen/useReading';
import { PVOrderSummary } from '#/shop/desk/PVOrderSummary';
import { Card } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { ScrollView, StyleSheet, Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose } from '#/ui/theme';
import { ToolHead } from '../../ToolHead';
import { toolPage } from '../../toolPage';
import { type LiveSubject, liveCounts, readLiveStore } from './liveCounts';

type Props = LiveSubject & { onClose?(): void; onOpenOrders?(): void; onStock?(): void };

/** What goes on in a store right now. */
export function PVLivePanel({ onOpenOrders, onStock, ...subject }: Props) {
  const { origin, getToken, actorId, merchantId, storeId } = subject;
  const [refreshed, setRefreshed] = useState(0);
  const {
    value: store,
    failure,
    loading,
    readAt,
    read,
  } = useReading({
    about: [origin, getToken, actorId, merchantId, storeId],
    read: (signal) => readLiveStore({ origin, getToken, actorId, merchantId, storeId }, signal),
    onReturn: 60_000,
    whenSilent: 'tell',
  });

  // The clock moves once a minute: whoever has just clocked in would come from the future.
  const now = Math.max(useNow(), readAt);
  const counts = store && !loading && !failure ? liveCounts(store, now) : undefined;

  function refresh() {
    setRefreshed(refreshed + 1);
    void read();
  }

  return (
    <ScrollView contentContainerStyle={toolPage}>
      <ToolHead area="CRESCITA" onRefresh={refresh} title="Dashboard live" />
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? <Notice message="Situazione live non disponibile. Riprova senza modificare dati." /> : null}
      {counts ? <LiveFigures counts={counts} /> : null}
      {storeId ? (
        <PVOrderSummary
          actorId={actorId}
          getToken={getToken}
          merchantId={merchantId}
          onOpenOrders={onOpenOrders}
          onStock={onStock}
          origin={origin}
          refreshKey={String(refreshed)}
          storeId={storeId}
        />
      ) : null}
      {counts ? <Details counts={counts} /> : null}
    </ScrollView>
  );
}

const stages = [
  ['received', 'Ricevuti · {count}'],
  ['accepted', 'Accettati · {count}'],
  ['preparing', 'In preparazione · {count}'],
  ['ready', 'Pronti · {count}'],
] as const;

type CountsProps = { counts: ReturnType<typeof liveCounts> };

function LiveFigures({ counts }: CountsProps) {
  return (
    <>
      <Figures
        figures={[
          { caption: 'Ordini aperti', value: counts.openOrders },
          { caption: 'Consegne attive', value: counts.activeDeliveries },
          { caption: 'Team presente alla lettura', value: counts.present },
          { caption: counts.drivers === 1 ? 'Driver' : 'Driver (tanti)', value: counts.drivers },
        ]}
        size="hero"
      />
      {counts.toCheck > 0 ? (
        <Text
          message="Turni aperti da verificare: {count}. Non sono conteggiati tra i presenti; verifica lo storico nel Team."
          style={styles.warning}
          values={{ count: counts.toCheck }}
        />
      ) : null}
    </>
  );
}

function Details({ counts }: CountsProps) {
  return (
    <>
      <Card title="Operatività">
        <Text message="Team configurato · {count}" style={prose} values={{ count: counts.employees }} />
        <Text message="Driver configurati · {count}" style={prose} values={{ count: counts.drivers }} />
        <Text
          message="Compensi driver da pagare · {amount} €"
          style={prose}
          values={{ amount: counts.owed }}
        />
        <Text message="Ordini negozio caricati · {count}" style={prose} values={{ count: counts.orders }} />
      </Card>
      <Card title="Stati ordini">
        {stages.map(([stage, message]) => (
          <Text key={stage} message={message} style={prose} values={{ count: counts.inStage(stage) }} />
        ))}
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  warning: { color: colours.warning, fontSize: font.body, lineHeight: 22 },
});
