import { memo, useState } from 'react';
import { type Delivery, delayOf, glowOf, num } from '#/drivers/runs/deliveries';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { pickupTime, tripTimes } from './cardFacts';
import type { QueueHandlers, QueueViewer } from './DriverDeliveryQueue';
import { GlowFrame } from './GlowFrame';
import { PaymentBadge } from './PaymentBadge';
import { RunDetails } from './RunDetails';

type Props = {
  run: Delivery;
  /** Its place in the queue, 0 first. */
  position: number;
  selected: boolean;
  /** Moves on for a run on the road only: the others draw nothing when time passes. */
  now: number;
  busy: boolean;
  viewer: QueueViewer;
  on: QueueHandlers;
};

/** One run: where it goes and what it needs, and on a tap all the rest. */
export const DeliveryCard = memo(function DeliveryCard({ selected, ...props }: Props) {
  const { run, position, now, busy, viewer, on } = props;
  const [isOpen, setOpen] = useState(selected);
  const [wasSelected, setWasSelected] = useState(selected);
  if (selected !== wasSelected) {
    setWasSelected(selected);
    if (selected) setOpen(true);
  }
  const delay = delayOf(run, now);
  const isDone = run.state === 'delivered';
  const tone = delay === 'late' || delay === 'attention' ? styles[delay] : isOpen && !isDone && styles.open;
  const glow = glowOf(run, now);
  return (
    <GlowFrame glow={glow}>
      <View style={[styles.card, glow !== 'off' && styles.framed, tone]}>
        <Pressable
          accessibilityRole="button"
          accessibilityState={{ expanded: isOpen }}
          onPress={() => setOpen(!isOpen)}
          style={styles.head}
        >
          {isDone ? null : (
            <View style={[styles.disc, position === 0 && styles.first]}>
              <Text style={styles.number}>{String(position + 1)}</Text>
            </View>
          )}
          <View style={styles.words}>
            <Address isWhole={isOpen} run={run} />
            <Standing now={now} position={position} run={run} />
            <PaymentBadge run={run} />
          </View>
          <ShellIcon color={colours.muted} name={isOpen ? 'ChevronUp' : 'ChevronDown'} size={20} />
        </Pressable>
        {isOpen ? <RunDetails busy={busy} now={now} on={on} run={run} viewer={viewer} /> : null}
      </View>
    </GlowFrame>
  );
});

/** On an open card all of it, down to the floor and the door. */
function Address({ run: { address }, isWhole }: Pick<Props, 'run'> & { isWhole: boolean }) {
  return (
    <View style={styles.place}>
      <ShellIcon color={colours.brand} name="MapPin" size={17} />
      {address ? (
        <Written numberOfLines={isWhole ? undefined : 2} style={styles.address}>
          {address}
        </Written>
      ) : (
        <Text message="Indirizzo non disponibile" style={styles.address} />
      )}
    </View>
  );
}

/** How the run stands, in a few words. */
function Standing({ run, position, now }: Pick<Props, 'run' | 'position' | 'now'>) {
  const { elapsed, estimate } = tripTimes(run, now);
  const delay = delayOf(run, now);
  const isDone = run.state === 'delivered';
  const ready = pickupTime(run);
  const points = isDone ? num(run.speed_bonus_points) : null;
  return (
    <View style={styles.standing}>
      {isDone ? null : <Text message={position === 0 ? 'PROSSIMA' : 'IN CODA'} style={styles.turn} />}
      <Text message={stateText(run)} style={styles.state} />
      {ready ? <Text message="· ritiro {time}" style={styles.state} values={{ time: ready }} /> : null}
      {delay && elapsed !== null && estimate !== null ? (
        <View style={[styles.chip, { backgroundColor: delayColours[delay] }]}>
          <Text
            message={delay === 'late' ? '{times} min · RITARDO' : '{times} min'}
            style={styles.chipText}
            values={{ times: `${elapsed}/${estimate}` }}
          />
        </View>
      ) : null}
      {points === null ? null : (
        <View style={[styles.chip, styles.points]}>
          <Text style={styles.chipText}>{`${points}/100`}</Text>
        </View>
      )}
    </View>
  );
}

function stateText({ driver_user_id, state }: Delivery): string {
  if (!driver_user_id) return 'Libero — da prendere';
  if (state === 'in_transit') return 'In viaggio';
  return state === 'delivered' ? 'Consegnata' : 'Da avviare';
}

const delayColours = { late: '#b91c1c', attention: '#b45309', ok: '#15803d' };

const styles = StyleSheet.create({
  card: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.large,
    borderWidth: 1,
  },
  framed: { borderColor: 'transparent' },
  open: { borderColor: colours.brand },
  attention: { borderColor: '#f59e0b' },
  late: { backgroundColor: colours.accentGround, borderColor: '#ef4444' },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m, padding: space.m },
  disc: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    height: 34,
    justifyContent: 'center',
    width: 34,
  },
  first: { backgroundColor: colours.brand },
  number: { color: colours.text, fontSize: font.strong, fontWeight: '900' },
  words: { flex: 1, gap: 6 },
  place: { flexDirection: 'row', gap: 6 },
  address: { color: colours.text, flexShrink: 1, fontSize: font.strong, fontWeight: '800', lineHeight: 22 },
  standing: { alignItems: 'center', columnGap: 6, flexDirection: 'row', flexWrap: 'wrap', rowGap: 4 },
  turn: { color: colours.accentText, fontSize: font.tiny, fontWeight: '900' },
  state: { color: colours.muted, fontSize: font.small, fontWeight: '600' },
  chip: { borderRadius: radius.round, paddingHorizontal: 8, paddingVertical: 2 },
  points: { backgroundColor: '#6d28d9' },
  chipText: { color: '#fff', fontSize: font.tiny, fontWeight: '800' },
});
