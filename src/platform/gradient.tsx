import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet } from 'react-native';

export type GradientProps = { from: string; to: string };

/** Covers the ground of what it stands in, from one colour above to another below. */
export function Gradient({ from, to }: GradientProps) {
  return <LinearGradient colors={[from, to]} style={StyleSheet.absoluteFill} />;
}
