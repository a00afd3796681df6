/*
 * Draws the page on which an administrator manages stores. One call of useStoreManagement holds
 * the list, the search, the notices and whichever detail or action is open, and its result goes
 * down to the cards as `stores`. A card changes nothing itself: its buttons call openDetail or
 * begin, and the detail panel or the action sheet shows while `detail` or `action` is set. The
 * sheet then hands its command to stores.send. The queue of applications stands apart from that
 * state, and gets no more than the origin and the token getter.
 */
import type { GetToken } from '#/core/requests/exchange';
import { emitPvApplicationsChanged } from '#/merchant/application/applicationChanges';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Outcome } from '#/ui/InSight';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Failure } from '#/ui/Notice';
import { SearchField } from '#/ui/SearchField';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { Tabs } from '#/ui/Tabs';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { Badge } from '../Badge';
import { PvApplicationsQueue } from './PvApplicationsQueue';
import { PvDetailAdmin } from './PvDetailAdmin';
import { StoreActionSheet } from './StoreActionSheet';
import { grouped, joined, type PvAdminItem, type PvAdminList } from './storeManagement';
import { type StoreManagement, useStoreManagement } from './useStoreManagement';

type Props = {
  origin: string;
  getToken: GetToken;
  initialSearch?: string;
  /** Goes to the store's data and menu. */
  onOpenEditor?(name: string): void;
};

/** The stores of the circuit: who applies with one, how each stands, and what an administrator does about it. */
export function PvManagementAdmin({ origin, getToken, initialSearch = '', onOpenEditor }: Props) {
  // `initialSearch` goes straight to the hook, and the field below shows `search.text`, so the
  // hook and not this component owns what is being searched for.
  const stores = useStoreManagement(origin, getToken, initialSearch);
  const { list, loading, busy, search, action, detail } = stores;

  // Refreshes two independent readers: the event reaches the queue, and stores.read fetches the
  // list. Without the first, the button would leave the queue as it was. The head's busy state
  // follows `loading`, which comes from the hook of the list and says nothing of the queue.
  function read() {
    // The queue reads by itself.
    emitPvApplicationsChanged();
    // Not awaited, since the outcome comes back through the hook: `loading` drives the head and
    // the spinner, and `failure` the message that offers a retry.
    void stores.read();
  }

  // The spinner needs both `loading` and no list, so a later read leaves the cards in place while
  // it runs. A failure doesn't hide the list either: both are drawn if both are there.
  return (
    <>
      <SectionHead busy={loading} onRead={read} title="Gestione PV" />
      <PvApplicationsQueue getToken={getToken} origin={origin} />
      <Tabs chosen={stores.status} onChoose={stores.setStatus} tabs={tabsOf(list)} />
      <SearchField
        label="Cerca punto vendita"
        maxLength={80}
        onChange={search.setText}
        placeholder="Cerca per nome, proprietario o email…"
        text={search.text}
      />
      {loading && !list ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Failure message={stores.failure} onRetry={stores.read} />
      <Outcome kind="good" message={stores.notice} />
      <TextLink disabled={busy} message="Esporta elenco CSV" onPress={stores.exportCsv} />
      {list ? <Stores list={list} onOpenEditor={onOpenEditor} stores={stores} /> : null}
      <Card title="Cosa non c'è in ZEFO">
        <Text message={missing} style={smallPrint} />
      </Card>
      {detail ? <PvDetailAdmin {...detail} onClose={stores.closeDetail} /> : null}
      {action ? (
        <StoreActionSheet
          action={action}
          busy={stores.isSending}
          onClose={stores.endAction}
          onSend={stores.send}
          refusal={stores.refusal}
        />
      ) : null}
    </>
  );
}

/**
 * Builds the tabs even before there is a list, or when the reply brought no counts: the empty
 * object then leaves the three counts undefined. With counts of 12, 10 and 2 the tabs get 12 for
 * all, 10 for active and 2 for blocked. `as const` keeps the keys as literals; as plain strings
 * they would no longer fit StoreStatus.
 */
function tabsOf(list?: PvAdminList) {
  const { total, active, blocked } = list?.counts ?? {};
  return [
    { key: 'all', label: 'Tutti', count: total },
    { key: 'active', label: 'Attivi', count: active },
    { key: 'blocked', label: 'Bloccati', count: blocked },
  ] as const;
}

type StoresProps = Pick<Props, 'onOpenEditor'> & { list: PvAdminList; stores: StoreManagement };

/**
 * Takes the list apart and passes the rest, `stores` and `onOpenEditor`, on to each card. An empty
 * list gets a sentence of its own, which differs from having no list yet, when this isn't drawn at
 * all. The figure in the last message is fixed text: `truncated` comes from the reply and isn't
 * worked out from the number of items.
 */
function Stores({ list: { items, truncated }, ...props }: StoresProps) {
  return (
    <>
      {items.length === 0 ? <Text message="Nessun punto vendita trovato." style={prose} /> : null}
      <LongList items={items} rowHeight={230}>
        {(store) => <StoreCard key={store.id} store={store} {...props} />}
      </LongList>
      {truncated ? (
        <Text message="Sono mostrati i primi 100 risultati: restringi la ricerca." style={smallPrint} />
      ) : null}
    </>
  );
}

/**
 * One card for one store. The last button turns on `active`: an active store offers 'block' in the
 * danger style, a blocked one offers 'unblock' in the main style. Kind, label and style must
 * change together, or the button would announce one thing and begin the other. The editor is
 * opened with the name of the store, whereas the detail gets its id as well.
 */
function StoreCard({ store, stores, onOpenEditor }: Omit<StoresProps, 'list'> & { store: PvAdminItem }) {
  // `busy` is shared by the whole page, so work on one store disables the buttons of the other
  // cards too.
  const { busy, begin, openDetail } = stores;
  const { id, name, active } = store;
  return (
    <View style={styles.entry}>
      <Card>
        <View style={styles.head}>
          <View style={styles.words}>
            <Written style={styles.name}>{name}</Written>
            <Written style={smallPrint}>{joined(store.legalName, store.countryCode)}</Written>
          </View>
          <Badge kind={active ? 'good' : 'bad'} message={active ? 'Attivo' : 'Bloccato'} />
        </View>
        <View>
          <Written style={smallPrint}>{joined(store.ownerName, store.ownerEmail)}</Written>
          <Text message="Stock: {points} NB" style={prose} values={{ points: grouped(store.stockPoints) }} />
        </View>
        {onOpenEditor ? (
          <Button
            disabled={busy}
            icon="MapPin"
            kind="quiet"
            message="Posizione, menu e pausa ordini"
            onPress={() => onOpenEditor(name)}
          />
        ) : null}
        <View style={styles.buttons}>
          <CardButton disabled={busy} message="Dettaglio" onPress={() => openDetail(id, name)} />
          <CardButton disabled={busy} message="Modifica" onPress={() => begin({ kind: 'rename', store })} />
          <CardButton
            disabled={busy}
            kind={active ? 'quietDanger' : 'main'}
            message={active ? 'Blocca' : 'Riattiva'}
            onPress={() => begin({ kind: active ? 'block' : 'unblock', store })}
          />
        </View>
      </Card>
    </View>
  );
}

/**
 * `disabled` is required, so a new button on the card can't forget to say how it behaves while the
 * page is busy.
 */
type CardButtonProps = {
  message: string;
  kind?: 'main' | 'quiet' | 'quietDanger';
  disabled: boolean;
  onPress(): void;
};

/**
 * `kind` is taken out before the rest is spread, so a button without one gets 'quiet' and the
 * spread can't overwrite it. The wrapper grows, which shares out the width of a row among its
 * buttons.
 */
function CardButton({ kind = 'quiet', ...button }: CardButtonProps) {
  return (
    <View style={styles.button}>
      <Button kind={kind} {...button} />
    </View>
  );
}

/**
 * Tells administrators what they won't find here and what to do instead, such as blocking a store
 * that has movements. It shows whether or not the list could be read, and has to be kept in step
 * with what the page offers.
 */
const missing =
  "Creazione automatica del punto vendita all'approvazione di una candidatura: la decisione si registra, il punto vendita va collegato a parte. Rettifica stock gratuita: crea NB senza pagamento e richiede un progetto contabile; per ricaricare lo stock usa Acquisti Coin. Rimozione: un punto vendita con movimenti non si cancella, si blocca. Indirizzo e telefono: non sono dati del punto vendita in ZEFO.";

const styles = StyleSheet.create({
  entry: { paddingBottom: space.m },
  head: { alignItems: 'flex-start', flexDirection: 'row', gap: space.s },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: { flexGrow: 1 },
});
