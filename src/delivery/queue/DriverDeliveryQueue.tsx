import { useState } from 'react';
import { decimalEuros } from '#/core/formats/money';
import { useJustAppeared, useJustChanged } from '#/core/screen/useJustChanged';
import { useLatest } from '#/core/screen/useLatest';
import { useNow } from '#/core/screen/useNow';
import {
  type Delivery,
  type DeliveryViewer,
  daySummary,
  num,
  orderQueue,
  sameDay,
} from '#/drivers/runs/deliveries';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Fold, HeldFold } from '#/ui/Fold';
import { StyleSheet, Text, View } from '#/ui/kit';
import { usePageTop } from '#/ui/pageTop';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { openDirections } from '../directions';
import type { MovedRun, RunAction } from '../useDeliveryActions';
import { DeliveryCard } from './DeliveryCard';

/** What the cards ask the screen to do. */
export type QueueHandlers = {
  run(action: RunAction, deliveryId: string): void;
  /** Has the customer pay by card at the door. */
  pay(run: Delivery): void;
  /** Takes the photo that proves a delivery. */
  proof(deliveryId: string): void;
  issue(run: Delivery): void;
  error(message: string): void;
};

/** Who looks at the cards, and the driver whom they have chosen to hand runs to. */
export type QueueViewer = DeliveryViewer & { proofEnabled: boolean; assignId?: string; assignName?: string };

type Props = QueueViewer & {
  deliveries: Delivery[];
  /** Comes first, and open. */
  initialDelivery?: string;
  /** The run whose last step has changed the order. */
  moved?: MovedRun;
  busy: boolean;
  handlers: QueueHandlers;
};

const minute = 60_000;

/** The runs that are open, each with what its viewer can do next, and those that were closed today. */
export function DriverDeliveryQueue({ deliveries, initialDelivery, moved, busy, handlers, ...who }: Props) {
  const { actorId, isDriver, canManage, proofEnabled, assignId, assignName } = who;
  const viewer = { actorId, isDriver, canManage, proofEnabled, assignId, assignName };
  const on = useSteady(handlers);
  const isMoving = deliveries.some(({ state }) => state === 'in_transit');
  const now = useNow(isMoving ? minute / 2 : 10 * minute);
  const queue = orderQueue(deliveries, initialDelivery);
  // A run that goes brings the next one, with the same buttons, under the finger that has just pressed.
  const hasMoved = useJustChanged(queue.map(({ id }) => id).join());
  const isAsked = ({ id }: Delivery) => id === initialDelivery;
  const closed = deliveries
    .filter((run) => run.state === 'delivered' && sameDay(run.delivered_at, now))
    .sort((one, other) => Number(isAsked(other)) - Number(isAsked(one)))
    .slice(0, 8);
  const [isClosedOpen, setClosedOpen] = useState(closed.some(isAsked));
  // Whoever comes for one run finds it at once, however much stands above it.
  const top = usePageTop(useJustAppeared(0));
  const stops = queue.flatMap((run) => (run.driver_user_id === actorId && run.address ? [run.address] : []));

  // The driver goes on with the run that they have started, or after the last one with the next.
  const following = usePageTop(canManage ? undefined : moved);
  const next = queue.find(({ id }) => id === moved?.id) ?? queue[0];

  const card = (run: Delivery, position: number, selected: boolean) => (
    <DeliveryCard
      busy={busy || hasMoved}
      key={run.id}
      now={run.state === 'in_transit' ? now : 0}
      on={on}
      position={position}
      run={run}
      selected={selected}
      viewer={viewer}
    />
  );

  return (
    <View ref={queue.some(isAsked) ? top : undefined} style={styles.queue}>
      <Fold message="Riepilogo di oggi">
        <Summary closed={closed} deliveries={deliveries} now={now} />
      </Fold>
      <RouteButton on={on} stops={stops} />
      {queue.length === 0 ? <Free /> : null}
      {queue.map((run, position) => (
        <View key={run.id} ref={run === next ? following : undefined}>
          {card(run, position, isAsked(run) || (position === 0 && run.state === 'in_transit'))}
        </View>
      ))}
      {closed.length > 0 ? (
        <View ref={closed.some(isAsked) ? top : undefined}>
          <HeldFold
            isOpen={isClosedOpen}
            message="Chiuse oggi ({count})"
            onPress={() => setClosedOpen(!isClosedOpen)}
            values={{ count: closed.length }}
          >
            {closed.map((run, position) => card(run, position, isAsked(run)))}
          </HeldFold>
        </View>
      ) : null}
    </View>
  );
}

/** The same handlers at every drawing, which call the newest ones: so no card draws again for them. */
function useSteady(handlers: QueueHandlers): QueueHandlers {
  const latest = useLatest(handlers);
  const [steady] = useState<QueueHandlers>(() => ({
    run: (...given) => latest.current.run(...given),
    pay: (run) => latest.current.pay(run),
    proof: (id) => latest.current.proof(id),
    issue: (run) => latest.current.issue(run),
    error: (message) => latest.current.error(message),
  }));
  return steady;
}

function Summary({ deliveries, closed, now }: { deliveries: Delivery[]; closed: Delivery[]; now: number }) {
  const { open, delivered, km, payoutMinor } = daySummary(deliveries, now);
  const speeds = closed.map((run) => num(run.speed_bonus_points)).filter((points) => points !== null);
  const speed = speeds.reduce((total, points) => total + points, 0) / speeds.length;
  return (
    <View style={styles.boxes}>
      <Box label="CONSEGNE" value={String(open + delivered)} />
      <Box label="KM A/R" value={km.toFixed(1)} />
      <Box label="GUADAGNO OGGI" value={`€${decimalEuros(payoutMinor)}`} />
      <Box isSpecial label="PUNTI VELOCITÀ" value={speeds.length > 0 ? String(Math.round(speed)) : '—'} />
    </View>
  );
}

function Box({ label, value, isSpecial = false }: { label: string; value: string; isSpecial?: boolean }) {
  return (
    <View accessible style={[styles.box, isSpecial && styles.special]}>
      <Text style={styles.value}>{value}</Text>
      <Text message={label} style={[styles.label, isSpecial && styles.specialLabel]} />
    </View>
  );
}

/** One way past all of the driver's own stops, in the order of the queue. */
function RouteButton({ stops, on }: { stops: string[]; on: QueueHandlers }) {
  const { t } = useAppPreferences();
  const last = stops.at(-1);
  if (!last || stops.length < 2) return null;
  const open = () =>
    openDirections(last, stops.slice(0, -1)).catch(() => on.error('Impossibile aprire la mappa.'));
  return (
    <Button
      icon="Navigation"
      kind="quiet"
      message={filled(t('Naviga le mie tappe ({count})'), { count: stops.length })}
      onPress={open}
    />
  );
}

function Free() {
  return (
    <View style={styles.free}>
      <ShellIcon color="#22c55e" name="CheckCircle" size={28} />
      <Text message="Nessuna consegna aperta" style={styles.freeTitle} />
      <Text
        message="Sei libero. Le nuove corse compariranno qui automaticamente."
        style={[prose, styles.freeText]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  queue: { gap: space.m },
  boxes: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  box: {
    backgroundColor: colours.raised,
    borderRadius: radius.small,
    flexBasis: '45%',
    flexGrow: 1,
    gap: 2,
    padding: space.m,
  },
  special: { backgroundColor: '#2e1a52' },
  value: { color: colours.text, fontSize: font.title, fontWeight: '900' },
  label: { color: colours.muted, fontSize: font.tiny, fontWeight: '700' },
  specialLabel: { color: '#c4b5fd' },
  free: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    gap: space.s,
    padding: space.xl,
  },
  freeTitle: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  freeText: { textAlign: 'center' },
});
