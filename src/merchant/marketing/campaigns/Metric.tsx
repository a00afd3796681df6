import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

type Props = { icon: string; label: string; value: string; big?: boolean };

/** One figure of the campaigns. */
export function Metric({ icon, label, value, big = false }: Props) {
  return (
    <View style={[styles.tile, big && styles.bigTile]}>
      <View style={styles.name}>
        <ShellIcon color={colours.accentText} name={icon} size={big ? 18 : 15} />
        <Text message={label} style={styles.label} />
      </View>
      <Written adjustsFontSizeToFit numberOfLines={1} style={[styles.value, big && styles.bigValue]}>
        {value}
      </Written>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    backgroundColor: colours.raised,
    borderRadius: radius.small,
    flexBasis: '46%',
    flexGrow: 1,
    gap: 2,
    justifyContent: 'space-between',
    padding: space.s,
  },
  bigTile: { borderRadius: radius.medium, padding: space.m },
  name: { alignItems: 'center', flexDirection: 'row', gap: 6 },
  label: { color: colours.muted, flexShrink: 1, fontSize: font.small },
  value: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  bigValue: { fontSize: font.title, fontWeight: '800' },
});
