import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View, type ViewStyle } from './kit';
import { ModalFrame, ModalWindow } from './ModalWindow';
import { colours, font, radius, space } from './theme';

type Props = {
  visible?: boolean;
  /** The back button closes it; a tap beside it doesn't, since it wants an answer. */
  onClose(): void;
  title?: string;
  shade?: number;
  /** The card, where an area has its own. */
  look?: ViewStyle;
  children: ReactNode;
};

/** A question or a piece of news in the middle of the screen. */
export function Dialog({ title, shade = 0.6, look = styles.card, children, ...window }: Props) {
  return (
    <ModalWindow {...window} appears="fade" shade={shade}>
      <ModalFrame>
        {({ top, bottom }) => (
          <View style={[styles.screen, { paddingBottom: bottom + space.xl, paddingTop: top + space.xl }]}>
            <ScrollView keyboardShouldPersistTaps="handled" style={styles.size}>
              <View accessibilityViewIsModal style={look}>
                {title ? <Text accessibilityRole="header" message={title} style={styles.title} /> : null}
                {children}
              </View>
            </ScrollView>
          </View>
        )}
      </ModalFrame>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'center', paddingHorizontal: space.xl },
  // Round itself too: a card taller than the screen would end in a straight cut.
  size: { alignSelf: 'center', borderRadius: radius.large, flexGrow: 0, maxWidth: 420, width: '100%' },
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.xl },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
});
