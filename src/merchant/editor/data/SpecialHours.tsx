/*
 * Edits the list of dates whose hours differ from the normal week. The list belongs to the parent:
 * typing, switching, adding and removing each build a new array for onChange. A single entry
 * reports a complete new day, which then takes the place of the old one in the list. Dates and
 * times are passed on as typed, without a check.
 */
import { useJustChanged } from '#/core/screen/useJustChanged';
import type { SpecialDay } from '#/shop/service/shopTime';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Heading } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, View } from '#/ui/kit';
import { SwitchRow } from '#/ui/SwitchRow';
import { TextLink } from '#/ui/TextLink';
import { colours, space } from '#/ui/theme';
import { eveningShift, MOST_SPECIAL_DAYS } from './openingHours';
import { ShiftFields } from './ShiftFields';

type Props = { days: SpecialDay[]; disabled: boolean; onChange(days: SpecialDay[]): void };

/** Single days that differ from their weekday. */
export function SpecialHours({ days, disabled, onChange }: Props) {
  // Another day stands under the finger then.
  const hasMoved = useJustChanged(days.length);
  // Entries are matched by object identity and not by date, because several may be empty or equal
  // while they are typed. A new one starts closed without shifts, a pair that belongs together:
  // the checks in openingHours refuse a closed day with hours. At MOST_SPECIAL_DAYS the link for
  // adding disappears.
  return (
    <>
      <View style={styles.heading}>
        <Heading message="Chiusure e orari speciali" />
      </View>
      {days.map((day, place) => (
        <SpecialDayHours
          day={day}
          disabled={disabled}
          // biome-ignore lint/suspicious/noArrayIndexKey: two days may have the same date while they are typed
          key={place}
          onChange={(next) => onChange(days.map((other) => (other === day ? next : other)))}
          onRemove={hasMoved ? undefined : () => onChange(days.filter((other) => other !== day))}
        />
      ))}
      {days.length < MOST_SPECIAL_DAYS ? (
        <TextLink
          disabled={disabled}
          message="+ Aggiungi data"
          onPress={() => onChange([...days, { date: '', closed: true, shifts: [] }])}
        />
      ) : null}
    </>
  );
}

type DayProps = {
  day: SpecialDay;
  disabled: boolean;
  onChange(day: SpecialDay): void;
  /**
   * Missing while removal is held back. The button is then disabled but still drawn, so the row
   * does not shift.
   */
  onRemove?(): void;
};

/**
 * The switch replaces the shifts as well: closing empties them, opening puts in one evening shift
 * from 18:00 to 22:00, so earlier hours do not come back. No remove is handed to ShiftFields and
 * nothing adds a shift, so their number changes only through the switch.
 */
function SpecialDayHours({ day, disabled, onChange, onRemove }: DayProps) {
  const { t } = useAppPreferences();
  const { date, closed, shifts } = day;
  // Serves as the visible label and, through t, as the spoken text. With an empty date, trim takes
  // off the leading space and only the state is read out.
  const state = closed ? 'Chiuso' : 'Aperto';
  return (
    <View style={styles.day}>
      <View style={styles.row}>
        <View style={styles.date}>
          <Field
            accessibilityMessage="Data AAAA-MM-GG"
            editable={!disabled}
            maxLength={10}
            onChangeText={(typed) => onChange({ ...day, date: typed })}
            placeholder="2026-12-25"
            value={date}
          />
        </View>
        <IconButton
          disabled={disabled || !onRemove}
          icon="Close"
          message="Rimuovi data"
          onPress={() => onRemove?.()}
        />
      </View>
      <SwitchRow
        disabled={disabled}
        label={state}
        on={!closed}
        onPress={() => onChange({ date, closed: !closed, shifts: closed ? [eveningShift()] : [] })}
        spoken={`${date} ${t(state)}`.trim()}
      />
      {shifts.map((shift, place) => (
        <ShiftFields
          disabled={disabled}
          // biome-ignore lint/suspicious/noArrayIndexKey: a shift is its place in the day
          key={place}
          onChange={(next) =>
            onChange({ ...day, shifts: shifts.map((other) => (other === shift ? next : other)) })
          }
          shift={shift}
          spoken={[t('Apre'), t('Chiude')]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { paddingTop: space.m },
  day: { borderTopColor: colours.line, borderTopWidth: 1, gap: space.s, paddingTop: space.s },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  date: { flex: 1 },
});
