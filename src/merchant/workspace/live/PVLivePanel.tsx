import { useNow } from '#/core/screen/useNow';
import { useReading } from '#/core/screen/useReading';
import { Card } from '#/ui/Card';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { ToolHead } from '../../ToolHead';
import { type LiveStore, type LiveSubject, liveCounts, readLiveStore } from './liveCounts';

type Props = LiveSubject & { onClose?(): void };

/** What goes on in a store right now. */
export function PVLivePanel({ origin, getToken, actorId, merchantId, storeId }: Props) {
  const {
    value: store,
    failure,
    loading,
    read,
  } = useReading({
    about: [origin, getToken, actorId, merchantId, storeId],
    read: (signal) => readLiveStore({ origin, getToken, actorId, merchantId, storeId }, signal),
    onReturn: 60_000,
    whenSilent: 'tell',
  });
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <ToolHead area="CRESCITA" onRefresh={() => void read()} title="Dashboard live" />
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? <Notice message="Situazione live non disponibile. Riprova senza modificare dati." /> : null}
      {store && !loading && !failure ? <Counts store={store} /> : null}
    </ScrollView>
  );
}

const stages = [
  ['received', 'Ricevuti · {count}'],
  ['accepted', 'Accettati · {count}'],
  ['preparing', 'In preparazione · {count}'],
  ['ready', 'Pronti · {count}'],
] as const;

function Counts({ store }: { store: LiveStore }) {
  const counts = liveCounts(store, useNow());
  return (
    <>
      <View style={styles.tiles}>
        <Tile count={counts.openOrders} label="Ordini aperti" />
        <Tile count={counts.activeDeliveries} label="Consegne attive" />
        <Tile count={counts.present} label="Team presente alla lettura" />
        <Tile count={counts.drivers} label="Driver" />
      </View>
      {counts.toCheck > 0 ? (
        <Text
          message="Turni aperti da verificare: {count}. Non sono conteggiati tra i presenti; verifica lo storico nel Team."
          style={styles.warning}
          values={{ count: counts.toCheck }}
        />
      ) : null}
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

function Tile({ count, label }: { count: number; label: string }) {
  return (
    <View style={styles.tile}>
      <Text style={styles.count}>{count}</Text>
      <Text message={label} style={styles.label} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l, padding: space.l },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  tile: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexBasis: '45%',
    flexGrow: 1,
    gap: space.xs,
    padding: space.l,
  },
  count: { color: colours.text, fontSize: font.hero, fontWeight: '800' },
  label: { color: colours.muted, fontSize: font.small, fontWeight: '600' },
  warning: { color: colours.warning, fontSize: font.body, lineHeight: 22 },
});
