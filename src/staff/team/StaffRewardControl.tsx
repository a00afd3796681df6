/*
 * Shows one of three things for a closed shift: the reward already given, a line saying that
 * rewards are not active, or the form to give one. The form keeps the chosen stars and the notes
 * in local state until its button passes both to `onAward`. The points in the form come from a
 * table here and are only shown, not sent; those of a given reward are read from the reward
 * itself.
 */
import { useState } from 'react';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Chip, type ChipLook } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, quietGround, radius, smallPrint, solid, space } from '#/ui/theme';
import type { OperationsAttendance } from '../hub/operationsView';

type Props = {
  /** What the shift was given already. */
  reward: OperationsAttendance['star_reward'];
  enabled: boolean;
  busy: boolean;
  onAward(stars: number, notes: string): void;
};

/** What each number of stars brings its worker. */
const points: Record<number, number> = { 1: 5, 2: 10, 3: 20, 4: 40, 5: 100 };

/** The stars of one closed shift: to give, or as they were given. */
export function StaffRewardControl({ reward, enabled, busy, onAward }: Props) {
  const { t } = useAppPreferences();
  // Five is chosen from the start, so the button first offers 5 stars for 100 points; choosing 3
  // changes that to 20 points.
  const [stars, setStars] = useState(5);
  const [notes, setNotes] = useState('');
  // A given reward shows even where `enabled` is false, so this test comes before the other. Both
  // early returns stand after the hooks, which React needs called in the same order at each
  // render.
  if (reward) {
    return (
      <Text
        message="Valutazione confermata: {count} stelle · {points} punti"
        style={styles.given}
        values={{ count: reward.stars, points: reward.reward_points }}
      />
    );
  }
  if (!enabled) return <Text message="Premio stelle non ancora attivato." style={smallPrint} />;
  // `Object.keys` gives strings, ascending for whole-number keys, so a choice is turned back into
  // a number before it is stored or compared; with "5" against 5 no chip would be marked.
  return (
    <View style={styles.form}>
      <Text message="Valutazione turno · premio punti" style={styles.title} />
      <View accessibilityRole="radiogroup" style={styles.choices}>
        {Object.keys(points).map((choice) => (
          <Chip
            disabled={busy}
            key={choice}
            look={starLook}
            message={`${choice} ★`}
            onPress={() => setStars(Number(choice))}
            role="radio"
            selected={Number(choice) === stars}
          />
        ))}
      </View>
      <Field
        accessibilityMessage="Note valutazione"
        editable={!busy}
        maxLength={2000}
        multiline
        onChangeText={setNotes}
        placeholderMessage="Note (facoltative)"
        value={notes}
      />
      <Button
        disabled={busy}
        message={counted(t, 'Conferma {count} stelle · {points} punti', stars, {
          points: points[stars] ?? 0,
        })}
        onPress={() => onAward(stars, notes)}
      />
    </View>
  );
}

const starLook: ChipLook = {
  chip: {
    ...quietGround,
    borderColor: '#62566d',
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.m,
  },
  text: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  chosen: { chip: solid('#ebc57f'), text: { color: '#2a1f0a' } },
  pressed: 0.8,
  off: 0.5,
};

const styles = StyleSheet.create({
  form: { gap: space.s },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  given: { color: colours.gold, fontSize: font.small, fontWeight: '600', lineHeight: 19 },
});
