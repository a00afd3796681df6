import { type ComponentRef, type ReactNode, useRef } from 'react';
import { type ScrollView, StyleSheet, type ViewStyle } from './kit';
import { PageScroll } from './LongList';
import { PageContent } from './pageTop';
import { space } from './theme';

/** A page that scrolls as a whole, and whose parts come to the top when they open. */
export function ContentPage({ children, style = styles.page }: { children: ReactNode; style?: ViewStyle }) {
  const page = useRef<ComponentRef<typeof ScrollView>>(null);
  return (
    <PageScroll contentContainerStyle={style} keyboardShouldPersistTaps="handled" ref={page}>
      <PageContent page={page}>{children}</PageContent>
    </PageScroll>
  );
}

const styles = StyleSheet.create({ page: { gap: space.m, padding: space.l } });
