/*
 * Draws a pressable row with an icon on a coloured tile, a label, an optional detail and a
 * chevron. The label is either a message of the app or a name shown as written, and the same
 * choice decides what a screen reader is given.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

const blue = '#2563eb';

/** The ground under each icon. */
const grounds: Record<string, string> = {
  Chat: blue,
  Phone: '#15803d',
  Clock: blue,
  Refresh: '#7c3aed',
};

type Props = {
  icon: string;
  /** The ground under the icon, when it tells something. */
  colour?: string;
  message?: string;
  /** A name in place of the message. */
  name?: string;
  detail?: string;
  disabled?: boolean;
  onPress(): void;
};

/** A way on from a driver's page. */
export function DriverRow({
  icon,
  colour,
  message,
  name = '',
  detail = '',
  disabled = false,
  onPress,
}: Props) {
  const { t } = useAppPreferences();
  // A message wins over a name, and an empty message counts as none. The detail is translated by
  // hand for accessibilityValue, which takes finished text. The tile's ground is the given colour,
  // else the one listed for the icon, else the accent: 'Clock' without a colour turns blue, 'Bike'
  // gets the accent.
  return (
    <Pressable
      accessibilityLabel={message ? undefined : name}
      accessibilityMessage={message}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      accessibilityValue={{ text: t(detail) }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, disabled && styles.off]}
    >
      <View style={[styles.tile, { backgroundColor: colour ?? grounds[icon] ?? colours.accent }]}>
        <ShellIcon color="#ffffff" name={icon} />
      </View>
      <View style={styles.words}>
        {message ? (
          <Text message={message} style={styles.label} />
        ) : (
          <Written style={styles.label}>{name}</Written>
        )}
        {detail ? <Text message={detail} style={smallPrint} /> : null}
      </View>
      <ShellIcon color={colours.muted} name="ChevronRight" size={18} />
    </Pressable>
  );
}

/**
 * The words take up the width that is left, which keeps the chevron at the right edge. The minimum
 * height keeps rows without a detail from shrinking below 64.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 64,
    padding: space.m,
  },
  off: { opacity: 0.5 },
  tile: {
    alignItems: 'center',
    borderRadius: radius.medium,
    height: 40,
    justifyContent: 'center',
    width: 40,
  },
  words: { flex: 1, gap: 2 },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
