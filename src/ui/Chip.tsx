import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text } from './kit';
import { colours, font, radius, space } from './theme';

type Props = {
  /** As a screen reader says it. */
  spoken: string;
  selected: boolean;
  disabled?: boolean;
  onPress(): void;
  /** The text. */
  children: ReactNode;
};

/** One of several choices that stand side by side. */
export function Chip({ spoken, selected, disabled = false, onPress, children }: Props) {
  return (
    <Pressable
      accessibilityLabel={spoken}
      accessibilityRole="button"
      accessibilityState={{ selected, disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.chip, selected && styles.selected, disabled && styles.off]}
    >
      <Text numberOfLines={1} style={[styles.text, selected && styles.selectedText]}>
        {children}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    justifyContent: 'center',
    maxWidth: 260,
    minHeight: 44,
    paddingHorizontal: space.l,
  },
  selected: { backgroundColor: colours.accent },
  off: { opacity: 0.5 },
  text: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  selectedText: { color: '#fff' },
});
