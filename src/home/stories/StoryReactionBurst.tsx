import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from '#/ui/kit';
import type { Particle } from './burst';

export type Burst = {
  key: number;
  emoji: string;
  /** Where it begins, from the left of the bar. */
  originX: number;
  particles: Particle[];
};

type Props = { bursts: Burst[]; onDone(burst: number, particle: number): void };

/** An emoji of the phone's is wider than its font size, and a text is cut off at its edges. */
const emojiWidth = 44;

/** Emoji that fly up from the reactions' buttons. */
export function StoryReactionBurst({ bursts, onDone }: Props) {
  return (
    <View accessibilityElementsHidden importantForAccessibility="no-hide-descendants" style={styles.layer}>
      {bursts.map(({ key, emoji, originX, particles }) =>
        particles.map((particle) => (
          <Flying
            emoji={emoji}
            key={`${key} ${particle.id}`}
            left={originX - emojiWidth / 2}
            onDone={() => onDone(key, particle.id)}
            particle={particle}
          />
        )),
      )}
    </View>
  );
}

type FlyingProps = { emoji: string; left: number; particle: Particle; onDone(): void };

function Flying({ emoji, left, particle, onDone }: FlyingProps) {
  const { dx, rise, duration, delay, scale, tilt } = particle;
  const [way] = useState(() => new Animated.Value(0));
  const done = useEffectEvent(onDone);
  useEffect(() => {
    const flight = Animated.timing(way, {
      toValue: 1,
      duration,
      delay,
      easing: Easing.out(Easing.quad),
      useNativeDriver: true,
    });
    flight.start(({ finished }) => finished && done());
    return () => flight.stop();
  }, [way, duration, delay]);

  const along = (outputRange: number[] | string[], inputRange = [0, 1]) =>
    way.interpolate({ inputRange, outputRange });
  const flying = {
    opacity: along([0, 1, 1, 0], [0, 0.08, 0.7, 1]),
    transform: [
      { translateY: along([0, -rise]) },
      { translateX: along([0, dx]) },
      { scale: along([0.4, scale, scale * 1.12], [0, 0.15, 1]) },
      { rotate: along(['0deg', `${tilt}deg`]) },
    ],
  };
  return <Animated.Text style={[styles.emoji, { left }, flying]}>{emoji}</Animated.Text>;
}

const styles = StyleSheet.create({
  layer: { bottom: 46, height: 0, left: 0, pointerEvents: 'none', position: 'absolute', right: 0 },
  emoji: {
    bottom: 0,
    color: '#fff',
    fontSize: 30,
    position: 'absolute',
    textAlign: 'center',
    width: emojiWidth,
  },
});
