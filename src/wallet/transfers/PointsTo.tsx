import { grouped } from '#/core/formats/money';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

/** How many points, and for whom. */
export function PointsTo({ points, name }: { points: string; name: string }) {
  return (
    <View style={styles.both}>
      <Text style={styles.points}>{grouped(BigInt(points))} punti</Text>
      <Written accessibilityRole="header" style={styles.name}>
        {name}
      </Written>
    </View>
  );
}

const styles = StyleSheet.create({
  both: { gap: space.xs },
  points: { color: colours.text, fontSize: 34, fontWeight: '800', lineHeight: 42 },
  name: { color: colours.text, fontSize: font.title, fontWeight: '700' },
});
