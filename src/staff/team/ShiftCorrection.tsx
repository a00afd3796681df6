/*
 * Asks how long somebody worked who never clocked out, and closes the shift with the answer. The
 * hours can be picked from chips or typed; both ways go to the parent, which hands back
 * `correction` with the minutes that count and the text for the field. The chips, the summary with
 * its pay and the confirm button all read those same minutes, so they cannot disagree.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { durationLabel, euroLabel, hourChoices, type LiveShift } from './today';
import { type Correction, canCorrect, type TodayBoard } from './useTodayBoard';

type Props = {
  shift: LiveShift;
  correction: Correction;
  busy: boolean;
  isClosing: boolean;
  onCorrect: TodayBoard['correct'];
  onChooseHours: TodayBoard['chooseHours'];
  onWriteHours: TodayBoard['writeHours'];
  onToggleCorrection: TodayBoard['toggleCorrection'];
};

/** How long somebody really worked who forgot to clock out. */
export function ShiftCorrection({ shift, correction, busy, isClosing, ...on }: Props) {
  const { id, rate, maxHours } = shift;
  // `hours` only fills the field, and `minutes` is used for everything else. Held apart, the text
  // need not be rebuilt from the number while somebody is still writing.
  const { minutes, hours } = correction;
  const { t } = useAppPreferences();
  // Minutes become hours before the rate applies: 450 minutes at a rate of 8 give 7.5 × 8 = 60.
  // Without a rate above 0 the summary leaves the pay out.
  const pay = rate > 0 ? ` · ${euroLabel((minutes / 60) * rate)}` : '';
  // A chip is marked by its minutes and not by the press, so a correction of 240 minutes marks 4h
  // however it was entered. Confirming needs `canCorrect` to accept these minutes for this shift.
  return (
    <View style={styles.box}>
      <Text message="Quante ore ha lavorato realmente?" style={styles.question} />
      <Text
        message="Solo il responsabile del punto vendita può correggere e chiudere questo turno."
        style={smallPrint}
      />
      <View style={styles.choices}>
        {hourChoices(maxHours).map((choice) => (
          <Chip
            key={choice}
            message={`${choice}h`}
            onPress={() => on.onChooseHours(id, choice)}
            selected={minutes === choice * 60}
          />
        ))}
        <View style={styles.field}>
          <Field
            accessibilityMessage="Ore lavorate"
            keyboardType="decimal-pad"
            onChangeText={on.onWriteHours}
            value={hours}
          />
        </View>
      </View>
      <Text style={styles.summary}>{`${t('Chiusura')} ${durationLabel(minutes)}${pay}`}</Text>
      <View style={styles.buttons}>
        <Button kind="quiet" message="Annulla" onPress={() => on.onToggleCorrection(id)} />
        <Button
          disabled={busy || !canCorrect(shift, minutes)}
          message={isClosing ? 'Chiusura…' : 'Conferma e chiudi'}
          onPress={() => on.onCorrect(shift, minutes)}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { backgroundColor: colours.ground, borderRadius: radius.medium, gap: space.s, padding: space.m },
  question: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  choices: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  field: { width: 96 },
  summary: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, justifyContent: 'flex-end' },
});
