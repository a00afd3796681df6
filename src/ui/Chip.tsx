import type { ReactNode } from 'react';
import { Pressable, Text, type TextStyle, type ViewStyle } from './kit';
import { colours, font, quietGround, radius, solid, space } from './theme';

/** How an area's chips look, and what the chosen one adds. */
export type ChipLook = {
  chip: ViewStyle;
  text: TextStyle;
  chosen: { chip: ViewStyle; text: TextStyle };
  /** The opacity while pressed, and while disabled. */
  pressed: number;
  off: number;
  /** How many lines the text may take; one, unless told. */
  lines?: number;
};

type Props = {
  /** The text, unless it has several parts: those are `children`, and `spoken` says them. */
  message?: string;
  /** In place of `message`, what is left as it is: the name of a person, of a store. */
  name?: string;
  spoken?: string;
  children?: ReactNode;
  selected: boolean;
  /** One of a group ("radio", "tab"), or ticked by itself ("checkbox"); a button unless told otherwise. */
  role?: 'button' | 'tab' | 'radio' | 'checkbox';
  disabled?: boolean;
  onPress(): void;
  /** The app's own look unless told otherwise. */
  look?: ChipLook;
};

/** One of several choices that stand side by side. */
export function Chip({ message, name, spoken = name, children, look = chipLook, ...props }: Props) {
  const { selected, role = 'button', disabled = false, onPress } = props;
  const isChosen = role === 'button' || role === 'tab';
  return (
    <Pressable
      accessibilityLabel={spoken}
      accessibilityMessage={message}
      accessibilityRole={role}
      accessibilityState={isChosen ? { disabled, selected } : { disabled, checked: selected }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        look.chip,
        selected && look.chosen.chip,
        pressed && { opacity: look.pressed },
        disabled && { opacity: look.off },
      ]}
    >
      <Text
        message={message}
        numberOfLines={look.lines ?? 1}
        style={[look.text, selected && look.chosen.text]}
      >
        {/* biome-ignore lint/complexity/noUselessFragments: the kit translates only what stands in none */}
        {name === undefined ? children : <>{name}</>}
      </Text>
    </Pressable>
  );
}

export const chipLook: ChipLook = {
  chip: {
    ...quietGround,
    borderRadius: radius.round,
    justifyContent: 'center',
    maxWidth: 260,
    minHeight: 44,
    paddingHorizontal: space.l,
  },
  text: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  chosen: { chip: solid(colours.accent), text: { color: '#fff' } },
  pressed: 0.8,
  off: 0.5,
};

/** For codes, which are written small. */
export const capitalised = (look: ChipLook): ChipLook => ({
  ...look,
  text: { ...look.text, textTransform: 'capitalize' },
});

export const codeChip = capitalised(chipLook);

/** For choices that take a line each. */
export const lineChip: ChipLook = {
  chip: {
    ...quietGround,
    borderRadius: radius.small,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
  },
  text: { color: colours.text, fontSize: font.small, fontWeight: '600' },
  chosen: { chip: solid(colours.accent), text: { color: '#fff' } },
  pressed: 0.8,
  off: 0.5,
  lines: 2,
};
