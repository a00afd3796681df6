import { useForeground } from '#/core/screen/useForeground';
import { StyleSheet, View } from './kit';
import { Logo } from './Logo';
import { colours } from './theme';

/**
 * Keeps what is on screen out of the system's list of recent apps. It lies over the content: of views that are not
 * displayed the phone forgets how far they were scrolled.
 */
export function RecentsCover() {
  const active = useForeground();
  if (active) return null;
  return (
    <View style={[StyleSheet.absoluteFill, styles.cover]}>
      <Logo size={40} />
    </View>
  );
}

const styles = StyleSheet.create({
  cover: { alignItems: 'center', backgroundColor: colours.ground, justifyContent: 'center' },
});
