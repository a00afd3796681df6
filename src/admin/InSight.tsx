import type { ReactNode } from 'react';
import { useJustAppeared } from '#/core/screen/useJustChanged';
import { StyleSheet, View } from '#/ui/kit';
import { usePageTop } from '#/ui/pageTop';
import { space } from '#/ui/theme';

/** Comes to the top of the page when it appears: the button that called for it may stand far below. */
export function InSight({ children }: { children: ReactNode }) {
  const part = usePageTop(useJustAppeared(0));
  return (
    <View ref={part} style={styles.part}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ part: { gap: space.m } });
