/*
 * Draws a store's plans as a month of cells or a week of columns. The plans are grouped by day
 * once for each drawing, and both views look their days up in that grouping. In the month a cell
 * also counts requests and open shifts, and a press on it opens the day's panel under its week.
 * The shown day and the mode belong to the caller, who is told of each change, while the opened
 * day is kept here.
 */
import { memo, useState } from 'react';
import { counted, named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { Tabs } from '#/ui/Tabs';
import { colours, font, radius } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { byDay, calendarModes, calendarTurned, monthRows } from './calendar';
import { DayPanel } from './DayPanel';
import { DaysGrid } from './DaysGrid';
import {
  dayLabel,
  firstName,
  monthLayout,
  planStatusView,
  weekdayDay,
  weekdayShort,
  weekLayout,
} from './labels';
import type { ManagerProps } from './SchedulingManagerNb';
import { Legend, PeriodBar, ShiftHead, shiftStyles } from './ShiftParts';
import type { SchedulingRequest, ShiftPlan } from './schedulingRecords';

type Props = ManagerProps & { pending: SchedulingRequest[] };

/** The store's month or week; in the month a day opens under its row. */
export function ManagerCalendar(props: Props) {
  const { mode, isRead, day, onDay, onMode } = props;
  const isMonth = mode === 'month';
  // Both titles come from the same day, so a change of mode stays around that day.
  const { title } = isMonth ? monthLayout(day) : weekLayout(day);
  // The open day stays while the week or another month shows.
  const [openDay, setOpenDay] = useState<string | null>(null);
  // Cancelled plans leave before the grouping, so they appear in no cell, column or panel. A day
  // with nothing but cancelled plans therefore counts as one without anybody.
  const plansOf = byDay(props.plans.filter(({ status }) => status !== 'cancelled'));

  return (
    <View style={shiftStyles.card}>
      <ShiftHead icon="Calendar" message="Calendario Turni" />
      <Tabs chosen={mode} onChoose={onMode} tabs={calendarModes} />
      <PeriodBar
        next="Periodo successivo"
        onNext={() => onDay(calendarTurned(day, mode, 1))}
        onPrevious={() => onDay(calendarTurned(day, mode, -1))}
        previous="Periodo precedente"
        title={title}
        titleStyle={styles.title}
      />
      {isMonth ? (
        <Month {...props} onOpen={setOpenDay} openDay={openDay} plansOf={plansOf} />
      ) : (
        <Week day={day} isRead={isRead} plansOf={plansOf} today={props.today} />
      )}
    </View>
  );
}

/**
 * Looks up one day's plans. The callers read its length and map it at once, so a day without plans
 * must give an empty list.
 */
type PlansOf = (day: string) => ShiftPlan[];
type MonthProps = Props & { plansOf: PlansOf; openDay: string | null; onOpen(day: string | null): void };

/**
 * The panel goes under the week that holds openDay. The test for null is needed because a week may
 * have null for its empty places, and those would match when no day is open. In another month no
 * week holds the day, so the panel is gone until its month shows again.
 */
function Month({ plansOf, openDay, onOpen, pending, ...props }: MonthProps) {
  // Days are compared as text, which works because they are written year first with leading zeros:
  // 2027-01-05 comes before 2027-01-11. A past day gets a dimmed cell, and its panel offers no
  // assigning.
  const { day, today, openShifts, disabled, onReview, onCancelPlan, onAssign } = props;
  const { offset, dates } = monthLayout(day);
  // Swaps are left out of both the count in the cell and the list in the panel.
  const askedOf = byDay(pending.filter(({ type }) => type !== 'swap'));
  // Only shifts with the status open are counted in the cells; the panel is handed the whole list.
  const openOf = byDay(openShifts.filter(({ status }) => status === 'open'));
  return (
    <>
      <DaysGrid
        cell={(date) => (
          <DayCell
            asked={askedOf(date).length}
            date={date}
            isPast={date < today}
            isToday={date === today}
            offered={openOf(date).length}
            onOpen={onOpen}
            plans={plansOf(date)}
            selected={date === openDay}
          />
        )}
        rowHeight={74}
        rows={monthRows(offset, dates)}
        under={(week) =>
          openDay !== null && week.includes(openDay) ? (
            <DayPanel
              asked={askedOf(openDay)}
              day={openDay}
              disabled={disabled}
              isRead={props.isRead}
              onAssign={openDay < today ? undefined : onAssign}
              onCancelPlan={onCancelPlan}
              onClose={() => onOpen(null)}
              onReview={onReview}
              openShifts={openShifts}
              plans={plansOf(openDay)}
            />
          ) : null
        }
        weekdays={weekdayShort}
      />
      <Legend entries={legend} />
    </>
  );
}

/**
 * The colours of the last two entries are written again in the styles of the badge and of the
 * offered text, so a change must be made in both places.
 */
const legend: [message: string, colour: string][] = [
  ['Programmato', '#8b5cf6'],
  ['In corso', '#22c55e'],
  ['Candidature', '#fbbf24'],
  ['Turni scoperti', '#22c55e'],
];

/**
 * memo compares these one by one, so asked and offered are counts: equal numbers spare a drawing
 * where new lists would not. plans is compared by identity. onOpen takes the day, so that one
 * function serves every cell instead of a new one for each.
 */
type CellProps = {
  date: string;
  plans: ShiftPlan[];
  asked: number;
  offered: number;
  selected: boolean;
  isToday: boolean;
  isPast: boolean;
  onOpen(day: string | null): void;
};

/** Few views, and none drawn again that did not change: a month has some thirty of them. */
const DayCell = memo(function DayCell({ date, plans, asked, offered, selected, ...props }: CellProps) {
  const { isToday, isPast, onOpen } = props;
  const { t } = useAppPreferences();
  // At most two plans get a chip and the rest become a number: five plans show two chips and +3.
  const [first, second] = plans;
  // Names everybody on the day, also those whom the cell has no room for. A count of zero leaves
  // false in the list, which is filtered out before joining.
  const spoken = [
    dayLabel(date),
    ...plans.map(({ displayName }) => displayName),
    asked > 0 && named(t, 'Candidature', asked),
    offered > 0 && counted(t, '{count} scoperti', offered),
  ];
  // A press on the open day gives null and so closes it. Where several border colours apply the
  // later style wins: today's gives way to that of requests, and both to that of the open day. A
  // past day only fades, so it keeps its border.
  return (
    <Pressable
      accessibilityLabel={date}
      accessibilityRole="button"
      accessibilityState={{ expanded: selected }}
      accessibilityValue={{ text: spoken.filter(Boolean).join(', ') }}
      onPress={() => onOpen(selected ? null : date)}
      style={[
        styles.day,
        isToday && styles.today,
        asked > 0 && styles.asked,
        selected && styles.open,
        isPast && styles.past,
      ]}
    >
      <Text style={styles.number}>{Number(date.slice(8))}</Text>
      {asked > 0 ? (
        <View style={styles.badge}>
          <ShellIcon color="#111827" name="Bell" size={8} />
          <Text style={styles.asking}>{asked}</Text>
        </View>
      ) : null}
      {first ? <Chip plan={first} /> : null}
      {second ? <Chip plan={second} /> : null}
      {plans.length > 2 ? <Text style={styles.more}>{`+${plans.length - 2}`}</Text> : null}
      {offered > 0 ? (
        <Text
          message="{count} scoperti"
          numberOfLines={2}
          style={styles.offered}
          values={{ count: offered }}
        />
      ) : null}
    </Pressable>
  );
});

/**
 * Cuts the first name to three characters, as a cell is a seventh of the width: Marco becomes Mar.
 */
function Chip({ plan: { displayName, status } }: { plan: ShiftPlan }) {
  const { color, bg, border } = planStatusView(status);
  return (
    <Written numberOfLines={1} style={[styles.chip, { backgroundColor: bg, borderColor: border, color }]}>
      {firstName(displayName).slice(0, 3)}
    </Written>
  );
}

type WeekProps = Pick<Props, 'day' | 'today' | 'isRead'> & { plansOf: PlansOf };

/**
 * Shows plans only, with no requests, open shifts or actions. The word for an uncovered day needs
 * isRead, so that a week which failed to load does not claim that nobody works.
 */
function Week({ day, today, isRead, plansOf }: WeekProps) {
  return (
    <View style={styles.week}>
      {weekLayout(day).dates.map((date) => {
        // Sorts a copy, because sort changes its array in place and this one comes from the shared
        // grouping. Hours compare as text, 09:00 before 18:00, and a plan without a start counts
        // as empty text and comes first.
        const plans = [...plansOf(date)].sort((one, other) =>
          (one.start ?? '').localeCompare(other.start ?? ''),
        );
        return (
          <View key={date} style={[styles.column, date === today && styles.todayColumn]}>
            <Text style={[styles.columnHead, date === today && styles.todayHead]}>{weekdayDay(date)}</Text>
            {plans.map((plan) => (
              <PlanBlock key={plan.planId} plan={plan} />
            ))}
            {isRead && plans.length === 0 ? (
              <Text message="scoperto" numberOfLines={1} style={styles.nobody} />
            ) : null}
          </View>
        );
      })}
    </View>
  );
}

/**
 * A missing end drops the dash too: 18:00 alone, but 18:00–23:00 with both. Without a start the
 * end keeps its dash before it.
 */
function PlanBlock({ plan: { displayName, start, end, status } }: { plan: ShiftPlan }) {
  const { color, bg, border } = planStatusView(status);
  return (
    <View style={[styles.block, { backgroundColor: bg, borderColor: border }]}>
      <Written numberOfLines={1} style={[styles.blockName, { color }]}>
        {displayName}
      </Written>
      <Text style={styles.blockTime}>{`${start ?? ''}${end ? `–${end}` : ''}`}</Text>
    </View>
  );
}

/**
 * Cells and columns have a transparent border from the start, so that marking one only changes its
 * colour and does not move what is inside.
 */
const styles = StyleSheet.create({
  title: { textTransform: 'lowercase' },
  day: {
    backgroundColor: colours.raised,
    borderColor: 'transparent',
    borderRadius: 8,
    borderWidth: 1,
    flex: 1,
    gap: 2,
    overflow: 'hidden',
    padding: 3,
  },
  today: { borderColor: 'rgba(34,211,238,.5)' },
  asked: { borderColor: 'rgba(251,191,36,.6)' },
  open: { borderColor: '#22d3ee' },
  past: { opacity: 0.5 },
  number: { color: colours.text, fontSize: font.small, fontWeight: '700' },
  badge: {
    alignItems: 'center',
    backgroundColor: '#fbbf24',
    borderRadius: 6,
    flexDirection: 'row',
    paddingHorizontal: 2,
    position: 'absolute',
    right: 2,
    top: 3,
  },
  asking: { color: '#111827', fontSize: 10, fontWeight: '800' },
  chip: {
    borderRadius: 4,
    borderWidth: 1,
    fontSize: 10,
    fontWeight: '700',
    overflow: 'hidden',
    textAlign: 'center',
  },
  more: { color: '#a855f7', fontSize: 10, fontWeight: '700', textAlign: 'center' },
  offered: {
    color: '#22c55e',
    fontSize: 10,
    fontWeight: '700',
    letterSpacing: -0.3,
    lineHeight: 12,
    // As wide as the cell: on small phones its one long word takes all of it.
    marginHorizontal: -3,
    marginTop: 'auto',
    // A browser would cut it at the width between the cell's edges.
    maxWidth: '130%',
    textAlign: 'center',
  },
  week: { flexDirection: 'row', gap: 3 },
  column: { borderColor: 'transparent', borderRadius: 8, borderWidth: 1, flex: 1, gap: 4, padding: 1 },
  todayColumn: { borderColor: '#22d3ee' },
  columnHead: {
    color: colours.muted,
    fontSize: font.tiny,
    fontWeight: '700',
    paddingVertical: 4,
    textAlign: 'center',
  },
  todayHead: { color: '#22d3ee' },
  block: { borderRadius: radius.small / 2, borderWidth: 1, padding: 2 },
  blockName: { fontSize: 10, fontWeight: '700' },
  blockTime: { color: colours.text, fontSize: 9, lineHeight: 12 },
  nobody: { color: colours.muted, fontSize: 9, textAlign: 'center' },
});
