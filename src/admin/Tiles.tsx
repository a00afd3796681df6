import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

export type Tile = { caption: string; value: string; note?: string; colour?: string };

/** Figures side by side, two to a row unless told otherwise. */
export function Tiles({ tiles, inRow = 2 }: { tiles: Tile[]; inRow?: 2 | 3 }) {
  return (
    <View style={styles.tiles}>
      {tiles.map(({ caption, value, note, colour = colours.text }) => (
        <View accessible key={caption} style={[styles.tile, inRow === 3 && styles.third]}>
          <Text message={caption} style={smallPrint} />
          <Written adjustsFontSizeToFit numberOfLines={1} style={[styles.value, { color: colour }]}>
            {value}
          </Written>
          {note ? <Text message={note} style={smallPrint} /> : null}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  tile: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexBasis: '46%',
    flexGrow: 1,
    gap: 2,
    padding: space.m,
  },
  third: { flexBasis: '28%' },
  /** At the same height as beside it, where a caption takes two lines. */
  value: { fontSize: font.title, fontWeight: '800', marginTop: 'auto' },
});
