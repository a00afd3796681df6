import { Pressable, StyleSheet } from '#/ui/kit';
import { ShopText } from './ShopText';
import { shopColors } from './shopColors';

type Props = { label: string; selected: boolean; disabled?: boolean; onPress(): void };

/** One of several choices that stand side by side. */
export function ShopChip({ label, selected, disabled = false, onPress }: Props) {
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="button"
      accessibilityState={{ disabled, selected }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.chip,
        selected && styles.selected,
        pressed && styles.pressed,
        disabled && styles.off,
      ]}
    >
      <ShopText message={label} numberOfLines={1} style={[styles.text, selected && styles.selectedText]} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    alignItems: 'center',
    borderColor: shopColors.border,
    borderRadius: 999,
    borderWidth: 1,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: 18,
  },
  selected: { backgroundColor: shopColors.red, borderColor: shopColors.red },
  pressed: { opacity: 0.8 },
  off: { opacity: 0.45 },
  text: { color: shopColors.text, fontSize: 14, fontWeight: '700' },
  selectedText: { color: '#fff' },
});
