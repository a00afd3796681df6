import { type ReactNode, useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import { useUnchangedParts } from '#/core/screen/useUnchangedParts';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ActivityIndicator, FlatList, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { NativeStoreMap } from '#/ui/maps/NativeStoreMap';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { ShopButton } from '../look/ShopButton';
import { ShopSearch } from '../look/ShopSearch';
import { FilterDock } from './FilterDock';
import { StoreCard } from './StoreCard';
import { readStorePlaces } from './storePlaces';
import {
  type Directory,
  type DirectoryProps,
  type Filters,
  type Found,
  noFilters,
  useDirectory,
} from './useDirectory';
import { useDockRoom } from './useDockRoom';

type Props = DirectoryProps & {
  /** Scrolls away above the search. */
  head?: ReactNode;
};

/** The stores of the circuit, to find one and open its menu. */
export function ShopDirectoryPanel(props: Props) {
  return <StoreDirectory {...props} key={props.initialCategory} />;
}

/** They end above the dock however low the screen: it has not to be looked for further down. */
const fewStores = 2;

function StoreDirectory({ head, ...props }: Props) {
  const directory = useDirectory(props);
  const [isMap, setMap] = useState(false);
  const { results, shown, follows } = directory;
  const dock = useDockRoom();
  return (
    <View onLayout={dock.onPageLayout} style={styles.all}>
      <FlatList
        columnWrapperStyle={styles.pair}
        contentContainerStyle={styles.page}
        data={isMap ? [] : shown}
        initialNumToRender={2}
        keyboardShouldPersistTaps="handled"
        keyExtractor={({ store }) => store.id}
        ListFooterComponent={<Rest directory={directory} isMap={isMap} />}
        ListHeaderComponent={
          <View style={styles.head}>
            {head}
            <ShopSearch
              label="Cerca negozi, città o un piatto"
              onChange={(query) => directory.filter({ query })}
              placeholder="Cerca pizzeria o città…"
              value={directory.filters.query}
            />
            <View onLayout={dock.onBarLayout}>
              <Bar directory={directory} isMap={isMap} setMap={setMap} />
            </View>
            <Notice message={directory.error} />
            {isMap ? <StoresOnMap {...props} results={results} /> : null}
          </View>
        }
        maxToRenderPerBatch={1}
        numColumns={2}
        onScroll={dock.onScroll}
        renderItem={({ item }) => (
          <StoreCard
            {...item}
            onFollow={follows.followed ? () => follows.toggle(item.store.id) : undefined}
            onPress={() => props.onSelect(item.store.id)}
            saving={follows.saving === item.store.id}
            time={props.time}
          />
        )}
      />
      {dock.hasRoom || results.length <= fewStores ? (
        <FilterDock directory={directory} stores={props.stores} />
      ) : null}
    </View>
  );
}

type BarProps = { directory: Directory; isMap: boolean; setMap(isMap: boolean): void };

function Bar({ directory: { results, filters, filter, position }, isMap, setMap }: BarProps) {
  const count = results.length;
  return (
    <View style={styles.bar}>
      <Text numberOfLines={1} style={styles.count}>
        {[count, ' ', count === 1 ? 'negozio' : 'negozi']}
      </Text>
      <Pressable
        accessibilityMessage="Aperti ora"
        accessibilityRole="switch"
        accessibilityState={{ checked: filters.openNow }}
        onPress={() => filter({ openNow: !filters.openNow })}
        style={[styles.switch, filters.openNow && styles.on]}
      >
        <View style={[styles.dot, filters.openNow && styles.greenDot]} />
        <Text message="Aperti ora" numberOfLines={1} style={styles.switchText} />
      </Pressable>
      <View style={styles.icons}>
        {position.locating ? (
          <View style={styles.icon}>
            <ActivityIndicator accessibilityMessage="Usa la mia posizione" />
          </View>
        ) : (
          <IconButton
            icon="Locate"
            message="Usa la mia posizione"
            onPress={position.locate}
            selected={position.held !== null}
          />
        )}
        <View style={styles.views}>
          <IconButton icon="List" message="Elenco" onPress={() => setMap(false)} selected={!isMap} />
          <IconButton icon="MapView" message="Mappa negozi" onPress={() => setMap(true)} selected={isMap} />
        </View>
      </View>
    </View>
  );
}

type IconButtonProps = { icon: string; message: string; selected?: boolean; onPress(): void };

function IconButton({ icon, message, selected, onPress }: IconButtonProps) {
  return (
    <Pressable
      accessibilityMessage={message}
      accessibilityRole="button"
      accessibilityState={{ selected }}
      onPress={onPress}
      style={({ pressed }) => [styles.icon, selected && styles.selectedIcon, pressed && styles.pressed]}
    >
      <ShellIcon color={selected ? '#fff' : colours.muted} name={icon} />
    </Pressable>
  );
}

/** What follows the cards: more of them, or why there are none. */
function Rest({ directory, isMap }: { directory: Directory; isMap: boolean }) {
  const { t } = useAppPreferences();
  const { results, shown, filters, filter, showMore } = directory;
  const left = results.length - shown.length;
  if (directory.isSorting) return <ActivityIndicator accessibilityMessage="Caricamento" size="large" />;
  if (results.length === 0) {
    const names = Object.keys(noFilters) as (keyof Filters)[];
    const isFiltered = names.some((name) => filters[name] !== noFilters[name]);
    return (
      <View style={styles.empty}>
        <Text accessibilityRole="header" message="Nessun negozio trovato" style={styles.emptyTitle} />
        <Text message="Nessun negozio corrisponde ai filtri." style={styles.emptyText} />
        {isFiltered ? <ShopButton label="Azzera filtri" onPress={() => filter(noFilters)} /> : null}
      </View>
    );
  }
  if (isMap || left === 0) return null;
  return (
    <View style={styles.more}>
      <ShopButton label={`${t('Mostra altri')} (${left})`} onPress={showMore} />
    </View>
  );
}

type StoresOnMapProps = Pick<DirectoryProps, 'origin' | 'getToken' | 'onSelect'> & { results: Found[] };

function StoresOnMap({ origin, getToken, onSelect, results }: StoresOnMapProps) {
  const { value: places, loading } = useReading({
    about: [origin, getToken],
    read: (signal) => readStorePlaces(origin, getToken, signal),
  });
  const found = new Set(results.map(({ store }) => store.id));
  // By another list the map goes back to its first store.
  const shown = useUnchangedParts(places?.filter(({ id }) => found.has(id)) ?? []);
  if (loading) return <ActivityIndicator accessibilityMessage="Caricamento" size="large" />;
  if (!places) {
    return <Notice message="Le posizioni dei negozi non sono disponibili. Puoi usare l’elenco." />;
  }
  return <NativeStoreMap onStore={onSelect} stores={shown} />;
}

const styles = StyleSheet.create({
  all: { flex: 1 },
  page: { padding: space.l },
  // The cards bring half of the gap on each side.
  pair: { marginHorizontal: -space.m / 2 },
  head: { gap: space.m, paddingBottom: space.m / 2 },
  // In a long language a narrow phone needs a second row.
  bar: {
    alignItems: 'center',
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    justifyContent: 'flex-end',
  },
  count: { color: colours.muted, flexGrow: 1, fontSize: font.small, fontWeight: '600' },
  switch: {
    alignItems: 'center',
    borderColor: colours.line,
    borderRadius: radius.round,
    borderWidth: 1,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 44,
    paddingHorizontal: space.m,
  },
  on: { borderColor: colours.good },
  dot: { backgroundColor: '#5b6473', borderRadius: 5, height: 10, width: 10 },
  greenDot: { backgroundColor: '#22c55e' },
  switchText: { color: colours.text, fontSize: font.small, fontWeight: '700' },
  icons: { flexDirection: 'row', gap: space.s },
  views: { backgroundColor: colours.card, borderRadius: radius.medium, flexDirection: 'row' },
  icon: {
    alignItems: 'center',
    borderRadius: radius.medium,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  selectedIcon: { backgroundColor: colours.accent },
  pressed: { opacity: 0.7 },
  more: { paddingTop: space.l },
  empty: { gap: space.m, paddingVertical: space.xl },
  emptyTitle: { color: colours.text, fontSize: font.title, fontWeight: '700', textAlign: 'center' },
  emptyText: { color: colours.muted, fontSize: font.body, textAlign: 'center' },
});
