import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Pressable, StyleSheet, View, type ViewStyle } from '#/ui/kit';
import type { Direction } from './pulse';

/** Which way a figure went last; `seq` tells two moves of the same kind apart. */
export type PulseSignal = { tone: Direction | null; seq: number };

export const noPulse: PulseSignal = { tone: null, seq: 0 };

export const toneColors: Record<Direction, { border: string; glow: string }> = {
  up: { border: '#23c483', glow: 'rgba(35,196,131,0.18)' },
  down: { border: '#e5484d', glow: 'rgba(229,72,77,0.18)' },
};

export const TONE_MS = 7_000;
export const THUMP_BEATS = 4;
export const thumpMs = { hit: 120, rest: 520, out: 900 };

type Props = {
  signal: PulseSignal;
  /** Where a press leads, and what stands in the box, for a screen reader. */
  label: string;
  value?: string;
  onPress?: () => void;
  outerStyle?: ViewStyle;
  innerStyle?: ViewStyle;
  /** Gets the colour for the figure while it is lit. */
  children(color?: string): ReactNode;
};

/** The frame of a figure: when that moves it beats like a heart and glows, green or red. */
export function LivePulseBox({ signal, label, value, onPress, outerStyle, innerStyle, children }: Props) {
  const [strength] = useState(() => new Animated.Value(0));
  const [faded, setFaded] = useState<PulseSignal>(noPulse);
  useEffect(() => {
    if (!signal.tone) return;
    strength.setValue(0);
    const motion = thump(strength);
    motion.start();
    const timer = setTimeout(() => setFaded(signal), TONE_MS);
    return () => {
      motion.stop();
      clearTimeout(timer);
    };
  }, [signal, strength]);

  const lit = signal === faded ? null : signal.tone;
  const { border, glow } = toneColors[lit ?? 'up'];
  const scale = strength.interpolate({ inputRange: [0, 1], outputRange: [1, 1.04] });
  return (
    <Animated.View style={{ transform: [{ scale }] }}>
      <View style={outerStyle}>
        <Animated.View
          style={[styles.glow, { backgroundColor: glow, borderColor: border, opacity: strength }]}
        />
        <Pressable
          accessibilityMessage={label}
          accessibilityRole="button"
          accessibilityValue={{ text: value }}
          onPress={onPress}
          style={innerStyle}
        >
          {children(lit ? border : undefined)}
        </Pressable>
      </View>
    </Animated.View>
  );
}

function thump(strength: Animated.Value): Animated.CompositeAnimation {
  const to = (toValue: number, duration: number) =>
    Animated.timing(strength, { toValue, duration, useNativeDriver: true });
  const { hit, rest, out } = thumpMs;
  const beats = Array.from({ length: THUMP_BEATS }, () => [
    to(1, hit),
    to(0.5, hit),
    to(1, hit),
    to(0.3, rest),
  ]);
  const pause = TONE_MS - THUMP_BEATS * (3 * hit + rest) - out;
  return Animated.sequence([...beats.flat(), Animated.delay(pause), to(0, out)]);
}

const styles = StyleSheet.create({
  glow: {
    borderRadius: 16,
    borderWidth: 1.5,
    bottom: 0,
    left: 0,
    pointerEvents: 'none',
    position: 'absolute',
    right: 0,
    top: 0,
  },
});
