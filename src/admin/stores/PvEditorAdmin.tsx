/*
 * Lets an administrator find a store and open its menu or its data in the same panels the store's
 * owner uses. The stores are read once for the page, then filtered here by name and by whether
 * they have a place on the map. Choosing a row reveals two doors beneath it, and a door sets the
 * editor, which opens a full page over the list. Closing that page keeps the store chosen and
 * reads the stores again. The reading also supplies the actorId that the panels need.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { PVDataPanel } from '#/merchant/editor/data/PVDataPanel';
import { PVMenuPanel } from '#/merchant/editor/menu/PVMenuPanel';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card, Heading } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { FullPage } from '#/ui/FullPage';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Failure } from '#/ui/Notice';
import { SearchField } from '#/ui/SearchField';
import { SectionHead } from '#/ui/SectionHead';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { Badge } from '../Badge';
import { type AdminStore, filterStores, readAdminStores } from './editedStores';

/**
 * initialSearch comes from a tool that leads here; it fills the search field and may also choose
 * the store.
 */
type Props = { origin: string; getToken: GetToken; initialSearch?: string };
/**
 * Which panel is open. The store is kept apart from it, so closing a panel doesn't lose the
 * choice.
 */
type Editor = 'menu' | 'data';

/** Leads an administrator to the editors that a store's owner has. */
export function PvEditorAdmin({ origin, getToken, initialSearch = '' }: Props) {
  // Starts from initialSearch but goes its own way once the administrator types.
  const [search, setSearch] = useState(initialSearch);
  const [isUnlocated, setUnlocated] = useState(false);
  // The store that was pressed, as it was in the list at that moment. Only its storeId and name
  // are used from here on, while the rows below are drawn from the latest reading.
  const [picked, setPicked] = useState<AdminStore>();
  const [editor, setEditor] = useState<Editor>();
  const { value, failure, loading, read, refresh } = useReading({
    about: [origin, getToken],
    read: () => readAdminStores(origin, getToken),
  });
  // A store that was pressed wins over the one asked for at the start. The match uses
  // initialSearch and not the text in the field, so typing never chooses a store by itself.
  const store = picked ?? onlyOne(value?.stores, initialSearch);

  /** Its place on the map may be another by now. */
  function close() {
    // Both ways out, the page's own closing and the back button in its head, come through here, so
    // the list is read again after either.
    setEditor(undefined);
    void refresh();
  }

  return (
    <>
      <Heading message="Menu e dati PV" />
      <Text
        message="Scegli un punto vendita: menu, posizione sulla mappa, pausa ordini e impostazioni."
        style={prose}
      />
      <SearchField
        label="Cerca punto vendita"
        maxLength={80}
        onChange={setSearch}
        placeholder="Cerca per nome…"
        text={search}
      />
      {loading && !value ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Failure
        message={failure ? 'Punti vendita non disponibili. Controlla la connessione e riprova.' : ''}
        onRetry={read}
      />
      {value ? (
        <Stores
          chosen={store?.storeId}
          isUnlocated={isUnlocated}
          onChoose={setPicked}
          onOpen={setEditor}
          onUnlocated={setUnlocated}
          search={search}
          stores={value.stores}
        />
      ) : null}
      {store && editor && value ? (
        <FullPage onClose={close}>
          <View style={styles.head}>
            <SectionHead onBack={close}>
              <Written accessibilityRole="header" numberOfLines={1} style={styles.title}>
                {store.name}
              </Written>
            </SectionHead>
          </View>
          <StoreEditor
            editor={editor}
            store={{ origin, getToken, actorId: value.actorId, storeId: store.storeId }}
          />
        </FullPage>
      ) : null}
    </>
  );
}

/** What another tool asked for is chosen when nothing else goes by that name. */
function onlyOne(stores: AdminStore[] = [], search: string): AdminStore | undefined {
  // With no search nothing is chosen, even if there is just one store. The stores default to an
  // empty list, as this also runs before the first reading is in.
  const found = search ? filterStores(stores, search) : [];
  // Two stores that match "Bar" give undefined, and the administrator has to pick; a single match
  // is chosen at once.
  return found.length === 1 ? found[0] : undefined;
}

/**
 * What both panels take as props. The actorId comes from the reading of the stores, which is why
 * the page waits for value as well as for a store and an editor.
 */
type Store = { origin: string; getToken: GetToken; actorId: string; storeId: string };

/**
 * A plain choice between two: whatever isn't 'menu' opens the data panel, so a third editor would
 * need its own case here.
 */
function StoreEditor({ editor, store }: { editor: Editor; store: Store }) {
  return editor === 'menu' ? <PVMenuPanel {...store} /> : <PVDataPanel {...store} />;
}

/**
 * The search, filter and choice are held by the parent, and this part only reports presses. They
 * therefore outlast the opening and closing of an editor.
 */
type StoresProps = {
  stores: AdminStore[];
  search: string;
  isUnlocated: boolean;
  onUnlocated(isUnlocated: boolean): void;
  chosen?: string;
  onChoose(store: AdminStore): void;
  onOpen(editor: Editor): void;
};

function Stores({ stores, search, isUnlocated, onUnlocated, chosen, onChoose, onOpen }: StoresProps) {
  const { t } = useAppPreferences();
  // Search and map filter apply together. The storeId is repeated as id, which the rows below use
  // as their key and to recognise the chosen store.
  const shown = filterStores(stores, search, isUnlocated).map((store) => ({ ...store, id: store.storeId }));
  // Counted over all stores, whatever the search: with 40 stores, 3 of them without a place, the
  // chips read 40 and 3 even when the list shows a single row.
  const unlocated = stores.filter(({ located }) => !located).length;
  return (
    <>
      <View style={styles.chips}>
        <Chip
          name={`${t('Tutti')} (${stores.length})`}
          onPress={() => onUnlocated(false)}
          selected={!isUnlocated}
        />
        <Chip
          name={`${t('Senza posizione')} (${unlocated})`}
          onPress={() => onUnlocated(true)}
          selected={isUnlocated}
        />
      </View>
      {shown.length === 0 ? (
        <Card>
          <Text message="Nessun punto vendita trovato" style={prose} />
        </Card>
      ) : null}
      <LongList items={shown} rowHeight={76}>
        {(store) => (
          <View key={store.id} style={[styles.entry, store.id === chosen && styles.chosen]}>
            <StoreRow isChosen={store.id === chosen} onPress={() => onChoose(store)} store={store} />
            {store.id === chosen ? <Doors onOpen={onOpen} /> : null}
          </View>
        )}
      </LongList>
    </>
  );
}

/**
 * The whole row is one button, and the choice is also told through accessibilityState, since the
 * border alone says nothing to a screen reader. A store without a city gets no empty second line.
 */
function StoreRow({ store, isChosen, onPress }: { store: AdminStore; isChosen: boolean; onPress(): void }) {
  const { name, city, located } = store;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ selected: isChosen }}
      onPress={onPress}
      style={styles.row}
    >
      <View style={styles.words}>
        <Written style={styles.name}>{name}</Written>
        {city ? <Written style={smallPrint}>{city}</Written> : null}
      </View>
      <Badge kind={located ? 'good' : 'bad'} message={located ? 'Sulla mappa' : 'Senza posizione'} />
    </Pressable>
  );
}

/** The editors of the chosen store, right below its name. */
function Doors({ onOpen }: Pick<StoresProps, 'onOpen'>) {
  // Passes on just the kind of editor. The doors are drawn under the chosen row alone, so the
  // store they lead to is already settled when one is pressed.
  return (
    <>
      <Door
        about="Mappa, via e civico, pausa ordini, orari"
        icon="MapPin"
        message="Posizione e dati"
        onPress={() => onOpen('data')}
      />
      <Door
        about="Catalogo, prezzi, disponibilità"
        icon="UtensilsCrossed"
        message="Menu e prodotti"
        onPress={() => onOpen('menu')}
      />
      <Text message="Il nome del punto vendita si cambia da Gestione PV." style={smallPrint} />
    </>
  );
}

type DoorProps = { message: string; about: string; icon: string; onPress(): void };

/**
 * The icon goes by its name in ShellIcon, and both texts are message keys for Text, unlike a
 * store's own name, which is drawn with Written.
 */
function Door({ message, about, icon, onPress }: DoorProps) {
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.door}>
      <ShellIcon color={colours.accentText} name={icon} size={24} />
      <View style={styles.words}>
        <Text message={message} style={styles.name} />
        <Text message={about} style={smallPrint} />
      </View>
    </Pressable>
  );
}

/**
 * The entry has a border in the card's own colour at all times, so choosing a store changes the
 * colour and doesn't shift the row by the border's width.
 */
const styles = StyleSheet.create({
  head: { paddingHorizontal: space.l, paddingTop: space.m },
  title: { color: colours.text, flex: 1, fontSize: font.title, fontWeight: '800' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  entry: {
    backgroundColor: colours.card,
    borderColor: colours.card,
    borderRadius: radius.large,
    borderWidth: 1,
    gap: space.s,
    marginBottom: space.s,
    padding: space.m,
  },
  chosen: { borderColor: colours.accent },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.s, minHeight: 44 },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  door: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 64,
    padding: space.m,
  },
});
