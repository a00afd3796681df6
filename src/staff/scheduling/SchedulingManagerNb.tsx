/*
 * Draws the manager's page: a button to publish an open shift, a card for each shift still open,
 * the requests that wait for a decision, and the calendar. The pending requests are filtered once
 * at the top and then feed the counts on the cards, the list and the calendar, so the three agree.
 * The page keeps no state, and every press goes back to the caller through a callback.
 */
import { Button } from '#/ui/Button';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { font } from '#/ui/theme';
import type { CalendarMode } from './calendar';
import { dayLabel, openShiftTitle } from './labels';
import { ManagerCalendar } from './ManagerCalendar';
import { Pending, type Review } from './PendingRequests';
import { Badge, shiftStyles } from './ShiftParts';
import type { OpenShift, SchedulingRequest, ShiftPlan } from './schedulingRecords';

/**
 * The whole set is spread into the calendar, so a prop added here reaches ManagerCalendar too.
 */
export type ManagerProps = {
  mode: CalendarMode;
  /** The period that the calendar names was read. */
  isRead: boolean;
  day: string;
  today: string;
  plans: ShiftPlan[];
  openShifts: OpenShift[];
  /** Of all days. */
  requests: SchedulingRequest[];
  disabled: boolean;
  onCreate(): void;
  onCancelOpen(shift: OpenShift): void;
  onReview: Review;
  onAssign(day: string): void;
  onCancelPlan(plan: ShiftPlan): void;
  onDay(day: string): void;
  onMode(mode: CalendarMode): void;
};

/** A store's shifts as its manager plans them. */
export function SchedulingManagerNb(props: ManagerProps) {
  const { openShifts, requests, disabled, onCreate, onCancelOpen, onReview } = props;
  // Decided and withdrawn requests drop out here, so they raise no count on a card.
  const pending = requests.filter(({ status }) => status === 'pending');
  // Cards are limited to shifts with status 'open', whereas Pending gets the unfiltered shifts
  // along with the requests. A request may therefore belong to a shift that has no card above.
  return (
    <View style={styles.page}>
      <Text message="Programma i turni e assegna i posti scoperti" style={shiftStyles.text} />
      <Button disabled={disabled} icon="Plus" message="Pubblica Turno Scoperto" onPress={onCreate} />
      {openShifts
        .filter(({ status }) => status === 'open')
        .map((shift) => (
          <OfferedShift
            applications={pending.filter(({ openShiftId }) => openShiftId === shift.openShiftId).length}
            disabled={disabled}
            key={shift.openShiftId}
            onCancel={() => onCancelOpen(shift)}
            shift={shift}
          />
        ))}
      <Pending disabled={disabled} items={pending} onReview={onReview} openShifts={openShifts} />
      <ManagerCalendar {...props} pending={pending} />
    </View>
  );
}

/**
 * The applications are a count of pending requests for this shift, not of all that were ever made.
 */
type OfferProps = { shift: OpenShift; applications: number; disabled: boolean; onCancel(): void };

/**
 * The withdraw button exists only if the shift's allowedActions include cancelOpenShift; disabled
 * merely locks it. With 1 of 3 places left and 2 applications the card reads "1/3 liberi", a badge
 * with 2 and the plural sentence. One application takes the singular, and none removes both badge
 * and sentence.
 */
function OfferedShift({ shift, applications, disabled, onCancel }: OfferProps) {
  return (
    <View style={shiftStyles.card}>
      <View style={shiftStyles.between}>
        <View style={shiftStyles.grow}>
          <Text numberOfLines={1} style={shiftStyles.name}>
            {dayLabel(shift.date)}
          </Text>
          <Text style={shiftStyles.text}>{openShiftTitle(shift)}</Text>
        </View>
        {shift.allowedActions.includes('cancelOpenShift') ? (
          <IconButton disabled={disabled} icon="Trash" message="Ritira annuncio" onPress={onCancel} />
        ) : null}
      </View>
      <View style={shiftStyles.wrapping}>
        <Badge message={shift.role} style={pills.role} />
        <Text style={[styles.pill, pills.places]}>
          {`${shift.remaining}/${shift.capacity} `}
          {'liberi'}
        </Text>
        {applications > 0 ? <Badge message={`${applications} 🔔`} style={pills.applications} /> : null}
      </View>
      {applications > 0 ? (
        <Text style={styles.waiting}>
          {`${applications} `}
          {applications === 1
            ? 'candidatura da approvare nel Calendario Turni'
            : 'candidature da approvare nel Calendario Turni'}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * Backgrounds only. The places pill is a plain Text, so it takes its shape from styles.pill, with
 * the colour laid on top.
 */
const pills = StyleSheet.create({
  role: { backgroundColor: '#2563eb' },
  places: { backgroundColor: '#9333ea' },
  applications: { backgroundColor: '#d97706' },
});

/**
 * The radius far exceeds half the pill's height, which makes the ends round. Hiding the overflow
 * keeps the background inside those corners on platforms where Text would not clip it.
 */
const styles = StyleSheet.create({
  page: { gap: 12 },
  pill: {
    borderRadius: 999,
    color: '#fff',
    fontSize: font.tiny,
    fontWeight: '800',
    overflow: 'hidden',
    paddingHorizontal: 10,
    paddingVertical: 4,
  },
  waiting: { color: '#fbbf24', fontSize: font.small, lineHeight: 19 },
});
