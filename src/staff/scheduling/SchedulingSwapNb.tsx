/*
 * Shows a person's upcoming shifts in a month beside the exchanges they have asked for. Swap
 * requests are filtered once and used twice: the pending ones get cards of their own, and each
 * upcoming shift looks up the state of its swap for its badge. The button for a new exchange only
 * calls back to the caller, which supplies the possible shifts as options.
 */
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, smallPrint } from '#/ui/theme';
import { longDay, shortDay, swapStatusView } from './labels';
import {
  Badge,
  MonthBar,
  type MonthProps,
  NothingHere,
  ShiftHead,
  shiftStyles,
  WrittenNote,
} from './ShiftParts';
import type { SchedulingRequest, ShiftPlan, SwapOption } from './schedulingRecords';

type Props = MonthProps & {
  profileId: string | null;
  today: string;
  /** Missing until the month was read. */
  plans?: ShiftPlan[];
  /** The person's own. */
  requests: SchedulingRequest[];
  /**
   * Shifts that can take part in an exchange; with none, the request button is locked.
   */
  options: SwapOption[];
  disabled: boolean;
  onRequest(): void;
};

/** A person's next shifts of a month, and what they asked to exchange. */
export function SchedulingSwapNb(props: Props) {
  const { day, onMonth, profileId, today, plans, requests, options, disabled, onRequest } = props;
  // Keeps every status, since the badges further down also need the decided swaps.
  const swaps = requests.filter(({ type }) => type === 'swap');
  const pending = swaps.filter(({ status }) => status === 'pending');
  // Stays undefined while the plans are unread, which locks the button yet shows no "no shifts"
  // message. Today's shifts are included, and a plan without a date becomes '' and drops out, as
  // '' sorts before any date. The filter makes a new array, so sorting does not reorder the
  // caller's plans.
  const ahead = plans
    ?.filter(
      (plan) => plan.profileId === profileId && plan.status === 'scheduled' && (plan.date ?? '') >= today,
    )
    .sort((one, other) => moment(one).localeCompare(moment(other)));
  // Looks only at swaps in which this shift is the one given away. A withdrawn swap is passed
  // over, and with no other the result is undefined, which swapStatusView also turns into a label
  // and tone.
  const stateOf = ({ planId }: ShiftPlan) =>
    swaps.find(({ originalPlanId, status }) => originalPlanId === planId && status !== 'withdrawn')?.status;

  return (
    <View style={shiftStyles.card}>
      <ShiftHead icon="Refresh" message="Scambia Turni" />
      <MonthBar day={day} onMonth={onMonth} />
      <Button
        disabled={disabled || !ahead?.length || options.length === 0}
        icon="Refresh"
        message="Richiedi Scambio"
        onPress={onRequest}
      />
      {ahead?.length === 0 ? <NothingHere message="Non hai turni futuri da scambiare" /> : null}
      {pending.length > 0 ? (
        <>
          <ShiftHead
            colour="#fbbf24"
            count={pending.length}
            icon="AlertTriangle"
            message="Le Mie Richieste in Attesa"
          />
          {pending.map((request) => (
            <PendingSwap key={request.requestId} request={request} />
          ))}
        </>
      ) : null}
      {ahead?.length ? <ShiftHead count={ahead.length} icon="Clock" message="I Miei Turni Futuri" /> : null}
      {ahead?.map((plan) => {
        const { label, tone } = swapStatusView(stateOf(plan));
        return (
          <View key={plan.planId} style={[shiftStyles.framed, shiftStyles.between]}>
            <View style={shiftStyles.grow}>
              <Text style={shiftStyles.day}>{longDay(plan.date ?? '')}</Text>
              <Text style={shiftStyles.text}>{`${plan.start ?? '--'} - ${plan.end ?? '--'}`}</Text>
            </View>
            <Badge message={label} style={tones[tone]} />
          </View>
        );
      })}
    </View>
  );
}

/**
 * Sort key of date and then start: '2030-03-07 09:00' comes before '2030-03-07 14:00', and both
 * before any shift of the 8th.
 */
const moment = ({ date, start }: ShiftPlan) => `${date} ${start}`;

/**
 * The first ten characters of requestedAt are its date part: '2030-03-07T14:05' gives
 * '2030-03-07'. No time zone is applied, so the day is the one written in the record.
 */
function PendingSwap({ request }: { request: SchedulingRequest }) {
  return (
    <View style={shiftStyles.framed}>
      <View style={shiftStyles.between}>
        <Badge message="In Attesa Manager" style={tones.muted} />
        <Text style={smallPrint}>{shortDay(request.requestedAt.slice(0, 10))}</Text>
      </View>
      <View style={shiftStyles.row}>
        <Exchanged message="Offro:" plan={request.originalPlan} />
        <Exchanged message="Per:" plan={request.targetPlan} />
      </View>
      <WrittenNote text={request.notes} />
    </View>
  );
}

/**
 * A null plan leaves the caption standing alone, so the two columns keep their places.
 */
function Exchanged({ message, plan }: { message: string; plan: SwapOption | null }) {
  return (
    <View style={shiftStyles.grow}>
      <Text message={message} style={smallPrint} />
      {plan ? <Text style={shiftStyles.name}>{`${shortDay(plan.date)} ${plan.start}`}</Text> : null}
    </View>
  );
}

/**
 * Looked up by the tone from swapStatusView, so each tone it returns needs an entry. The pending
 * cards use muted directly.
 */
const tones = StyleSheet.create({
  good: { backgroundColor: '#22c55e' },
  bad: { backgroundColor: '#dc2626' },
  outline: { borderColor: '#2a3240', borderWidth: 1, color: colours.text },
  muted: { backgroundColor: '#262c37' },
});
