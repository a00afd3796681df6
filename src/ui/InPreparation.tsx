import { StyleSheet, Text, View } from './kit';
import { ShellIcon } from './ShellIcon';
import { colours, font, radius, space } from './theme';

/** The place of a part of the app that is still being built. */
export function InPreparation({ title, icon }: { title: string; icon: string }) {
  return (
    <View style={styles.place}>
      <View style={styles.disc}>
        <ShellIcon color={colours.muted} name={icon} size={30} />
      </View>
      <Text accessibilityRole="header" message={title} style={styles.title} />
      <Text message="In preparazione (sezione)" style={styles.text} />
    </View>
  );
}

const styles = StyleSheet.create({
  place: { alignItems: 'center', gap: space.s, paddingHorizontal: space.xl, paddingVertical: 96 },
  disc: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.round,
    height: 72,
    justifyContent: 'center',
    marginBottom: space.s,
    width: 72,
  },
  title: { color: colours.text, fontSize: font.title, fontWeight: '700' },
  text: { color: colours.muted, fontSize: font.body },
});
