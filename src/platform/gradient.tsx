import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet } from 'react-native';

export type GradientProps = {
  from: string;
  to: string;
  /** From left to right, and not from above to below. */
  across?: boolean;
};

/** Covers the ground of what it stands in, from one colour to another. */
export function Gradient({ from, to, across = false }: GradientProps) {
  const end = across ? { x: 1, y: 0 } : { x: 0, y: 1 };
  return (
    <LinearGradient colors={[from, to]} end={end} start={{ x: 0, y: 0 }} style={StyleSheet.absoluteFill} />
  );
}
