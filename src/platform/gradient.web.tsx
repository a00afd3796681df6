import { StyleSheet, View } from 'react-native';
import type { GradientProps } from './gradient';

/** The browser needs no measuring for it. */
export function Gradient({ from, to }: GradientProps) {
  const ground = { backgroundImage: `linear-gradient(${from}, ${to})` } as object;
  return <View style={[StyleSheet.absoluteFill, ground]} />;
}
