import { memo } from 'react';
import { madeOnce } from '#/core/formats/formatter';
import { named } from '#/i18n/filled';
import type { Language } from '#/i18n/translate';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Tabs } from '#/ui/Tabs';
import { colours, font, radius, space } from '#/ui/theme';
import {
  byDay,
  type CalendarMode,
  calendarCells,
  calendarModes,
  calendarTurned,
  daysFrom,
  monthRows,
  schedulingToday,
} from './calendar';
import { DaysGrid } from './DaysGrid';
import { PeriodBar, shiftStyles } from './ShiftParts';
import type { OpenShift, SchedulingRequest, ShiftPlan } from './schedulingRecords';

type Props = {
  day: string;
  today: string;
  mode: CalendarMode;
  onDay(day: string): void;
  onMode(mode: CalendarMode): void;
  plans: ShiftPlan[];
  requests: SchedulingRequest[];
  openShifts: OpenShift[];
};

const locales = { it: 'it-IT', fr: 'fr-FR', en: 'en-GB', es: 'es-ES' };

const wording = madeOnce((language: Language) => {
  const write = (options: Intl.DateTimeFormatOptions) => {
    const format = new Intl.DateTimeFormat(locales[language], { ...options, timeZone: 'UTC' });
    return (day: string) => format.format(new Date(`${day}T12:00:00Z`));
  };
  return {
    month: write({ month: 'long', year: 'numeric' }),
    // Any week from a Monday to a Sunday.
    weekdays: daysFrom('2026-11-02', 7).map(write({ weekday: 'short' })),
  };
});

export function SchedulingCalendar({ day, today, mode, onDay, onMode, ...records }: Props) {
  const { plans, requests, openShifts } = records;
  const { preferences, t } = useAppPreferences();
  const { month, weekdays } = wording(preferences.language);
  const plansOf = byDay(plans.filter(({ status }) => status !== 'cancelled'));
  const requestsOf = byDay(requests.filter(({ status }) => status === 'pending'));
  const openOf = byDay(openShifts.filter(({ status }) => status === 'open'));

  return (
    <View style={shiftStyles.card}>
      <PeriodBar
        next="Periodo successivo"
        onNext={() => onDay(calendarTurned(day, mode, 1))}
        onPrevious={() => onDay(calendarTurned(day, mode, -1))}
        previous="Periodo precedente"
        title={month(day)}
      />
      <View style={styles.modes}>
        <View style={shiftStyles.grow}>
          <Tabs chosen={mode} onChoose={onMode} tabs={calendarModes} />
        </View>
        <Button kind="quiet" message="Oggi" onPress={() => onDay(schedulingToday())} />
      </View>
      <DaysGrid
        cell={(date) => {
          const planned = plansOf(date);
          const asked = requestsOf(date).length;
          return (
            <DayCell
              day={date}
              isOther={date.slice(0, 7) !== day.slice(0, 7)}
              isToday={date === today}
              marks={marks(planned, asked > 0, openOf(date).length > 0)}
              onDay={onDay}
              selected={date === day}
              spoken={[date, named(t, 'Piani', planned.length), named(t, 'Richieste', asked)].join(' · ')}
            />
          );
        }}
        rowHeight={46}
        rows={monthRows(0, calendarCells(day, mode))}
        weekdays={weekdays}
      />
    </View>
  );
}

/** The dots' colours, apart from each other by blanks: a text, so that an unchanged cell is not drawn again. */
function marks(plans: ShiftPlan[], isAsked: boolean, isOpen: boolean): string {
  const isRunning = plans.some(({ status }) => status === 'in_progress');
  return [
    plans.length > 0 && (isRunning ? '#4ade80' : colours.violet),
    isAsked && '#fbbf24',
    isOpen && '#22d3ee',
  ]
    .filter(Boolean)
    .join(' ');
}

type CellProps = {
  day: string;
  spoken: string;
  marks: string;
  selected: boolean;
  isToday: boolean;
  /** Of the month before or after. */
  isOther: boolean;
  onDay(day: string): void;
};

const DayCell = memo(function DayCell({ day, spoken, marks, selected, isToday, isOther, onDay }: CellProps) {
  return (
    <Pressable
      accessibilityLabel={spoken}
      accessibilityRole="button"
      accessibilityState={{ selected }}
      onPress={() => onDay(day)}
      style={[styles.day, isToday && styles.today, selected && styles.selected, isOther && styles.other]}
      testID={`schedule-day-${day}`}
    >
      <Text style={[styles.number, selected && styles.chosen]}>{Number(day.slice(8))}</Text>
      {marks === '' ? null : (
        <View style={styles.dots}>
          {marks.split(' ').map((backgroundColor) => (
            <View key={backgroundColor} style={[styles.dot, { backgroundColor }]} />
          ))}
        </View>
      )}
    </Pressable>
  );
});

const styles = StyleSheet.create({
  modes: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  day: {
    alignItems: 'center',
    borderColor: 'transparent',
    borderRadius: radius.small,
    borderWidth: 1,
    flex: 1,
    gap: 3,
    paddingTop: 7,
  },
  today: { borderColor: '#22d3ee' },
  selected: { backgroundColor: '#164e63', borderColor: '#22d3ee' },
  other: { opacity: 0.5 },
  number: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  chosen: { color: '#fff' },
  dots: { flexDirection: 'row', gap: 3 },
  dot: { borderRadius: 3, height: 6, width: 6 },
});
