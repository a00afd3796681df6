import { createContext, type ReactNode, useContext } from 'react';
import { StyleSheet, Text, View } from './kit';
import { colours, font, radius, space } from './theme';

const InCard = createContext(false);

/** Whether what is drawn stands in a card. */
export const useInCard = () => useContext(InCard);

/** A block of content on its own ground. */
export function Card({ children, title }: { children: ReactNode; title?: string }) {
  return (
    <InCard value>
      <View style={styles.card}>
        {title === undefined ? null : <Heading message={title} />}
        {children}
      </View>
    </InCard>
  );
}

/** The name of a page; that of one of its parts (`isPart`), or of a card, is one step smaller. */
export function Heading({ message, isPart = false }: { message: string; isPart?: boolean }) {
  const isSmall = useInCard() || isPart;
  return (
    <Text accessibilityRole="header" message={message} style={[styles.heading, isSmall && styles.ofPart]} />
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.l },
  heading: { color: colours.text, flexShrink: 1, fontSize: font.title, fontWeight: '800' },
  ofPart: { fontSize: font.strong, fontWeight: '700' },
});
