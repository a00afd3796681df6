import { useJustAppeared } from '#/core/screen/useJustChanged';
import { StyleSheet, View } from './kit';
import { usePageTop } from './pageTop';

/** Stands in a row or card in which something has opened, and brings it into sight: its head says what that is about. */
export function RowTop() {
  return <View ref={usePageTop(useJustAppeared(0))} style={styles.top} />;
}

const styles = StyleSheet.create({ top: { left: 0, position: 'absolute', top: 0 } });
