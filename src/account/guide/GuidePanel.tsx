/*
 * Shows one slide of guideSlides and the controls for moving between them. The index of the shown
 * slide is the only state: the step buttons, the chapter squares and the native back action all
 * set it, and the text, colours and labels are derived from it. Leaving the guide goes through
 * onClose, called from the last slide's button or by going back from the first.
 */
import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { PageTop } from '#/ui/pageTop';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { type GuideSlide, guideSlides } from './guideSlides';

/** Walks through the rules of the circuit, one slide at a time. */
export function GuidePanel({ onClose }: { onClose(): void }) {
  // Counted from 0, while the reader sees it from 1: index 5 is shown as 6/13.
  const [shown, setShown] = useState(0);
  // The cast rests on the index staying within the list: "Precedente" is disabled at 0, the other
  // button closes at the end, and the chapters pass their own place.
  const slide = guideSlides[shown] as GuideSlide;
  const isLast = shown === guideSlides.length - 1;
  // Serves the native back action, which closes the guide on the first slide. The "Precedente"
  // button doesn't use it, as there it is disabled instead.
  const goBack = () => (shown > 0 ? setShown(shown - 1) : onClose());
  useNativeBack(true, goBack, backLevel.page);

  return (
    <>
      <PageTop of={shown} />
      <View style={styles.guide}>
        <Text style={[styles.kicker, { color: slide.color }]}>
          {`${slide.kicker} · ${shown + 1}/${guideSlides.length}`}
        </Text>
        <Text accessibilityRole="header" style={styles.title}>
          {slide.title}
        </Text>
        <View style={[styles.card, { borderColor: slide.color }]}>
          {slide.paragraphs.map((paragraph) => (
            <Paragraph key={paragraph} text={paragraph} />
          ))}
        </View>
        <View style={styles.steps}>
          <View style={styles.step}>
            <Button
              disabled={shown === 0}
              kind="quiet"
              message="Precedente"
              onPress={() => setShown(shown - 1)}
            />
          </View>
          <View style={styles.step}>
            <Button
              message={isLast ? 'Fine (guida)' : 'Avanti'}
              onPress={() => (isLast ? onClose() : setShown(shown + 1))}
            />
          </View>
        </View>
        <View style={styles.chapters}>
          {guideSlides.map(({ title }, place) => (
            <Chapter
              color={place === shown ? slide.color : undefined}
              key={title}
              number={place + 1}
              onPress={() => setShown(place)}
              title={title}
            />
          ))}
        </View>
        <Text
          message="Guida alle regole del circuito Nubix. La disponibilità delle funzioni nell’app ZEFO dipende dalla migrazione e dalle abilitazioni del tuo account."
          style={smallPrint}
        />
      </View>
    </>
  );
}

/** "100 Nubix · 1 euro di sconto" stands in two columns. */
function Paragraph({ text }: { text: string }) {
  // Only the first two parts are shown, so a row should hold the separator once; a third part
  // would be heard through the accessibility label but not seen.
  const [label, value] = text.split(' · ');
  // Without the separator there is no second part, and the text is set as running prose.
  if (value === undefined) return <Text style={prose}>{text}</Text>;
  // The row is one accessible element labelled with the full text, so a screen reader reads label
  // and value together and doesn't stop at each.
  return (
    <View accessibilityLabel={text} accessible style={styles.row}>
      <Text style={styles.label}>{label}</Text>
      <Text style={styles.value}>{value}</Text>
    </View>
  );
}

type ChapterProps = {
  number: number;
  /**
   * Not drawn: the square has room only for the number, and the title is heard in its
   * accessibility label.
   */
  title: string;
  /** The shown slide's colour, when it is this one. */
  color?: string;
  onPress(): void;
};

/**
 * One prop carries both the selection and its colour: a defined colour marks the chapter as
 * selected for screen readers and paints its border.
 */
function Chapter({ number, title, color, onPress }: ChapterProps) {
  // Only the word "Capitolo" goes through t; the title is used as the slide has it.
  const { t } = useAppPreferences();
  return (
    <Pressable
      accessibilityLabel={`${t('Capitolo')} ${number}: ${title}`}
      accessibilityRole="button"
      accessibilityState={{ selected: color !== undefined }}
      onPress={onPress}
      style={[styles.chapter, color ? { borderColor: color } : null]}
    >
      <Text style={styles.number}>{String(number)}</Text>
    </Pressable>
  );
}

/**
 * The chapter squares have a transparent border of full width, so selecting one changes a colour
 * and moves nothing. In a row, label and value each take half through flex: 1, which keeps the
 * values aligned across rows.
 */
const styles = StyleSheet.create({
  guide: { gap: space.l },
  kicker: { fontSize: font.small, fontWeight: '800', letterSpacing: 1 },
  title: { color: colours.text, fontSize: 26, fontWeight: '800' },
  card: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    borderWidth: 1,
    gap: space.m,
    padding: space.l,
  },
  row: { alignItems: 'baseline', flexDirection: 'row', gap: space.m },
  label: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '700' },
  value: { color: colours.muted, flex: 1, fontSize: font.body, textAlign: 'right' },
  steps: { flexDirection: 'row', gap: space.m },
  step: { flex: 1 },
  chapters: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  chapter: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderColor: 'transparent',
    borderRadius: radius.small,
    borderWidth: 2,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  number: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
