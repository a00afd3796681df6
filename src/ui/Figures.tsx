import type { ReactNode } from 'react';
import { useInCard } from './Card';
import { type StyleProp, StyleSheet, Text, type TextProps, View, type ViewStyle } from './kit';
import { colours, font, radius, smallPrint, space } from './theme';
import { Written } from './Written';

export type FigureContent = {
  caption: string;
  /** What stands in the places that the caption keeps in braces. */
  values?: TextProps['values'];
  value: string | number;
  /** More about it: a text, or a look of the area's own. */
  note?: ReactNode;
  colour?: string;
  /** Stands before the caption. */
  sign?: ReactNode;
};

type FigureLook = {
  /** A card of its own on the page, and a box within a card, unless told otherwise. */
  ground?: keyof typeof grounds;
  size?: 'body' | 'strong' | 'title' | 'hero';
  /** The caption has little room. */
  isDense?: boolean;
  /** The caption is written so, and not a short name as “IVA” is. */
  isInCapitals?: boolean;
  /** In the middle, and above its caption. */
  isCentred?: boolean;
  /** Keeps its size whatever the system's font scale. */
  isFixed?: boolean;
};

type Props = FigureContent &
  FigureLook & {
    /** Its place among others. */
    style?: StyleProp<ViewStyle>;
  };

/** A figure under its caption. A screen reader says both at once. */
export function Figure({ caption, values, value, note, colour = colours.text, sign, ...look }: Props) {
  const isInCard = useInCard();
  const { ground = isInCard ? 'box' : 'card', size = 'title', isDense, isCentred, isFixed, style } = look;
  const { isInCapitals = inCapitals({ caption }) } = look;
  const text = { maxFontSizeMultiplier: isFixed ? 1 : undefined };
  const middle = isCentred && styles.middle;
  return (
    <View accessible style={[styles.figure, grounds[ground], isCentred && styles.centred, style]}>
      <View style={styles.caption}>
        {sign}
        <Text
          {...text}
          message={caption}
          style={[isInCapitals ? styles.capitals : isDense ? styles.tiny : smallPrint, styles.words, middle]}
          values={values}
        />
      </View>
      <Written
        {...text}
        adjustsFontSizeToFit
        minimumFontScale={0.6}
        numberOfLines={1}
        style={[styles.value, { color: colour, fontSize: font[size] }, middle]}
      >
        {String(value)}
      </Written>
      {typeof note === 'string' ? <Text {...text} message={note} style={smallPrint} /> : note}
    </View>
  );
}

const inCapitals = ({ caption }: Pick<FigureContent, 'caption'>) => caption === caption.toUpperCase();

type RowProps = FigureLook & { figures: FigureContent[]; inRow?: 2 | 3 };

/** Figures side by side, two to a row unless told otherwise. */
export function Figures({ figures, inRow = 2, ...look }: RowProps) {
  return (
    <View style={styles.row}>
      {figures.map((figure) => (
        <Figure
          isInCapitals={figures.every(inCapitals)}
          {...look}
          {...figure}
          key={figure.caption}
          style={inRow === 3 && styles.third}
        />
      ))}
    </View>
  );
}

const tile: ViewStyle = { borderRadius: radius.medium, padding: space.m };

const grounds = StyleSheet.create({
  card: { ...tile, backgroundColor: colours.card },
  box: { ...tile, backgroundColor: colours.raised },
  none: {},
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  third: { flexBasis: '28%' },
  figure: { flexBasis: '45%', flexGrow: 1, gap: 2 },
  /** Read after its caption all the same. */
  centred: { alignItems: 'center', flexDirection: 'column-reverse', justifyContent: 'flex-end' },
  middle: { marginTop: 0, textAlign: 'center' },
  caption: { alignItems: 'center', flexDirection: 'row', gap: 6 },
  words: { flexShrink: 1 },
  tiny: { color: colours.muted, fontSize: font.tiny },
  capitals: { color: colours.muted, fontSize: font.tiny, fontWeight: '700' },
  /** At the same height as beside it, where a caption takes two lines. */
  value: { fontWeight: '800', marginTop: 'auto' },
});
