import { Heading } from './Card';
import { StyleSheet, View } from './kit';
import { ShellIcon } from './ShellIcon';
import { colours, space } from './theme';

/** The name of a card of figures, with its sign. */
export function IconHeading({ icon, message }: { icon: string; message: string }) {
  return (
    <View style={styles.heading}>
      <ShellIcon color={colours.brand} name={icon} />
      <Heading message={message} />
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { alignItems: 'center', flexDirection: 'row', gap: space.s },
});
