/*
 * Presents a person's scheduling in four tabs, with the caller holding the chosen tab, day and
 * mode. The chosen key picks a component from a table, and that component receives the full set of
 * props and narrows the plans or requests to what it shows. Three of the tabs end in the same
 * request list, while the open shifts hand matching requests to their cards. Presses travel back
 * through the shared actions.
 */
import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Tabs } from '#/ui/Tabs';
import { colours } from '#/ui/theme';
import type { CalendarMode } from './calendar';
import { dayLabel } from './labels';
import { SchedulingCalendar } from './SchedulingCalendar';
import { OpenShiftCard, PlanCard, RequestCard, type ShiftActions } from './ShiftCards';
import { shiftStyles } from './ShiftParts';
import type { OpenShift, SchedulingRequest, ShiftPlan } from './schedulingRecords';

/**
 * Derived from the tabs list, so a key added there widens this type by itself.
 */
export type SchedulingTab = (typeof tabs)[number]['key'];

type Props = {
  day: string;
  today: string;
  onDay(day: string): void;
  mode: CalendarMode;
  onMode(mode: CalendarMode): void;
  /** The period that the calendar names was read. */
  isRead: boolean;
  tab: SchedulingTab;
  onTab(tab: SchedulingTab): void;
  plans: ShiftPlan[];
  openShifts: OpenShift[];
  requests: SchedulingRequest[];
  disabled: boolean;
  /** Each begins an operation that is confirmed before it is sent. */
  actions: ShiftActions & { onAvailable(day: string): void; onSwap(): void };
};

/**
 * The order is the order on screen. Without "as const" the keys would widen to string and
 * SchedulingTab would accept any text.
 */
const tabs = [
  { key: 'calendar', label: 'Calendario' },
  { key: 'open', label: 'Aperti' },
  { key: 'swap', label: 'Scambi' },
  { key: 'history', label: 'Richieste e storia' },
] as const;

/**
 * Needs a component for each key in tabs, or the lookup by props.tab fails to compile. The
 * components can be named before they appear because function declarations are hoisted.
 */
const views = { calendar: CalendarTab, open: OpenTab, swap: SwapTab, history: HistoryTab };

/** A person's own shifts at a store: their days, the places on offer, and all that they asked for. */
export function SchedulingTabs(props: Props) {
  // JSX treats a name as a component only when it starts with a capital, and the underscore keeps
  // it apart from the imported View. Each tab is a different component type, so switching unmounts
  // the old one along with any local state in it.
  const View_ = views[props.tab];
  return (
    <View style={styles.page}>
      <Tabs chosen={props.tab} onChoose={props.onTab} tabs={tabs} />
      <View_ {...props} />
    </View>
  );
}

/**
 * Shows the chosen day below the calendar. A plan that needs review and has no date belongs to no
 * day, so it appears under every day rather than under none. The request list is spread from props
 * first and then given the filtered requests; the reverse order would show them all.
 */
function CalendarTab(props: Props) {
  const { day, plans, requests, disabled, actions } = props;
  return (
    <>
      <SchedulingCalendar {...props} />
      <Text accessibilityRole="header" style={styles.day}>
        {dayLabel(day)}
      </Text>
      <Button disabled={disabled} message="Invia disponibilità" onPress={() => actions.onAvailable(day)} />
      {plans
        .filter(({ date, needsReview }) => date === day || (needsReview && !date))
        .map((plan) => (
          <PlanCard actions={actions} disabled={disabled} key={plan.planId} plan={plan} />
        ))}
      <Requests
        {...props}
        requests={requests.filter(({ date, type }) => date === day && type === 'calendar')}
      />
    </>
  );
}

/**
 * The message about no places waits for isRead, so a period still being read is not reported as
 * empty. Each card gets the shift's requests whatever their status.
 */
function OpenTab({ isRead, openShifts, requests, disabled, actions }: Props) {
  return (
    <>
      <Heading message="Posti aperti" />
      {openShifts.map((shift) => (
        <OpenShiftCard
          actions={actions}
          disabled={disabled}
          key={shift.openShiftId}
          requests={requests.filter(({ openShiftId }) => openShiftId === shift.openShiftId)}
          shift={shift}
        />
      ))}
      {isRead && openShifts.length === 0 ? (
        <Text message="Nessun posto aperto nel periodo." style={shiftStyles.text} />
      ) : null}
    </>
  );
}

/**
 * Lists swaps of every status, not just those that wait.
 */
function SwapTab(props: Props) {
  return (
    <>
      <Text
        message="Seleziona due piani esatti nello stesso periodo del calendario."
        style={shiftStyles.text}
      />
      <Button disabled={props.disabled} message="Richiedi scambio" onPress={props.actions.onSwap} />
      <Requests {...props} requests={props.requests.filter(({ type }) => type === 'swap')} />
    </>
  );
}

/**
 * Passes the requests on unfiltered, so withdrawn and decided ones appear here as well.
 */
function HistoryTab(props: Props) {
  return (
    <>
      <Heading message="Richieste e storia" />
      <Requests {...props} />
      {props.requests.length === 0 ? (
        <Text message="Nessuna richiesta registrata." style={shiftStyles.text} />
      ) : null}
    </>
  );
}

/**
 * Keeps the order it is given and draws nothing for an empty list; a message for that case is up
 * to the tab.
 */
function Requests({ requests, disabled, actions }: Pick<Props, 'requests' | 'disabled' | 'actions'>) {
  return requests.map((request) => (
    <RequestCard actions={actions} disabled={disabled} key={request.requestId} request={request} />
  ));
}

const styles = StyleSheet.create({
  page: { gap: 12 },
  day: { color: colours.text, fontSize: 17, fontWeight: '700' },
});
