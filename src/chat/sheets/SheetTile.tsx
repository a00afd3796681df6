import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';

type Props = {
  icon: string;
  /** "#" and six digits. */
  color: string;
  label: string;
  hint?: string;
  onPress(): void;
  disabled?: boolean;
  active?: boolean;
};

/** One thing to do, in a sheet of the chat. */
export function SheetTile({
  icon,
  color,
  label,
  hint = '',
  onPress,
  disabled = false,
  active = false,
}: Props) {
  const { t } = useAppPreferences();
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="button"
      accessibilityState={{ disabled, selected: active }}
      accessibilityValue={{ text: t(hint) }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.tile, active && { borderColor: color }, disabled && styles.off]}
    >
      <View style={[styles.icon, { backgroundColor: `${color}26`, borderColor: `${color}66` }]}>
        <ShellIcon color={color} name={icon} size={20} />
      </View>
      <View style={styles.about}>
        <Text message={label} numberOfLines={1} style={styles.label} />
        {hint ? <Text message={hint} numberOfLines={2} style={smallPrint} /> : null}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 60,
    padding: space.s,
  },
  off: { opacity: 0.45 },
  icon: {
    alignItems: 'center',
    borderRadius: radius.small,
    borderWidth: 1,
    height: 40,
    justifyContent: 'center',
    width: 40,
  },
  about: { flex: 1, gap: 1 },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
