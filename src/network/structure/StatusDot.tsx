import type { NetworkPerson } from '#/member/networkFormat';
import { StyleSheet, View } from '#/ui/kit';
import { networkStatus } from '../networkStatus';

type Props = { status?: NetworkPerson['status']; left: number; top: number };

/** Whether somebody in a graph is active. */
export function StatusDot({ status, left, top }: Props) {
  return (
    <View
      accessibilityMessage={status ? networkStatus[status] : 'Attività non disponibile'}
      accessibilityRole="image"
      accessible
      style={[styles.dot, { left, top }, status === 'active' && styles.active]}
    />
  );
}

const styles = StyleSheet.create({
  dot: { backgroundColor: '#676c78', borderRadius: 3, height: 6, position: 'absolute', width: 6 },
  active: { backgroundColor: '#23c483' },
});
