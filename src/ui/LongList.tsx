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

const Scrolled = createContext<((listener: () => void) => () => void) | null>(null);

/** What a whole page scrolls in: the long lists on it follow. */
export function PageScroll({ onScroll, ...props }: ComponentProps<typeof ScrollView>) {
  const [scrolled] = useState(() => changeEvent());
  return (
    <Scrolled value={scrolled.on}>
      <ScrollView
        scrollEventThrottle={50}
        {...props}
        onScroll={(event) => {
          onScroll?.(event);
          scrolled.emit();
        }}
      />
    </Scrolled>
  );
}

/** How many entries come and go together: more of them would hold up a frame. */
const pieceLength = 4;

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
  const onScrolled = useContext(Scrolled);
  const screen = useWindowDimensions().height;
  const list = useRef<ComponentRef<typeof View>>(null);
  const heights = useRef<Heights>(new Map());
  const pieces = piecesOf(items);
  const expected = pieces.map((piece) => piece.length * rowHeight);
  const beginning = partBetween(expected, 0, onScrolled ? screen : Number.POSITIVE_INFINITY);
  const [seen, setSeen] = useState({ from: items[0]?.id, part: beginning });
  // Another choice of entries begins at its beginning; on a page that tells nothing of its scrolling, all show.
  const { first, last, above, below } = onScrolled && seen.from === items[0]?.id ? seen.part : beginning;

  /** Draws a screen and a half on either side, and again only when less than half a screen of it is left. */
  const look = useEffectEvent((isOther = false) => {
    list.current?.measureInWindow((_x, top) => {
      const known = pieces.map((piece, i) => heights.current.get(idOf(piece)) ?? (expected[i] as number));
      const around = (screens: number) =>
        partBetween(known, -top - screens * screen, -top + (1 + screens) * screen);
      const needed = around(0.5);
      if (!isOther && needed.first >= first && needed.last <= last) return;
      startTransition(() => setSeen({ from: items[0]?.id, part: around(1.5) }));
    });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: other entries take other room, and more show on a larger screen
  useEffect(() => {
    if (onScrolled) look(true);
  }, [onScrolled, items, screen]);
  useEffect(() => onScrolled?.(() => look()), [onScrolled]);

  return (
    <View ref={list}>
      <View style={{ height: above }} />
      {pieces.slice(first, last).map((piece) => (
        <Piece entries={piece} heights={heights} key={idOf(piece)}>
          {children}
        </Piece>
      ))}
      <View style={{ height: below }} />
    </View>
  );
}

/** By the first entry of each piece that was drawn. */
type Heights = Map<string, number>;

type PieceProps<T> = { entries: readonly T[]; heights: RefObject<Heights>; children(entry: T): ReactNode };

function Piece<T extends Entry>({ entries, heights, children }: PieceProps<T>) {
  return (
    <View onLayout={({ nativeEvent }) => heights.current.set(idOf(entries), nativeEvent.layout.height)}>
      {entries.map((entry) => children(entry))}
    </View>
  );
}

const idOf = ([first]: readonly Entry[]) => first?.id ?? '';

function piecesOf<T>(items: readonly T[]): T[][] {
  const count = Math.ceil(items.length / pieceLength);
  return Array.from({ length: count }, (_, i) => items.slice(i * pieceLength, (i + 1) * pieceLength));
}

/** The pieces that lie between two heights of the list, and the room that the others take. */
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
