import { Pressable, StyleSheet } from '#/ui/kit';
import { InkIcon } from '../look/ShopIcon';
import { ShopText } from '../look/ShopText';
import { shopColors, shopTones } from '../look/shopColors';
import type { ShopIconName } from '../look/shopIconPaths';

type Props = {
  label: string;
  onPress(): void;
  disabled?: boolean;
  tone?: 'outline' | 'green' | 'red' | 'blue';
  icon?: ShopIconName;
  small?: boolean;
};

/** A button for a busy counter: large enough for a hand that doesn't aim. */
export function DeskButton({ label, onPress, disabled = false, tone = 'outline', icon, small }: Props) {
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        styles[tone],
        small && styles.small,
        pressed && styles.pressed,
        disabled && styles.off,
      ]}
    >
      {icon ? <InkIcon name={icon} size={small ? 20 : 26} /> : null}
      <ShopText message={label} style={[styles.text, small && styles.smallText]} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    borderRadius: 16,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 10,
    justifyContent: 'center',
    minHeight: 64,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  small: { minHeight: 52, paddingHorizontal: 18 },
  outline: { borderColor: shopColors.border },
  green: { backgroundColor: shopColors.green, borderColor: 'transparent' },
  red: { backgroundColor: shopColors.red, borderColor: 'transparent' },
  blue: { backgroundColor: shopTones.blue, borderColor: 'transparent' },
  pressed: { opacity: 0.75 },
  off: { opacity: 0.45 },
  text: { color: shopColors.text, flexShrink: 1, fontSize: 19, fontWeight: '800', textAlign: 'center' },
  smallText: { fontSize: 16 },
});
