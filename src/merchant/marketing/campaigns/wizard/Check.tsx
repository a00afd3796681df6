import { Pressable, StyleSheet, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours } from '#/ui/theme';

/** A box to tick. */
export function Check({ on, onPress, label }: { on: boolean; onPress(): void; label: string }) {
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="checkbox"
      accessibilityState={{ checked: on }}
      hitSlop={10}
      onPress={onPress}
    >
      <CheckMark on={on} />
    </Pressable>
  );
}

/** The box alone, where the whole line around it can be pressed. */
export function CheckMark({ on }: { on: boolean }) {
  return (
    <View style={[styles.box, on && styles.on]}>
      {on ? <ShellIcon color="#ffffff" name="Check" size={18} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    borderColor: colours.muted,
    borderRadius: 8,
    borderWidth: 2,
    height: 28,
    justifyContent: 'center',
    width: 28,
  },
  on: { backgroundColor: '#15803d', borderColor: '#15803d' },
});
