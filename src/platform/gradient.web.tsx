import { StyleSheet, View } from 'react-native';
import type { GradientProps } from './gradient';

/** The browser needs no measuring for it. */
export function Gradient({ from, to, across = false }: GradientProps) {
  const direction = across ? 'to right' : 'to bottom';
  const ground = { backgroundImage: `linear-gradient(${direction}, ${from}, ${to})` } as object;
  return <View style={[StyleSheet.absoluteFill, ground]} />;
}
