import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

type Props = {
  figures: { label: string; value: string }[];
  /** How many stand side by side; all of them, unless told. */
  inLine?: number;
};

/** Each figure under its name. */
export function Figures({ figures, inLine = figures.length }: Props) {
  return (
    <View style={styles.figures}>
      {figures.map(({ label, value }) => (
        <View accessible key={label} style={[styles.figure, { flexBasis: `${Math.floor(92 / inLine)}%` }]}>
          <Text message={label} style={smallPrint} />
          <Written adjustsFontSizeToFit minimumFontScale={0.6} numberOfLines={1} style={styles.value}>
            {value}
          </Written>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  figure: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexGrow: 1,
    gap: 2,
    justifyContent: 'space-between',
    padding: space.m,
  },
  value: { color: colours.text, fontSize: font.title, fontWeight: '800' },
});
