import type { ComponentProps, ReactNode } from 'react';
import { useJustAppeared } from '#/core/screen/useJustChanged';
import { StyleSheet, View } from './kit';
import { Notice } from './Notice';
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

/** What became of something that was pressed, wherever on the page that was. */
export function Outcome({ message = '', kind }: Partial<ComponentProps<typeof Notice>>) {
  if (!message) return null;
  return (
    <InSight>
      <Notice kind={kind} message={message} />
    </InSight>
  );
}

const styles = StyleSheet.create({ part: { gap: space.m } });
