import { useLayoutEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from '#/ui/kit';
import { counterCells, rollMs, startDigits } from './rollingDigits';

type Props = { text: string; size?: number; color?: string };

/** An amount whose digits turn on drums to their new values. */
export function RollingAmount({ text, size = 44, color = '#fff' }: Props) {
  const [roll, setRoll] = useState(() => rollFrom('', text));
  if (roll.text !== text) setRoll(rollFrom(roll.text, text));
  const { cells, starts } = roll;
  const look = { color, fontSize: size, lineHeight: Math.round(size * 1.18) };
  return (
    <View accessibilityLabel={text} accessibilityRole="text" accessible style={styles.row}>
      {cells.map(({ ch, digit }, i) => {
        // Known by its distance from the right, a digit stays the same one when the amount grows.
        const fromRight = cells.length - 1 - i;
        return digit === null ? (
          <Character key={fromRight} look={look} text={ch} />
        ) : (
          <Drum digit={digit} fromRight={fromRight} key={fromRight} look={look} start={starts[i] ?? 0} />
        );
      })}
    </View>
  );
}

function rollFrom(before: string, text: string) {
  const cells = counterCells(text);
  return { text, cells, starts: startDigits(counterCells(before), cells) };
}

type Look = { color: string; fontSize: number; lineHeight: number };
type DrumProps = { digit: number; start: number; fromRight: number; look: Look };

/** The column of digits behind its window. Of the ten it has only those that pass by. */
function Drum({ digit, start, fromRight, look }: DrumProps) {
  const [turn] = useState(() => new Animated.Value(start));
  useLayoutEffect(() => {
    turn.setValue(start);
    const motion = Animated.timing(turn, {
      toValue: digit,
      duration: rollMs(fromRight),
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    });
    if (start !== digit) motion.start();
    return () => motion.stop();
  }, [turn, start, digit, fromRight]);

  const { fontSize, lineHeight } = look;
  const first = Math.min(start, digit);
  const passing = Array.from({ length: Math.abs(digit - start) + 1 }, (_, i) => first + i);
  const translateY = turn.interpolate({ inputRange: [0, 9], outputRange: [0, -9 * lineHeight] });
  return (
    <View style={[styles.window, { height: lineHeight, width: Math.round(fontSize * 0.6) }]}>
      <Animated.View style={{ marginTop: first * lineHeight, transform: [{ translateY }] }}>
        {passing.map((shown) => (
          <Character key={shown} look={look} text={`${shown}`} />
        ))}
      </Animated.View>
    </View>
  );
}

/** Its room is counted in points, so it doesn't follow the system's font scale. */
function Character({ text, look }: { text: string; look: Look }) {
  return (
    <Text allowFontScaling={false} style={[styles.character, look, { height: look.lineHeight }]}>
      {text.trim() ? text : '\u00a0'}
    </Text>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  window: { overflow: 'hidden' },
  character: { fontWeight: '900', includeFontPadding: false, textAlign: 'center' },
});
