/*
 * Small pieces for the shift screens, along with the styles that those screens share. None of them
 * keeps state: they draw their props and report presses. `MonthBar` is `PeriodBar` with months
 * filled in; it works out the next day to show and hands it to `onMonth`, and the title changes
 * only when the caller passes that day back in. `shiftStyles` is exported and used by the cards
 * and the workspace too, so a change there reaches beyond this module, while `styles` stays
 * private to it.
 */
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, type TextStyle, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { calendarMonth } from './calendar';
import { monthLayout } from './labels';

// What the screens of shifts are made of.

type HeadProps = { icon: string; message: string; count?: number; colour?: string };

/**
 * Only an undefined `count` is left out. Zero is a count like any other and shows as " (0)", so a
 * truthiness test would not do here.
 */
export function ShiftHead({ icon, message, count, colour = colours.accentText }: HeadProps) {
  return (
    <View style={styles.line}>
      <ShellIcon color={colour} name={icon} size={20} />
      <Text accessibilityRole="header" style={styles.title}>
        {message}
        {count === undefined ? '' : ` (${count})`}
      </Text>
    </View>
  );
}

export function IconLine({ icon, text }: { icon: string; text: string }) {
  return (
    <View style={styles.line}>
      <ShellIcon color={colours.muted} name={icon} size={16} />
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

/**
 * The caller's style comes last and so wins over the white text and the other defaults. It should
 * bring the background, as the badge has none of its own.
 */
export function Badge({ message, style }: { message: string; style: TextStyle }) {
  return <Text message={message} numberOfLines={1} style={[styles.badge, style]} />;
}

/** What somebody wrote; nothing when they wrote nothing. */
export function WrittenNote({ text }: { text: string | null }) {
  return text ? <Text style={styles.note}>{text}</Text> : null;
}

/**
 * Stands where a list would be empty. The hint is a second, smaller line, and without one no gap
 * is left for it.
 */
export function NothingHere({ message, hint }: { message: string; hint?: string }) {
  return (
    <View style={styles.nothing}>
      <ShellIcon color={colours.muted} name="Calendar" size={30} />
      <Text message={message} style={styles.text} />
      {hint ? <Text message={hint} style={smallPrint} /> : null}
    </View>
  );
}

/** What somebody is about to do rests on data that have changed since. */
export function Outdated() {
  // Only the words. Blocking the action is up to whoever shows them, as `Confirmation` does by
  // disabling its button with the same test.
  return (
    <Text
      message="La bozza usa dati precedenti. Chiudi e riapri con i dati aggiornati."
      style={shiftStyles.warning}
    />
  );
}

type PeriodProps = {
  title: string;
  /** What the arrows do, in Italian. */
  previous: string;
  next: string;
  onPrevious(): void;
  onNext(): void;
  /** How the title is written: as the language writes it, unless told otherwise. */
  titleStyle?: TextStyle;
  /**
   * Blocks the arrow back and nothing else. Left out, both arrows work; there is no such limit for
   * the way forward.
   */
  firstReached?: boolean;
};

/** The way from one month or week to another. */
export function PeriodBar({ title, previous, next, firstReached, ...props }: PeriodProps) {
  // The title takes all the room between the arrows and stays on one line, so the arrows keep
  // their places when a longer name comes up.
  return (
    <View style={styles.period}>
      <IconButton disabled={firstReached} icon="ChevronLeft" message={previous} onPress={props.onPrevious} />
      <Text numberOfLines={1} style={[styles.periodTitle, props.titleStyle]}>
        {title}
      </Text>
      <IconButton icon="Chevron" message={next} onPress={props.onNext} />
    </View>
  );
}

/**
 * `day` may be any day of the month shown, but `onMonth` gets the first day of the other month, so
 * the day of the month that was chosen is lost on turning.
 */
export type MonthProps = { day: string; onMonth(day: string): void };

/** The month of which one of the staff sees the shifts. */
export function MonthBar({ day, onMonth }: MonthProps) {
  // `calendarMonth` goes to the first of the month before it adds, so long months don't spill
  // over: from 2026-01-31 the next is 2026-02-01, not a day in March, and the previous is
  // 2025-12-01.
  return (
    <PeriodBar
      next="Mese successivo"
      onNext={() => onMonth(calendarMonth(day, 1))}
      onPrevious={() => onMonth(calendarMonth(day, -1))}
      previous="Mese precedente"
      title={monthLayout(day).title}
      titleStyle={styles.month}
    />
  );
}

/** What the colours of a calendar mean. */
export function Legend({ entries }: { entries: [message: string, colour: string][] }) {
  // The messages are the keys and must differ within one legend. The second part of each pair is
  // named `backgroundColor` so that it goes straight into the square's style.
  return (
    <View style={styles.legend}>
      {entries.map(([message, backgroundColor]) => (
        <View key={message} style={styles.line}>
          <View style={[styles.square, { backgroundColor }]} />
          <Text message={message} style={smallPrint} />
        </View>
      ))}
    </View>
  );
}

/**
 * `name` and `day` may shrink, so that a long text wraps in a row instead of pushing its
 * neighbours out. `day` differs from `name` only in its capitals: the long days come in lower case
 * in some languages, as in "giovedì 05 marzo".
 */
export const shiftStyles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.m },
  framed: {
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    gap: space.s,
    padding: space.m,
  },
  between: { alignItems: 'center', flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  row: { flexDirection: 'row', gap: space.s },
  wrapping: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  grow: { flex: 1, gap: 2 },
  name: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
  day: {
    color: colours.text,
    flexShrink: 1,
    fontSize: font.body,
    fontWeight: '700',
    textTransform: 'capitalize',
  },
  text: { color: colours.muted, fontSize: font.body, lineHeight: 21 },
  warning: { color: colours.warning, fontSize: font.small, lineHeight: 19 },
});

/**
 * `badge` hides its overflow because iOS otherwise doesn't clip a text's background to the rounded
 * corners. `month` writes the title in lower case in every language, even where `monthLayout`
 * gives a capital.
 */
const styles = StyleSheet.create({
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, flexShrink: 1, fontSize: font.strong, fontWeight: '800' },
  text: { color: colours.text, flexShrink: 1, fontSize: font.body, lineHeight: 21 },
  badge: {
    borderRadius: radius.round,
    color: '#fff',
    fontSize: font.tiny,
    fontWeight: '800',
    overflow: 'hidden',
    paddingHorizontal: 10,
    paddingVertical: 4,
  },
  note: {
    borderColor: colours.line,
    borderRadius: radius.small,
    borderWidth: 1,
    color: colours.muted,
    fontSize: font.small,
    lineHeight: 19,
    padding: space.s,
  },
  nothing: { alignItems: 'center', gap: space.s, paddingVertical: space.xl },
  period: { alignItems: 'center', flexDirection: 'row' },
  periodTitle: {
    color: colours.text,
    flex: 1,
    fontSize: font.strong,
    fontWeight: '700',
    textAlign: 'center',
  },
  month: { textTransform: 'lowercase' },
  legend: { columnGap: space.l, flexDirection: 'row', flexWrap: 'wrap', rowGap: space.xs },
  /** The line keeps a square in sight whose colour is nearly the card's. */
  square: { borderColor: colours.line, borderRadius: 3, borderWidth: 1, height: 12, width: 12 },
});
