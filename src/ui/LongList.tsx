import {
  type ComponentProps,
  type ComponentRef,
  createContext,
  type ReactNode,
  type RefObject,
  startTransition,
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import { changeEvent } from '#/core/screen/changeEvent';
import { ScrollView, useWindowDimensions, View } from './kit';
import { ScrolledAway } from './useToldInSight';

const PageScrolled = createContext<((listener: () => void) => () => void) | null>(null);

/** What a whole page scrolls in: the long lists on it follow. */
export function PageScroll({ onScroll, ...props }: ComponentProps<typeof ScrollView>) {
  const [scrolled] = useState(() => changeEvent());
  return (
    <PageScrolled value={scrolled.on}>
      <ScrollView
        scrollEventThrottle={50}
        {...props}
        onScroll={(event) => {
          onScroll?.(event);
          scrolled.emit();
        }}
      />
    </PageScrolled>
  );
}

type Entry = { id: string };

type Props<T extends Entry> = {
  items: readonly T[];
  /** How high an entry is, about; those that were drawn are measured. */
  rowHeight: number;
  children(item: T): ReactNode;
};

/**
 * A list of any length on a page that scrolls as a whole. It draws what is near the screen, little by little, and
 * leaves room for the rest.
 */
export function LongList<T extends Entry>({ items, rowHeight, children }: Props<T>) {
  const onScrolled = useContext(PageScrolled);
  const screen = useWindowDimensions().height;
  const list = useRef<ComponentRef<typeof View>>(null);
  const heights = useRef<Heights>(new Map());
  /** Where somebody pressed or typed something last: those stay, out of sight, with what was entered. */
  const [used] = useState(() => new Set<string>());
  const expected = items.map(() => rowHeight);
  const beginning = partBetween(expected, 0, onScrolled ? screen : Number.POSITIVE_INFINITY);
  const [seen, setSeen] = useState({ front: frontOf(items), part: beginning });
  // Another choice of entries begins at its beginning; on a page that tells nothing of its scrolling, all show.
  const { first, last, above, below } =
    onScrolled && isSameFront(seen.front, frontOf(items)) ? seen.part : beginning;
  // A new entry pushes none out of a list that is drawn to its end: somebody may be reading the last one.
  const end = below === 0 ? last + few : last;

  /** Draws a screen and a half on either side, and again only when less than half a screen of it is left. */
  const look = useEffectEvent((isOther = false) => {
    list.current?.measureInWindow((_x, top) => {
      const known = items.map(({ id }) => heights.current.get(id) ?? rowHeight);
      const around = (screens: number) =>
        partBetween(known, -top - screens * screen, -top + (1 + screens) * screen);
      const needed = around(0.5);
      if (!isOther && needed.first >= first && needed.last <= last) return;
      startTransition(() => setSeen({ front: frontOf(items), part: around(1.5) }));
    });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: other entries take other room, and more show on a larger screen
  useEffect(() => {
    if (onScrolled) look(true);
  }, [onScrolled, items, screen]);
  useEffect(() => onScrolled?.(() => look()), [onScrolled]);

  function noteUse(id: string) {
    used.delete(id);
    used.add(id);
    const [oldest = id] = used;
    if (used.size > most) used.delete(oldest);
  }

  return (
    <View ref={list}>
      <View style={{ height: above }} />
      {items.map((item, place) => {
        const isNear = place >= first && place < end;
        if (!isNear && !used.has(item.id)) return null;
        return (
          <Row heights={heights} isNear={isNear} item={item} key={item.id} onUse={() => noteUse(item.id)}>
            {children}
          </Row>
        );
      })}
      <View style={{ height: below }} />
    </View>
  );
}

/** By the entry, of those that were drawn. */
type Heights = Map<string, number>;

type RowProps<T> = {
  item: T;
  heights: RefObject<Heights>;
  isNear: boolean;
  onUse(): void;
  children(item: T): ReactNode;
};

function Row<T extends Entry>({ item, heights, isNear, onUse, children }: RowProps<T>) {
  return (
    <View
      onFocus={onUse}
      onLayout={({ nativeEvent }) => isNear && heights.current.set(item.id, nativeEvent.layout.height)}
      onTouchEnd={onUse}
      style={isNear ? undefined : { display: 'none' }}
    >
      <ScrolledAway value={!isNear}>{children(item)}</ScrolledAway>
    </View>
  );
}

/** So many of those that somebody used are held: each costs as much as one in sight. */
const most = 50;

/** So many entries may come or go at the front at once, and it is still the same list. */
const few = 4;

const frontOf = (items: readonly Entry[]) => items.slice(0, few).map(({ id }) => id);

const isSameFront = ([first = '', ...others]: string[], now: string[]) =>
  now.includes(first) || others.includes(now[0] ?? '');

/** The rows that lie between two heights of the list, and the room that the others take. */
export function partBetween(heights: readonly number[], from: number, to: number) {
  const part = { first: 0, last: 0, above: 0, below: 0 };
  let top = 0;
  for (const height of heights) {
    const bottom = top + height;
    if (bottom < from) {
      part.first += 1;
      part.above += height;
    }
    if (top <= to) part.last += 1;
    else part.below += height;
    top = bottom;
  }
  return part;
}
