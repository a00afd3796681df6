import { type ReactNode, useContext } from 'react';
import { Pressable, StyleSheet, Text, View } from './kit';
import { PlaceName } from './PlaceName';
import { colours, font, space } from './theme';

type Props = {
  title?: string;
  onBack(): void;
  /** What else stands on the line. */
  children?: ReactNode;
};

/** The way back from a section, and its name. A place that bears that name has both already. */
export function SectionHead({ title, onBack, children }: Props) {
  const placeName = useContext(PlaceName);
  if (title && title === placeName) return children ? <View style={styles.head}>{children}</View> : null;
  return (
    <View style={styles.head}>
      <Pressable
        accessibilityMessage="Indietro"
        accessibilityRole="button"
        onPress={onBack}
        style={styles.back}
      >
        <Text style={styles.mark}>‹</Text>
      </Pressable>
      {title ? <Text accessibilityRole="header" message={title} style={styles.title} /> : null}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  back: { alignItems: 'center', height: 44, justifyContent: 'center', marginLeft: -space.s, width: 44 },
  mark: { color: colours.text, fontSize: 34, lineHeight: 38 },
  title: { color: colours.text, flex: 1, fontSize: font.title, fontWeight: '800' },
});
