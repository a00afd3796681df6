/*
 * Shows a month as a grid in which a person offers to work on a day. Standing offers are picked
 * out of the requests and matched to the cells by date. A day with an offer shows its state and
 * perhaps a way to withdraw it, while a day without one is itself the button that starts an offer.
 * Both go to the caller as callbacks, so a cell changes only when new requests arrive.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius } from '#/ui/theme';
import { monthRows } from './calendar';
import { DaysGrid } from './DaysGrid';
import { dayLabel, monthLayout, weekdayShort } from './labels';
import { Legend, MonthBar, type MonthProps, ShiftHead, shiftStyles } from './ShiftParts';
import type { SchedulingRequest } from './schedulingRecords';

type Props = MonthProps & {
  today: string;
  /** The person's own. */
  requests: SchedulingRequest[];
  disabled: boolean;
  /**
   * Reached only from a day that has no standing offer and is not past.
   */
  onPick(day: string): void;
  onWithdraw(request: SchedulingRequest): void;
};

/** A month in which one of the staff says when they could work. */
export function SchedulingRequestsNb({ day, today, requests, disabled, onMonth, onPick, onWithdraw }: Props) {
  const { t } = useAppPreferences();
  // The offset and the dates belong together: monthRows uses both to lay the month out in rows
  // under the weekdays.
  const { offset, dates } = monthLayout(day);
  // Leaving out withdrawn offers turns their day back into one that can be picked. A rejected
  // offer stays and keeps its day occupied.
  const offers = requests.filter(({ type, status }) => type === 'calendar' && status !== 'withdrawn');
  return (
    <View style={shiftStyles.card}>
      <ShiftHead icon="Calendar" message="Candidati per un Turno" />
      <MonthBar day={day} onMonth={onMonth} />
      <DaysGrid
        cell={(date) => (
          <Day
            date={date}
            disabled={disabled}
            offered={offers.find((request) => request.date === date)}
            onPick={onPick}
            onWithdraw={onWithdraw}
            today={today}
          />
        )}
        rowHeight={56}
        rows={monthRows(offset, dates)}
        weekdays={weekdayShort.map((weekday) => t(weekday).toUpperCase())}
      />
      <Legend entries={Object.values(states)} />
    </View>
  );
}

/**
 * Serves the cells by status and the legend by value, so wording and colours match in both. The
 * order here is the order of the legend.
 */
const states: Record<string, [message: string, colour: string]> = {
  pending: ['In Attesa', '#262c37'],
  approved: ['Approvato', '#22c55e'],
  rejected: ['Rifiutato', '#dc2626'],
};

type DayProps = Pick<Props, 'today' | 'disabled' | 'onPick' | 'onWithdraw'> & {
  date: string;
  /**
   * The standing offer for this date, if there is one.
   */
  offered?: SchedulingRequest;
};

/**
 * Returns a plain View for an offered day, because the withdraw button sits inside it, and one
 * large button for a free day.
 */
function Day({ date, today, offered, disabled, onPick, onWithdraw }: DayProps) {
  const { t } = useAppPreferences();
  // Cuts the day out of a date in year-month-day form and drops the leading zero: '2030-03-07'
  // gives '07', then 7.
  const number = <Text style={styles.number}>{Number(date.slice(8))}</Text>;
  // Dates in this form sort as text in calendar order, so '2030-03-07' < '2030-03-10' holds
  // without parsing. Conditions that fail leave false in the array, which styles ignore.
  const look = [styles.day, date === today && styles.today, date < today && styles.past];
  if (offered) {
    // A status without an entry falls back to empty texts; destructuring undefined would throw
    // instead.
    const [message, backgroundColor] = states[offered.status] ?? ['', ''];
    return (
      <View
        accessibilityLabel={date}
        accessibilityValue={{ text: `${dayLabel(date)}, ${t(message)}` }}
        style={look}
      >
        {number}
        <Text
          adjustsFontSizeToFit
          message={message}
          numberOfLines={1}
          style={[styles.state, { backgroundColor }]}
        />
        {offered.status === 'pending' && offered.allowedActions.includes('withdrawRequest') ? (
          <Pressable
            accessibilityRole="button"
            accessibilityState={{ disabled }}
            disabled={disabled}
            hitSlop={8}
            onPress={() => onWithdraw(offered)}
          >
            <Text message="Annulla" numberOfLines={1} style={styles.withdraw} />
          </Pressable>
        ) : null}
      </View>
    );
  }
  // Today can still be picked, as only earlier dates are locked. Withdrawing, in the branch above,
  // follows the status and allowedActions rather than the date.
  const off = disabled || date < today;
  return (
    <Pressable
      accessibilityLabel={date}
      accessibilityRole="button"
      accessibilityState={{ disabled: off }}
      accessibilityValue={{ text: dayLabel(date) }}
      disabled={off}
      onPress={() => onPick(date)}
      style={look}
    >
      {number}
    </Pressable>
  );
}

/**
 * Every day has a border of the same width, transparent by default, so marking today changes the
 * colour without shifting the cell's content.
 */
const styles = StyleSheet.create({
  day: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderColor: 'transparent',
    borderRadius: radius.small,
    borderWidth: 1,
    flex: 1,
    gap: 3,
    overflow: 'hidden',
    paddingTop: 5,
  },
  today: { borderColor: colours.brand },
  past: { opacity: 0.5 },
  number: { color: colours.text, fontSize: font.small, fontWeight: '700' },
  state: {
    alignSelf: 'stretch',
    color: '#fff',
    fontSize: 10,
    fontWeight: '700',
    paddingVertical: 2,
    textAlign: 'center',
  },
  withdraw: { color: colours.accentText, fontSize: 10, fontWeight: '700', paddingBottom: 3 },
});
