/*
 * Shows the stock page of a merchant workspace. StockPage takes one stock from useStock, builds
 * the recharge on it, and hands both down, so store chips, pending note, store details and outcome
 * bar work on the same state. Picking a chip, opening a store from the ranking and retrying a
 * failed read go through the same load. StockPanel stands around it and gives it a new key when
 * the origin or the token getter changes, which throws away the state held below.
 */
import { useState } from 'react';
import type { ChipLook } from '#/ui/Chip';
import { ContentPage } from '#/ui/ContentPage';
import { IconButton } from '#/ui/IconButton';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { Failure, Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { toolPage } from '../../toolPage';
import { StoreChips } from '../StoreChips';
import { PVAutonomyAdmin } from './PVAutonomyAdmin';
import { StoreStock } from './StoreStock';
import { type Recharge, useRecharge } from './useRecharge';
import { type Stock, type StockSubject, useStock } from './useStock';

type Props = StockSubject & { onClose(): void };

/** The points that a store gives to its customers. Another person or server starts it afresh. */
export function StockPanel(props: Props) {
  const { origin, getToken } = props;
  // Holds the origin and token getter that the page was last started with, and a number that
  // serves as its key.
  const [start, setStart] = useState({ origin, getToken, number: 0 });
  // Setting state during the render makes React run StockPanel again before it renders the
  // children, so no page is drawn with the old key and the new subject. The getter is compared by
  // identity: a parent that passes a new function on each render would restart the page each time.
  if (start.origin !== origin || start.getToken !== getToken) {
    setStart({ origin, getToken, number: start.number + 1 });
  }
  return <StockPage key={start.number} {...props} />;
}

function StockPage({ onClose, ...subject }: Props) {
  const stock = useStock(subject);
  const recharge = useRecharge(stock);
  // Counts the stores opened out of the ranking. A count changes even when the same store is
  // opened twice, which its id would not.
  const [opened, setOpened] = useState(0);
  const { context, overview, call, busy, unread, load } = stock;

  // The count goes up after the load has ended, so the move to the top and the fresh chips come
  // with the store already read. If the load rejects, the count stays as it was. The updater form
  // is needed because other presses may have counted during the wait.
  async function open(merchantId: string) {
    await load(merchantId);
    setOpened((times) => times + 1);
  }

  return (
    <View style={styles.screen}>
      <ContentPage style={styles.page}>
        <View style={styles.head}>
          <Text accessibilityRole="header" message="Stock PV" style={styles.title} />
          <TextLink message="Chiudi" onPress={onClose} />
        </View>
        {context?.isAdmin && call ? <PVAutonomyAdmin call={call} onOpen={(id) => void open(id)} /> : null}
        <Stores opened={opened} stock={stock} />
        {recharge.isHeld ? <PendingNote busy={busy} recharge={recharge} /> : null}
        {busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
        <Failure message={unread} onRetry={() => void load()} />
        {context?.merchantsTruncated ? (
          <Text
            message="L’elenco mostra i primi 100 punti vendita autorizzati. Un punto vendita aperto direttamente viene verificato separatamente."
            style={smallPrint}
          />
        ) : null}
        {overview && call ? (
          <StoreStock call={call} overview={overview} recharge={recharge} stock={stock} />
        ) : null}
        {context && !overview && !busy && !unread ? (
          <Text message="Nessun punto vendita disponibile per questo account." style={prose} />
        ) : null}
      </ContentPage>
      <Outcome stock={stock} />
    </View>
  );
}

/** What became of the last presses. It stays in sight, since the buttons stand far down a long page. */
function Outcome({ stock: { error, notice, refuse, tell } }: { stock: Stock }) {
  if (!error && !notice) return null;
  // Either text keeps the bar open, so both are cleared; with one left, the bar would stay.
  const hide = () => {
    refuse('');
    tell(undefined);
  };
  return (
    <View style={styles.outcome}>
      <View style={styles.words}>
        <Notice message={error} />
        {notice ? <Notice {...notice} /> : null}
      </View>
      <IconButton icon="Close" message="Nascondi" onPress={hide} />
    </View>
  );
}

/** They come to the top, and the chosen one into sight, when it was opened out of the ranking above. */
function Stores({ stock, opened }: { stock: Stock; opened: number }) {
  const top = usePageTop(opened);
  const { context, merchantId, pending, busy, load } = stock;
  // Before the first context arrives there are no stores, and the chips get an empty list.
  const stores = context?.merchants ?? [];
  // The only one is named right below.
  const hasChoice = stores.some(({ id }) => id !== merchantId);
  return (
    <View ref={top}>
      <StoreChips
        chosen={merchantId}
        disabled={busy || Boolean(pending)}
        gap={space.l}
        key={opened}
        look={storeLink}
        onPick={(id) => void load(id)}
        stores={hasChoice ? stores : []}
      />
    </View>
  );
}

/**
 * The note shows as long as a recharge is held, but the link to drop it needs mayDiscard as well,
 * and rests while the stock is busy.
 */
function PendingNote({ busy, recharge: { mayDiscard, discard } }: { busy: boolean; recharge: Recharge }) {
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
  screen: { flex: 1 },
  page: { ...toolPage, gap: space.l },
  outcome: {
    alignItems: 'center',
    borderTopColor: colours.line,
    borderTopWidth: 1,
    flexDirection: 'row',
    gap: space.s,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  words: { flex: 1, gap: space.s },
  head: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between' },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
});

/**
 * The unchosen chip has a transparent line as thick as the chosen one's, so that choosing changes
 * the colour and does not move the text.
 */
const storeLink: ChipLook = {
  chip: { borderBottomColor: 'transparent', borderBottomWidth: 2, justifyContent: 'center', minHeight: 44 },
  text: { color: colours.muted, fontSize: font.body, fontWeight: '700' },
  chosen: { chip: { borderBottomColor: colours.accentText }, text: { color: colours.accentText } },
  pressed: 0.8,
  off: 0.5,
};
