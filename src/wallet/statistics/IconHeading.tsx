import { Heading as PlainHeading } from '#/ui/Card';
import { StyleSheet, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { space } from '#/ui/theme';

/** The name of a card of figures, with its sign. */
export function Heading({ icon, message }: { icon: string; message: string }) {
  return (
    <View style={styles.heading}>
      <ShellIcon color="#e61e4b" name={icon} />
      <PlainHeading message={message} />
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { alignItems: 'center', flexDirection: 'row', gap: space.s },
});
