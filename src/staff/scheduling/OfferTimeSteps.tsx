import { timeOfDay } from '#/core/checks/check';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, quietGround, radius, solid } from '#/ui/theme';
import { calendarMonth, monthRows } from './calendar';
import { DaysGrid } from './DaysGrid';
import { Labelled } from './FormParts';
import { dayLabel, monthLayout, weekdayShort } from './labels';
import type { OfferDraft, StepProps } from './OfferWizardNb';
import { offerHours, offerMaxDays, toggledDay } from './offers';
import { PeriodBar, shiftStyles } from './ShiftParts';

export function DaysStep({ offer, change, onContinue, today }: StepProps & { today: string }) {
  const { t } = useAppPreferences();
  const { days, month = today } = offer;
  const { title, offset, dates } = monthLayout(month);
  return (
    <>
      <PeriodBar
        firstReached={month.slice(0, 7) <= today.slice(0, 7)}
        next="Mese successivo"
        onNext={() => change({ month: calendarMonth(month, 1) })}
        onPrevious={() => change({ month: calendarMonth(month, -1) })}
        previous="Mese precedente"
        title={title}
        titleStyle={styles.title}
      />
      <DaysGrid
        cell={(day) => (
          <Day
            day={day}
            // What was chosen before midnight can still be taken out.
            disabled={day < today && !days.includes(day)}
            onPress={() => change({ days: toggledDay(days, day) })}
            selected={days.includes(day)}
          />
        )}
        rowHeight={46}
        rows={monthRows(offset, dates)}
        weekdays={weekdayShort}
      />
      <Text style={shiftStyles.text}>{named(t, 'Giorni scelti', `${days.length} / ${offerMaxDays}`)}</Text>
      <Button disabled={days.length === 0} message="Continua" onPress={onContinue} />
    </>
  );
}

type DayProps = { day: string; selected: boolean; disabled: boolean; onPress(): void };

function Day({ day, selected, disabled, onPress }: DayProps) {
  return (
    <Pressable
      accessibilityLabel={dayLabel(day)}
      accessibilityRole="button"
      accessibilityState={{ disabled, selected }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.day, selected && styles.selected, disabled && styles.off]}
    >
      <Text style={[styles.number, selected && styles.chosen]}>{Number(day.slice(8))}</Text>
    </Pressable>
  );
}

export function TimesStep({ offer, change, onContinue }: StepProps) {
  const { t } = useAppPreferences();
  const { start, end } = offer;
  const lasting = duration(offer);
  return (
    <>
      <Text message="Lo stesso orario vale per tutti i giorni scelti." style={shiftStyles.text} />
      <View style={shiftStyles.row}>
        <Time
          label="Dalle"
          onChange={(time) => change({ start: time })}
          spoken="Orario di inizio"
          time={start}
        />
        <Time label="Alle" onChange={(time) => change({ end: time })} spoken="Orario di fine" time={end} />
      </View>
      <Text style={shiftStyles.text}>
        {lasting ? named(t, 'Durata', lasting) : t('Scrivi gli orari come 18:00')}
      </Text>
      <Button disabled={!lasting} message="Continua" onPress={onContinue} />
    </>
  );
}

/** "4h (+1)" for a shift that ends on the next day; undefined while its times say nothing. */
function duration({ start, end }: OfferDraft): string | undefined {
  const hours = offerHours(start, end);
  return hours === undefined ? undefined : `${hours}h${end < start ? ' (+1)' : ''}`;
}

type TimeProps = { label: string; spoken: string; time: string; onChange(time: string): void };

function Time({ label, spoken, time, onChange }: TimeProps) {
  return (
    <View style={shiftStyles.grow}>
      <Labelled message={label}>
        <Field
          accessibilityMessage={spoken}
          keyboardType="numbers-and-punctuation"
          maxLength={5}
          onChangeText={onChange}
          value={time}
          wrong={!timeOfDay(time)}
        />
      </Labelled>
    </View>
  );
}

const styles = StyleSheet.create({
  title: { textTransform: 'capitalize' },
  day: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.small,
    flex: 1,
    justifyContent: 'center',
  },
  selected: solid(colours.accent),
  off: { opacity: 0.4 },
  number: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  chosen: { color: '#fff' },
});
