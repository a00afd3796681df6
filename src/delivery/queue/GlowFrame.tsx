import { type ReactNode, useEffect, useState } from 'react';
import type { Glow } from '#/drivers/runs/deliveries';
import { useReducedMotion } from '#/platform/reducedMotion';
import { Animated, Easing, StyleSheet, View } from '#/ui/kit';
import { radius } from '#/ui/theme';

const looks = {
  waiting: { edge: '#9aa3b273', halo: '#9aa3b21a' },
  accepted: { edge: '#f59e0b', halo: '#f59e0b38' },
  transit: { edge: '#22d3ee', halo: '#22d3ee33' },
  late: { edge: '#ef4444', halo: '#ef44444d' },
};

/** Draws the eye to a run by how it stands; around one that is late it pulses. */
export function GlowFrame({ glow, children }: { glow: Glow; children: ReactNode }) {
  const isStill = useReducedMotion();
  const strength = usePulse(glow === 'late' && !isStill);
  if (glow === 'off') return children;
  const { edge, halo } = looks[glow];
  return (
    <View style={[styles.frame, { borderColor: edge }]}>
      <Animated.View style={[styles.halo, { backgroundColor: halo, opacity: strength }]} />
      {children}
    </View>
  );
}

function usePulse(isOn: boolean) {
  const [strength] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!isOn) return;
    const to = (toValue: number) =>
      Animated.timing(strength, {
        toValue,
        duration: 700,
        easing: Easing.inOut(Easing.ease),
        useNativeDriver: true,
      });
    const pulse = Animated.loop(Animated.sequence([to(0.35), to(1)]));
    pulse.start();
    return () => {
      pulse.stop();
      strength.setValue(1);
    };
  }, [isOn, strength]);
  return strength;
}

const styles = StyleSheet.create({
  frame: { borderRadius: radius.large + 4, borderWidth: 1.5, padding: 4 },
  halo: {
    borderRadius: radius.large + 2,
    bottom: 0,
    left: 0,
    pointerEvents: 'none',
    position: 'absolute',
    right: 0,
    top: 0,
  },
});
