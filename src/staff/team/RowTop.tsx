import { useJustAppeared } from '#/core/screen/useJustChanged';
import { StyleSheet, View } from '#/ui/kit';
import { usePageTop } from '#/ui/pageTop';

/** Stands in a row that opened, and brings it into sight: the row says whom the question in it is about. */
export function RowTop() {
  return <View ref={usePageTop(useJustAppeared(0))} style={styles.top} />;
}

const styles = StyleSheet.create({ top: { left: 0, position: 'absolute', top: 0 } });
