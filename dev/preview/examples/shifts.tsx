/*
 * Feeds the scheduling screens with made-up data and lets tabs choose which one shows. plansOf,
 * offers and requests build their records from dates and simple arithmetic, without chance.
 * ShiftsExample holds the day, the calendar mode and the inner tab, works the plans out again at
 * each render, and passes the same calendar props to each screen. The actions do nothing, so
 * pressing them leaves the data as it is.
 */
import { useState } from 'react';
import {
  type CalendarMode,
  calendarRange,
  daysFrom,
  schedulingToday,
  weekdayIndex,
} from '#/staff/scheduling/calendar';
import { SchedulingManagerNb } from '#/staff/scheduling/SchedulingManagerNb';
import { SchedulingOpenNb } from '#/staff/scheduling/SchedulingOpenNb';
import { SchedulingRequestsNb } from '#/staff/scheduling/SchedulingRequestsNb';
import { SchedulingSwapNb } from '#/staff/scheduling/SchedulingSwapNb';
import { type SchedulingTab, SchedulingTabs } from '#/staff/scheduling/SchedulingTabs';
import type { OpenShift, SchedulingRequest, ShiftPlan } from '#/staff/scheduling/schedulingRecords';
import { brusselsShift } from '#/staff/scheduling/shiftTimes';
import { SafeAreaView, ScrollView, StyleSheet } from '#/ui/kit';
import { Tabs } from '#/ui/Tabs';
import { colours, space } from '#/ui/theme';

const first = ['Luca', 'Emma', 'Fatima', 'Hugo', 'Élodie', 'Matteo', 'Nora', 'Lucas', 'Sara', 'Thomas'];
const last = ['Moretti', 'Dubois', 'El Idrissi', 'Lemaire', 'Van den Berghe', 'Ricci'];
/**
 * Ten first names for each of six last names make 60 people. A person's number is ten times the
 * last name's place plus the first name's, so 0 is Luca Moretti and 1 is Emma Moretti.
 */
const team = last.flatMap((name) => first.map((called) => `${called} ${name}`));
/**
 * Makes an id shaped like a UUID: id(2, 1) is 22222222-0000-4000-8000-000000000001. The kind must
 * be one digit to fill eight places; 1 is a plan, 2 a profile, 3 an open shift and 4 a request.
 */
const id = (kind: number, number: number) =>
  `${String(kind).repeat(8)}-0000-4000-8000-${String(number).padStart(12, '0')}`;
const nothing = () => {};

/** Sixty people who each work on five days of a week. */
function plansOf(day: string, mode: CalendarMode): ShiftPlan[] {
  const today = schedulingToday();
  const { fromDate, toDate } = calendarRange(day, mode);
  const dates = daysFrom(fromDate, 31).filter((date) => date <= toDate);
  // A team under 100 keeps place * 100 + number unique within one call: the second date starts at
  // 100.
  return dates.flatMap((date, place) =>
    team.flatMap((displayName, number) => {
      // Each person is off for two days in seven. Number 3 is off at weekdays 2 and 3, where the
      // sum is 5 and 6; adding the number spreads the free days over the team.
      if ((number + weekdayIndex(date)) % 7 > 4) return [];
      const [start, end] = number % 2 === 0 ? ['11:00', '15:00'] : ['17:30', '23:00'];
      // Only plans after today are 'scheduled', and only those get cancelPlan below.
      const status = date < today ? 'completed' : date === today ? 'in_progress' : 'scheduled';
      return {
        planId: id(1, place * 100 + number),
        profileId: id(2, number),
        displayName,
        expectedBinding: '',
        date,
        start: start as string,
        end: end as string,
        startsAt: '',
        endsAt: '',
        notes: null,
        revision: '0',
        status,
        provenance: 'native',
        sourceShiftId: null,
        needsReview: false,
        allowedActions: status === 'scheduled' ? ['cancelPlan'] : [],
      } satisfies ShiftPlan;
    }),
  );
}

function offers(today: string): OpenShift[] {
  // The three offers have 2, 1 and 0 places left, so the last is full. The spread comes first so
  // that the fields written here win.
  return daysFrom(today, 3).map((date, number) => ({
    ...brusselsShift(date, '18:00', '00:30'),
    openShiftId: id(3, number),
    date,
    start: '18:00',
    end: '00:30',
    description: 'Servizio ai tavoli, accoglienza dei clienti e supporto in sala.',
    role: 'cameriere',
    urgency: (['urgent', 'high', 'normal'] as const)[number] ?? 'low',
    offeredRateMinor: 1_250,
    capacity: 3,
    remaining: 2 - number,
    status: 'open',
    revision: '0',
    allowedActions: ['cancelOpenShift', 'applyOpenShift'],
  }));
}

function requests(today: string): SchedulingRequest[] {
  const statuses = ['pending', 'approved', 'rejected', 'pending', 'pending'] as const;
  return daysFrom(today, 5).map((date, number) => {
    // The week's plans are cut to this date, and the first two people at work become the two sides
    // of a swap. Their times are overwritten, so both show 17:30 to 23:00.
    const [originalPlan, targetPlan] = plansOf(date, 'week')
      .filter((plan) => plan.date === date)
      .map((plan) => ({
        ...plan,
        date,
        start: '17:30',
        end: '23:00',
        startsAt: '',
        endsAt: '',
        eligible: true,
        reason: null,
      }));
    // Only the fifth request is a swap, and it alone carries plans. The fourth asks for the first
    // open shift, and the others are calendar requests.
    const isSwap = number === 4;
    return {
      requestId: id(4, number),
      profileId: id(2, number),
      displayName: team[number * 7] ?? '',
      type: isSwap ? 'swap' : number === 3 ? 'open' : 'calendar',
      status: statuses[number] ?? 'pending',
      revision: '0',
      date,
      start: '17:30',
      end: '23:00',
      notes: number === 0 ? 'Posso restare fino a chiusura.' : null,
      reason: null,
      reviewedAt: null,
      requestedAt: `${today}T09:00:00Z`,
      openShiftId: number === 3 ? id(3, 0) : null,
      originalPlanId: null,
      targetPlanId: null,
      originalPlan: (isSwap && originalPlan) || null,
      targetPlan: (isSwap && targetPlan) || null,
      expectedTargets: {},
      allowedActions: number === 2 ? ['withdrawRequest'] : ['approve', 'reject', 'withdrawRequest'],
    };
  });
}

const views = [
  { key: 'none', label: 'Chiuso' },
  { key: 'manager', label: 'Store' },
  { key: 'open', label: 'Open' },
  { key: 'days', label: 'Days' },
  { key: 'swap', label: 'Swaps' },
  { key: 'tabs', label: 'Tabs' },
] as const;

/** The shifts of a large team, as its manager and its people see them. */
export function ShiftsExample() {
  const today = schedulingToday();
  const [view, setView] = useState<(typeof views)[number]['key']>('none');
  const [day, onDay] = useState(today);
  const [mode, onMode] = useState<CalendarMode>('month');
  const [tab, onTab] = useState<SchedulingTab>('calendar');
  // The initialisers run once, so requests and offers stay the same while day and mode change;
  // plans follow both.
  const [asked] = useState(() => requests(today));
  const [openShifts] = useState(() => offers(today));
  const plans = plansOf(day, mode);
  // Person 1, Emma Moretti, is the one looking. Her odd number gives her evenings, and the swap
  // screen gets the same profile id.
  const own = plans.filter(({ profileId }) => profileId === id(2, 1));
  const calendar = { day, today, mode, isRead: true, onDay, onMode };
  const shared = { ...calendar, openShifts, requests: asked, disabled: false };
  const actions = {
    onCancelPlan: nothing,
    onCancelOpen: nothing,
    onReview: nothing,
    onApply: nothing,
    onWithdraw: nothing,
    onAvailable: nothing,
    onSwap: nothing,
  };
  return (
    <SafeAreaView style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <Tabs chosen={view} onChoose={setView} tabs={views} />
        {view === 'manager' ? (
          <SchedulingManagerNb {...shared} {...actions} onAssign={nothing} onCreate={nothing} plans={plans} />
        ) : null}
        {view === 'open' ? <SchedulingOpenNb {...shared} {...actions} onMonth={onDay} /> : null}
        {view === 'days' ? (
          <SchedulingRequestsNb {...shared} {...actions} onMonth={onDay} onPick={onDay} />
        ) : null}
        {view === 'swap' ? (
          <SchedulingSwapNb
            {...shared}
            onMonth={onDay}
            onRequest={nothing}
            options={[]}
            plans={own}
            profileId={id(2, 1)}
          />
        ) : null}
        {view === 'tabs' ? (
          <SchedulingTabs {...shared} actions={actions} onTab={onTab} plans={own} tab={tab} />
        ) : null}
      </ScrollView>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: colours.ground, flex: 1 },
  content: { gap: space.m, padding: space.m },
});
