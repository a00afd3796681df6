/*
 * Shows a legal document in a bounded scroll area and lets it be confirmed while its end is in
 * view. The height of the area, the height of the text and the scroll offset arrive through
 * separate events in no fixed order, so they are gathered in one ref and judged together after
 * each change. The result is a single flag that unlocks the button and removes the hint. Leaving
 * by the system's back or by the quiet button goes through onClose and confirms nothing.
 */
import { useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { colours, font, radius, space } from '#/ui/theme';
import { DRAFT_NOTICE, type LegalDocument } from './documents';

/**
 * Both callbacks come without arguments, so the parent must itself know which kind and version it
 * handed in when it records a reading. The reader doesn't close itself after either of them.
 */
type Props = {
  document: LegalDocument;
  /** The person confirms having read it to the end. */
  onRead(): void;
  /** Left without confirming. */
  onClose(): void;
};

/** How near its end a text counts as read. */
const slack = 24;

export function LegalDocumentView({ document, onRead, onClose }: Props) {
  // A ref, because the offset changes many times a second and is not drawn. A new render is needed
  // just when atEnd flips, and setting it to the value it already has costs next to nothing.
  const measures = useRef({ area: 0, content: 0, offset: 0 });
  const [atEnd, setAtEnd] = useState(false);
  useNativeBack(true, onClose, backLevel.document);

  // Takes whichever measure has just changed, merges it into the others and judges anew. With an
  // area of 460 and a text of 2000, an offset of 1516 gives 1976 >= 1976 and unlocks the button;
  // 1515 doesn't.
  function measured(change: Partial<typeof measures.current>) {
    const { area, content, offset } = Object.assign(measures.current, change);
    // Both heights must be known first. With an area of 460 and a text still at 0, the comparison
    // would read 460 >= -24 and unlock the button before any text was measured.
    setAtEnd(area > 0 && content > 0 && offset + area >= content - slack);
  }
  // Serves three events: onScroll is throttled and may stop short of the resting place, so the end
  // of a drag and the end of the momentum report the offset as well.
  const scrolled = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    measured({ offset: nativeEvent.contentOffset.y });

  // Section titles serve as React keys, so they must be unique within a document.
  // nestedScrollEnabled lets the text scroll on Android when the reader itself sits inside another
  // scroll view.
  return (
    <View style={styles.reader}>
      <View style={styles.head}>
        <Heading message={document.title} />
        <View style={styles.about}>
          <Text style={styles.version}>
            {'Versione '}
            {document.version}
          </Text>
          <Text style={styles.version}>
            {' · ultimo aggiornamento '}
            {document.lastUpdated}
          </Text>
        </View>
      </View>
      {document.isDraft ? <Notice kind="info" message={DRAFT_NOTICE} /> : null}
      <ScrollView
        contentContainerStyle={styles.text}
        nestedScrollEnabled
        onContentSizeChange={(_width, content) => measured({ content })}
        onLayout={({ nativeEvent }) => measured({ area: nativeEvent.layout.height })}
        onMomentumScrollEnd={scrolled}
        onScroll={scrolled}
        onScrollEndDrag={scrolled}
        scrollEventThrottle={16}
        style={styles.area}
      >
        {document.sections.map(({ title, content }) => (
          <View key={title} style={styles.section}>
            <Text accessibilityRole="header" style={styles.sectionTitle}>
              {title}
            </Text>
            <Text selectable style={styles.content}>
              {content}
            </Text>
          </View>
        ))}
      </ScrollView>
      {atEnd ? null : <Text message="Scorri fino alla fine per confermare la lettura." style={styles.hint} />}
      <Button disabled={!atEnd} message="Ho letto e compreso" onPress={onRead} />
      <Button kind="quiet" message="Chiudi senza confermare" onPress={onClose} />
    </View>
  );
}

/**
 * The maxHeight of the area is what makes a long text scroll inside it. Without a bound the area
 * could grow as tall as its text, and the document would count as read at once. A shorter text
 * just makes the area smaller.
 */
const styles = StyleSheet.create({
  reader: { gap: space.m },
  head: { gap: space.xs },
  about: { flexDirection: 'row', flexWrap: 'wrap' },
  version: { color: colours.muted, fontSize: font.tiny },
  area: {
    backgroundColor: colours.ground,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    maxHeight: 460,
  },
  text: { gap: space.xl, padding: space.l },
  section: { gap: space.s },
  sectionTitle: { color: colours.text, fontSize: font.small, fontWeight: '800', letterSpacing: 0.4 },
  content: { color: colours.text, fontSize: font.body, lineHeight: 23 },
  hint: { color: colours.muted, fontSize: font.small, textAlign: 'center' },
});
