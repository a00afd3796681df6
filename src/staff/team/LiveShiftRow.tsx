/*
 * Draws one open shift in one of two forms, picked by `needsReview`. A normal shift shows its
 * running time and ends after a question; a forgotten one is tinted and asks for the hours really
 * worked through `ShiftCorrection`. The parent holds which row is open, the hours being written
 * and the failure, and the row answers through its callbacks. Both panels get the row's whole
 * props by spreading, so their prop names have to match the ones here.
 */
import { memo } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { RowTop } from '#/ui/RowTop';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { ShiftCorrection } from './ShiftCorrection';
import { durationLabel, euroLabel, type LiveShift } from './today';
import type { Correction, TodayBoard } from './useTodayBoard';

type Props = {
  shift: LiveShift;
  manages: boolean;
  busy: boolean;
  /** This shift is being closed. */
  isClosing: boolean;
  /**
   * Opens the question before ending, which is drawn only for a shift that needs no review.
   */
  isEnding: boolean;
  /**
   * Its presence is what opens the correction panel, so undefined means closed; the panel is drawn
   * only for a shift that needs review.
   */
  correction?: Correction;
  failure?: string;
  onToggleEnding: TodayBoard['toggleEnding'];
  onToggleCorrection: TodayBoard['toggleCorrection'];
  onEnd: TodayBoard['end'];
  onCorrect: TodayBoard['correct'];
  onChooseHours: TodayBoard['chooseHours'];
  onWriteHours: TodayBoard['writeHours'];
};

/** Somebody at work, or a shift that nobody ended. It draws again only when something about it is another. */
export const LiveShiftRow = memo(function LiveShiftRow(props: Props) {
  const { shift, manages, busy, isEnding, correction, failure, onToggleEnding, onToggleCorrection } = props;
  const { id, userId, name, since, needsReview } = shift;
  const { t } = useAppPreferences();
  // One button serves both forms, so it has to open and close the panel that belongs to this
  // shift's form.
  const toggle = needsReview ? onToggleCorrection : onToggleEnding;
  // Either panel counts as open. This sets the button's expanded state, places `RowTop` to bring
  // the row into sight, and lets a failure show.
  const isOpen = isEnding || correction !== undefined;
  return (
    <View style={[styles.row, needsReview && styles.toReview]}>
      <View style={styles.line}>
        <MemberAvatar color={needsReview ? '#f59e0b' : '#10b981'} id={userId} name={name} size={40} />
        <View style={styles.words}>
          {needsReview ? <Text message="DA CORREGGERE" style={styles.badge} /> : null}
          <Written numberOfLines={1} style={styles.name}>
            {name}
          </Written>
          <Text message="Dalle {time}" style={smallPrint} values={{ time: since }} />
          {needsReview ? (
            <Text message="Turno dimenticato aperto" style={styles.forgotten} />
          ) : (
            <Text style={styles.running}>{elapsed(shift)}</Text>
          )}
        </View>
        {manages ? (
          <Button
            accessibilityLabel={`${t(needsReview ? 'Correggi' : 'Termina')} ${name}`}
            disabled={busy}
            expanded={isOpen}
            kind="quiet"
            message={needsReview ? 'Correggi' : 'Termina'}
            onPress={() => toggle(id)}
          />
        ) : null}
      </View>
      {isEnding && !needsReview ? <Ending {...props} /> : null}
      {correction && needsReview ? <ShiftCorrection {...props} correction={correction} /> : null}
      {isOpen ? <RowTop /> : null}
      <Notice message={isOpen && failure ? failure : ''} />
    </View>
  );
});

/**
 * The pay is added only for a rate above 0, so somebody without an hourly rate shows the time
 * alone instead of earnings of zero.
 */
function elapsed({ elapsedMinutes, rate, earnedEuro }: LiveShift): string {
  const time = durationLabel(elapsedMinutes);
  return rate > 0 ? `${time} · ${euroLabel(earnedEuro)}` : time;
}

/**
 * Asks for a second press before `onEnd` closes the shift; cancelling calls the same toggle that
 * opened the question. `busy` disables confirming, while `isClosing` marks this very button as the
 * one at work, so it can be disabled without looking active.
 */
function Ending({ shift, busy, isClosing, onToggleEnding, onEnd }: Props) {
  const { id, name } = shift;
  return (
    <View style={styles.box}>
      <Text message="Terminare il turno di {name}?" style={styles.question} values={{ name }} />
      <View style={styles.buttons}>
        <Button kind="quiet" message="Annulla" onPress={() => onToggleEnding(id)} />
        <Button busy={isClosing} disabled={busy} message="Termina" onPress={() => onEnd(id)} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { borderRadius: radius.medium, gap: space.s, marginBottom: space.s, paddingVertical: space.s },
  toReview: { backgroundColor: 'rgba(245,158,11,.14)', paddingHorizontal: space.s },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  running: { color: colours.good, fontSize: font.small, fontWeight: '700' },
  forgotten: { color: colours.gold, fontSize: font.small, fontWeight: '600' },
  badge: {
    alignSelf: 'flex-start',
    backgroundColor: '#b45309',
    borderRadius: radius.round,
    color: '#ffffff',
    fontSize: 10,
    fontWeight: '800',
    overflow: 'hidden',
    paddingHorizontal: space.s,
    paddingVertical: 2,
  },
  box: { backgroundColor: colours.ground, borderRadius: radius.medium, gap: space.s, padding: space.m },
  question: { color: colours.text, fontSize: font.body, lineHeight: 21 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, justifyContent: 'flex-end' },
});
