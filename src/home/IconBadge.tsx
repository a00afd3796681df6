import { StyleSheet, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { nb } from './homeColours';

export function IconBadge({ name }: { name: string }) {
  return (
    <View style={styles.badge}>
      <ShellIcon color={nb.primary} name={name} size={20} />
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    alignItems: 'center',
    backgroundColor: nb.primaryA10,
    borderRadius: 19,
    height: 38,
    justifyContent: 'center',
    width: 38,
  },
});
