import { Pressable, StyleSheet } from '#/ui/kit';
import { InkIcon } from './ShopIcon';
import { ShopText } from './ShopText';
import { shopColors, shopTones } from './shopColors';
import type { ShopIconName } from './shopIconPaths';
import { shopStyles } from './shopStyles';

type Props = {
  label: string;
  onPress?(): void;
  disabled?: boolean;
  tone?: 'outline' | 'red' | 'green' | 'blue';
  icon?: ShopIconName;
  /** Four of these fit into one row. */
  small?: boolean;
};

export function ShopButton({ label, onPress, disabled = false, tone = 'outline', icon, small }: Props) {
  return (
    <Pressable
      accessibilityLabel={label}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      hitSlop={small ? 5 : undefined}
      onPress={onPress}
      style={({ pressed }) => [
        shopStyles.button,
        small && shopStyles.small,
        tone !== 'outline' && styles[tone],
        pressed && styles.pressed,
        disabled && styles.off,
      ]}
    >
      {icon ? <InkIcon name={icon} /> : null}
      <ShopText numberOfLines={1} style={[shopStyles.buttonText, small && styles.smallText]}>
        {label}
      </ShopText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  red: { backgroundColor: shopColors.red, borderColor: 'transparent' },
  green: { backgroundColor: shopColors.green, borderColor: 'transparent' },
  blue: { backgroundColor: shopTones.blue, borderColor: 'transparent' },
  pressed: { opacity: 0.8 },
  off: { opacity: 0.45 },
  smallText: { fontSize: 14 },
});
