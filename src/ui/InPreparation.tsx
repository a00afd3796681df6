import { StyleSheet, Text, View } from './kit';
import { useNativeBack } from './NativeBack';
import { SectionHead } from './SectionHead';
import { ShellIcon } from './ShellIcon';
import { colours, font, radius, space } from './theme';

type Props = {
  title: string;
  icon: string;
  /** The way back, when the place has to bring its own. */
  onBack?(): void;
};

/** The place of a part of the app that is still being built. */
export function InPreparation({ title, icon, onBack }: Props) {
  useNativeBack(onBack !== undefined, () => onBack?.(), 20);
  return (
    <>
      {onBack ? <SectionHead onBack={onBack} /> : null}
      <Place icon={icon} title={title} />
    </>
  );
}

function Place({ title, icon }: Omit<Props, 'onBack'>) {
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
