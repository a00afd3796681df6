import type { ReactElement } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, type TextStyle, type ViewStyle } from './kit';
import { ShellIcon } from './ShellIcon';
import { colours, font, quietGround, radius, space } from './theme';

type Parts = { button?: ViewStyle; text?: TextStyle };

/** How an area's buttons look: what all of them share, then what a kind and a small one add. */
export type ButtonLook<Kind extends string> = Required<Parts> & {
  kinds: Record<Kind, Parts>;
  small?: Parts;
  /** The opacity while pressed, and while disabled. */
  pressed: number;
  off: number;
  /** How many lines the text may take; on a single one it shrinks until it fits. */
  lines?: number;
};

type Props<Kind extends string> = {
  message: string;
  onPress?: () => void;
  disabled?: boolean;
  /** The command runs: the button shows it and takes no press. */
  busy?: boolean;
  /** Whether what it opens and closes is open. */
  expanded?: boolean;
  /** One of several choices: whether it is the one that holds. */
  selected?: boolean;
  /** The app's own look unless told otherwise. */
  look?: ButtonLook<Kind>;
  kind?: NoInfer<Kind>;
  small?: boolean;
  /** By its name it is drawn as the text is. */
  icon?: string | ReactElement;
  /** What a screen reader says instead of the text; a plain `accessibilityLabel` stays as it is. */
  accessibilityMessage?: string;
  accessibilityLabel?: string;
};

/** What a finger needs, however low the button is. */
const TOUCH_HEIGHT = 44;

export function Button<Kind extends string = keyof typeof appLook.kinds>(props: Props<Kind>) {
  const { message, onPress, disabled = false, busy = false, small = false, icon, accessibilityLabel } = props;
  const { expanded, selected } = props;
  const look: ButtonLook<string> = props.look ?? appLook;
  const added = [props.kind && look.kinds[props.kind], small && look.small].filter((parts) => !!parts);
  const ground = StyleSheet.flatten([look.button, ...added.map(({ button }) => button)]);
  const text = StyleSheet.flatten([look.text, ...added.map((parts) => parts.text)]);
  const beyond = Math.max(0, TOUCH_HEIGHT - Number(ground.minHeight)) / 2;
  const off = disabled || busy;
  return (
    <Pressable
      accessibilityLabel={accessibilityLabel}
      accessibilityMessage={accessibilityLabel ? undefined : (props.accessibilityMessage ?? message)}
      accessibilityRole="button"
      accessibilityState={{ busy, disabled: off, expanded, selected }}
      disabled={off}
      hitSlop={{ bottom: beyond, top: beyond }}
      onPress={onPress}
      style={({ pressed }) => [ground, pressed && { opacity: look.pressed }, off && { opacity: look.off }]}
    >
      {busy ? (
        <ActivityIndicator color={text.color} />
      ) : (
        <>
          {typeof icon === 'string' ? <ShellIcon color={String(text.color)} name={icon} size={18} /> : icon}
          <Text
            adjustsFontSizeToFit={look.lines === 1}
            message={message}
            numberOfLines={look.lines}
            style={text}
          />
        </>
      )}
    </Pressable>
  );
}

const appLook = {
  button: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    justifyContent: 'center',
    minHeight: 48,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  text: { color: '#fff', flexShrink: 1, fontSize: font.body, fontWeight: '700', textAlign: 'center' },
  kinds: {
    main: {},
    quiet: { button: quietGround, text: { color: colours.text } },
    danger: { button: { backgroundColor: '#b91c1c' } },
    /** Opens a harsh step from a row of a list, where a full red would outshine all else. */
    quietDanger: { button: quietGround, text: { color: colours.danger } },
  },
  pressed: 0.8,
  off: 0.5,
} satisfies ButtonLook<'main' | 'quiet' | 'danger' | 'quietDanger'>;
