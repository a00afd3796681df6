import type { ReactNode } from 'react';
import { useJustAppeared } from '#/core/screen/useJustChanged';
import { StyleSheet, View } from './kit';
import { usePageTop } from './pageTop';
import { space } from './theme';

type Props = {
  /** What it was called for: for another it comes again. */
  called?: object;
  children: ReactNode;
};

/** Comes to the top of the page when it appears: the button that called for it may stand far below. */
export function InSight({ called, children }: Props) {
  const isNew = useJustAppeared(0);
  const part = usePageTop(isNew || called);
  return (
    <View ref={part} style={styles.part}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ part: { gap: space.m } });
