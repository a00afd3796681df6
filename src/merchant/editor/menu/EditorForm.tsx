import type { ReactNode } from 'react';
import { ContentPage } from '#/ui/ContentPage';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { TextLink } from '#/ui/TextLink';
import { colours, font, space } from '#/ui/theme';

type Props = {
  title: string;
  /** What the way out is called. */
  cancel: string;
  busy: boolean;
  /** What can't be taken as it is. */
  error?: string;
  onClose(): void;
  children: ReactNode;
};

/** What is filled in over the menu. Its head stays in sight, since it says why something was not saved. */
export function EditorForm({ title, cancel, busy, error = '', onClose, children }: Props) {
  return (
    <>
      <View style={styles.head}>
        <View style={styles.line}>
          <Text accessibilityRole="header" message={title} style={styles.title} />
          {busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
          <TextLink disabled={busy} message={cancel} onPress={onClose} />
        </View>
        <Notice message={error} />
      </View>
      <ContentPage style={styles.content}>{children}</ContentPage>
    </>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.s, paddingBottom: space.s, paddingHorizontal: space.l, paddingTop: space.s },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  title: { color: colours.text, flex: 1, fontSize: font.title, fontWeight: '800' },
  content: { gap: space.l, padding: space.l, paddingTop: space.s },
});
