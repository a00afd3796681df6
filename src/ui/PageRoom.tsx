import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from './kit';
import { space } from './theme';

/** What the app's header, its tabs and the head above the page take of the screen. */
const around = 240;

/**
 * The changing part of a page, under a head that comes to the top with it. It fills the screen: while it is short,
 * since it is still being read, the page couldn't scroll that far.
 */
export function PageRoom({ children }: { children: ReactNode }) {
  const { height } = useWindowDimensions();
  return <View style={[styles.room, { minHeight: height - around }]}>{children}</View>;
}

const styles = StyleSheet.create({ room: { gap: space.l } });
