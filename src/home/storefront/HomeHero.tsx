import { useRef, useState } from 'react';
import type { ShopStore } from '#/shop/service/shopContext';
import { useAppPreferences } from '#/ui/AppPreferences';
import { FlatList, Pressable, StyleSheet, Text, useWindowDimensions, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { SideRow, sideways } from '#/ui/SideRow';
import { space } from '#/ui/theme';
import { BlockHead } from '../BlockHead';
import { nb } from '../homeColours';
import { homeCategories, slideGap, slideIndex, slideSizes } from './carousel';
import { Slide, slideHeight } from './Slide';

type Props = {
  stores: ShopStore[];
  busy: boolean;
  failed: boolean;
  /** The stores where the member has ordered before. */
  reorderIds: ReadonlySet<string>;
  onOpenStore(store: string): void;
  onAllStores(): void;
  onCategory?: (category: string) => void;
};

/** Lower than its buttons, which reach into the gaps around them. */
const pagerHeight = 32;

/** The circuit's stores as large cards, and the ways to one kind of them. */
export function HomeHero({ stores, busy, failed, reorderIds, ...open }: Props) {
  const { onOpenStore, onAllStores, onCategory = onAllStores } = open;
  // The page leaves as much on each side; the first drawing has the right size already.
  const [frame, setFrame] = useState(useWindowDimensions().width - 32);
  const place = { height: slideHeight(slideSizes(frame).picture) + pagerHeight };
  return (
    <View
      accessibilityMessage="Scopri i negozi"
      onLayout={({ nativeEvent }) => setFrame(nativeEvent.layout.width)}
      style={styles.hero}
    >
      <BlockHead
        label="ZEFO · Shop"
        link={stores.length > 0 ? 'Tutti i negozi' : undefined}
        onLink={onAllStores}
        title="Scopri i negozi"
      />
      {busy ? (
        <View accessibilityMessage="Caricamento..." accessible style={[styles.card, place]} />
      ) : failed ? (
        <View style={[styles.card, place]}>
          <Text accessibilityRole="alert" message="Impossibile caricare i negozi" style={styles.text} />
        </View>
      ) : stores.length === 0 ? (
        <Pressable accessibilityRole="button" onPress={onAllStores} style={[styles.card, place]}>
          <ShellIcon color={nb.muted} name="Store" size={32} />
          <Text message="Esplora i negozi" style={styles.text} />
        </Pressable>
      ) : (
        <View style={place}>
          <Carousel frame={frame} onOpenStore={onOpenStore} reorderIds={reorderIds} stores={stores} />
        </View>
      )}
      <SideRow accessibilityMessage="Categorie negozi">
        {homeCategories.map(({ key, label, icon }) => (
          <Pressable
            accessibilityRole="button"
            key={key}
            onPress={() => onCategory(key)}
            style={styles.category}
          >
            <ShellIcon color={nb.primary} name={icon} size={18} />
            <Text message={label} style={styles.categoryText} />
          </Pressable>
        ))}
      </SideRow>
    </View>
  );
}

type CarouselProps = Pick<Props, 'stores' | 'reorderIds' | 'onOpenStore'> & { frame: number };

function Carousel({ frame, stores, reorderIds, onOpenStore }: CarouselProps) {
  const { t } = useAppPreferences();
  const list = useRef<FlatList<ShopStore>>(null);
  const [position, setPosition] = useState(0);
  const { width, picture, step, after } = slideSizes(frame);
  const last = stores.length - 1;

  function turn(by: number) {
    const next = slideIndex((position + by) * step, step, stores.length);
    setPosition(next);
    list.current?.scrollToOffset({ offset: next * step });
  }

  return (
    <>
      {last > 0 ? (
        <View style={styles.pager}>
          <Turn
            disabled={position === 0}
            icon="ChevronLeft"
            label="Negozi precedenti"
            onPress={() => turn(-1)}
          />
          <Text style={styles.counter}>{`${Math.min(position, last) + 1} / ${stores.length}`}</Text>
          <Turn
            disabled={position >= last}
            icon="ChevronRight"
            label="Negozi successivi"
            onPress={() => turn(1)}
          />
        </View>
      ) : null}
      <FlatList
        accessibilityLabel={t('Carosello negozi')}
        contentContainerStyle={[sideways.content, { gap: slideGap, paddingRight: after + space.l }]}
        data={stores}
        decelerationRate="fast"
        getItemLayout={(_stores, index) => ({ index, length: step, offset: index * step })}
        horizontal
        initialNumToRender={2}
        keyExtractor={({ id }) => id}
        onMomentumScrollEnd={({ nativeEvent }) =>
          setPosition(slideIndex(nativeEvent.contentOffset.x, step, stores.length))
        }
        ref={list}
        renderItem={({ item, index }) => (
          <Slide
            onPress={() => onOpenStore(item.id)}
            picture={picture}
            priority={index < 2}
            reorder={reorderIds.has(item.id)}
            store={item}
            width={width}
          />
        )}
        showsHorizontalScrollIndicator={false}
        snapToInterval={step}
        style={sideways.edges}
        windowSize={3}
      />
    </>
  );
}

type TurnProps = { label: string; icon: string; disabled: boolean; onPress(): void };

function Turn({ label, icon, disabled, onPress }: TurnProps) {
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.turn, disabled && styles.off]}
    >
      <ShellIcon color={nb.fg} name={icon} size={20} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  hero: { gap: 8 },
  card: {
    alignItems: 'center',
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 18,
    borderWidth: 1,
    gap: 10,
    justifyContent: 'center',
  },
  text: { color: nb.muted, fontSize: 15, fontWeight: '700' },
  pager: { alignItems: 'center', flexDirection: 'row', height: pagerHeight, justifyContent: 'flex-end' },
  turn: { alignItems: 'center', height: 44, justifyContent: 'center', width: 44 },
  off: { opacity: 0.4 },
  counter: { color: nb.muted, fontFamily: 'monospace', fontSize: 13, minWidth: 52, textAlign: 'center' },
  category: {
    alignItems: 'center',
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 22,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 14,
  },
  categoryText: { color: nb.fg, fontSize: 14, fontWeight: '700' },
});
