/*
 * Shows one weekday as a switch with its shifts below. The parent owns the day, and a change goes
 * out as a complete new OpeningDay. Removing stops at one shift and adding at MOST_SHIFTS, so an
 * open day cannot lose its last shift through the buttons.
 */
import { useJustChanged } from '#/core/screen/useJustChanged';
import type { OpeningDay } from '#/shop/service/shopTime';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, View } from '#/ui/kit';
import { SwitchRow } from '#/ui/SwitchRow';
import { TextLink } from '#/ui/TextLink';
import { colours, space } from '#/ui/theme';
import { eveningShift, MOST_SHIFTS } from './openingHours';
import { ShiftFields } from './ShiftFields';

type Props = { name: string; day: OpeningDay; disabled: boolean; onChange(day: OpeningDay): void };

/** One day of every week: whether the store opens, and from when to when. */
export function WeekdayHours({ name, day, disabled, onChange }: Props) {
  const { t } = useAppPreferences();
  const { closed, shifts } = day;
  // Another shift stands under the finger then.
  const hasMoved = useJustChanged(shifts.length);
  // Marks the day as open whatever the list holds, so it must not get an empty one: normalizeWeek
  // refuses an open day without hours.
  const setShifts = (next: OpeningDay['shifts']) => onChange({ closed: false, shifts: next });
  // The day that the next press on the switch would give. Closing drops the shifts, because a
  // closed day with hours is refused; opening uses shifts that are still there, or else one from
  // 18:00 to 22:00.
  const turned = closed
    ? { closed: false, shifts: shifts.length > 0 ? shifts : [eveningShift()] }
    : { closed: true, shifts: [] };
  return (
    <View style={styles.day}>
      <SwitchRow
        disabled={disabled}
        hint={closed ? 'Chiuso' : 'Aperto'}
        label={name}
        on={!closed}
        onPress={() => onChange(turned)}
        spoken={t(name)}
      />
      {shifts.map((shift, place) => (
        <ShiftFields
          disabled={disabled}
          // biome-ignore lint/suspicious/noArrayIndexKey: a shift is its place in the day
          key={place}
          onChange={(next) => setShifts(shifts.map((other) => (other === shift ? next : other)))}
          remove={{
            message: 'Rimuovi fascia',
            disabled: shifts.length < 2 || hasMoved,
            // Compares by identity, so of two shifts with the same times only the pressed one
            // goes.
            onPress: () => setShifts(shifts.filter((other) => other !== shift)),
          }}
          shift={shift}
          spoken={[`${t(name)} ${t('apre')}`, `${t(name)} ${t('chiude')}`]}
        />
      ))}
      {!closed && shifts.length < MOST_SHIFTS ? (
        <TextLink
          disabled={disabled}
          message="+ Fascia"
          onPress={() => setShifts([...shifts, eveningShift()])}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  day: { borderTopColor: colours.line, borderTopWidth: 1, gap: space.s, paddingTop: space.s },
});
