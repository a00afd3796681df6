import { useState } from 'react';
import { Chip, type ChipLook } from '#/ui/Chip';
import { ActivityIndicator, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { PageScroll } from '#/ui/LongList';
import { Notice } from '#/ui/Notice';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { PVAutonomyAdmin } from './PVAutonomyAdmin';
import { StoreStock } from './StoreStock';
import { type Stock, type StockSubject, useStock } from './useStock';

type Props = StockSubject & { onClose(): void };

/** The points that a store gives to its customers. Another person or server starts it afresh. */
export function StockPanel(props: Props) {
  const { origin, getToken } = props;
  const [start, setStart] = useState({ origin, getToken, number: 0 });
  if (start.origin !== origin || start.getToken !== getToken) {
    setStart({ origin, getToken, number: start.number + 1 });
  }
  return <StockPage key={start.number} {...props} />;
}

function StockPage({ onClose, ...subject }: Props) {
  const stock = useStock(subject);
  const { context, overview, pending, call, busy, error, notice, load } = stock;
  return (
    <PageScroll contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
      <View style={styles.head}>
        <Text accessibilityRole="header" message="Stock PV" style={styles.title} />
        <TextLink message="Chiudi" onPress={onClose} />
      </View>
      {context?.isAdmin && call ? <PVAutonomyAdmin call={call} onOpen={(id) => void load(id)} /> : null}
      <Stores stock={stock} />
      {pending ? <PendingNote stock={stock} /> : null}
      {busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
      <Notice message={error} />
      <Notice kind="good" message={notice} />
      {error && !overview && !busy ? <TextLink message="Riprova" onPress={() => void load()} /> : null}
      {context?.merchantsTruncated ? (
        <Text
          message="L’elenco mostra i primi 100 punti vendita autorizzati. Un punto vendita aperto direttamente viene verificato separatamente."
          style={smallPrint}
        />
      ) : null}
      {overview && call ? <StoreStock call={call} overview={overview} stock={stock} /> : null}
      {context && !overview && !busy && !error ? (
        <Text message="Nessun punto vendita disponibile per questo account." style={prose} />
      ) : null}
    </PageScroll>
  );
}

function Stores({ stock }: { stock: Stock }) {
  const { context, merchantId, pending, busy, load } = stock;
  return (
    <ScrollView contentContainerStyle={styles.stores} horizontal showsHorizontalScrollIndicator={false}>
      {context?.merchants?.map(({ id, name }) => (
        <Chip
          disabled={busy || Boolean(pending)}
          key={id}
          look={storeLink}
          onPress={() => void load(id)}
          selected={id === merchantId}
          spoken={name}
        >
          {/* biome-ignore lint/complexity/noUselessFragments: a store's name is not translated */}
          <>{name}</>
        </Chip>
      ))}
    </ScrollView>
  );
}

/** A request whose outcome nobody knows holds back every other one. */
function PendingNote({ stock: { mayDiscard, busy, discard } }: { stock: Stock }) {
  return (
    <View>
      <Notice
        kind="info"
        message="Una richiesta precedente deve essere risolta con la stessa quantità e chiave prima di crearne un’altra."
      />
      {mayDiscard ? <TextLink disabled={busy} message="Scarta richiesta" onPress={discard} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l, padding: space.l },
  head: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between' },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  stores: { gap: space.l },
});

/** Quieter than the workspace's own choice of a store, which may stand right above. */
const storeLink: ChipLook = {
  chip: { borderBottomColor: 'transparent', borderBottomWidth: 2, justifyContent: 'center', minHeight: 44 },
  text: { color: colours.muted, fontSize: font.body, fontWeight: '700' },
  chosen: { chip: { borderBottomColor: colours.accentText }, text: { color: colours.accentText } },
  pressed: 0.8,
  off: 0.5,
};
