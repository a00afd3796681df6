import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from './kit';
import { colours, font, radius, space } from './theme';

/** A block of content on its own ground. */
export function Card({ children, title }: { children: ReactNode; title?: string }) {
  return (
    <View style={styles.card}>
      {title === undefined ? null : <Heading message={title} />}
      {children}
    </View>
  );
}

export function Heading({ message }: { message: string }) {
  return <Text accessibilityRole="header" message={message} style={styles.heading} />;
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.l },
  heading: { color: colours.text, fontSize: font.title, fontWeight: '700' },
});
