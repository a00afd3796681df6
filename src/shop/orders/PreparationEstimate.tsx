/*
 * Asks the shop how long a cart or an order will take, and shows the answer as a card or a compact
 * badge. The props form one question; useEstimate turns it into a repeated reading, and the
 * component picks a view from the outcome: failure, still waiting, or one of the estimate's
 * states. Replies pass through preparationEstimate before they are shown, so the views rely on a
 * checked shape. The reading runs only while the question is enabled and complete.
 */
import type { ReactNode } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import { useReading } from '#/core/screen/useReading';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours } from '#/ui/theme';
import { InkIcon } from '../look/ShopIcon';
import { shopColors, shopTones } from '../look/shopColors';
import { shopCard, shopStyles } from '../look/shopStyles';
import { pickupLabel } from '../service/pickupTimes';
import { type PreparationEstimateView, preparationEstimate, type ReadyEstimate } from './estimate';

type Question = {
  origin: string;
  getToken: GetToken;
  actorId?: string;
  storeId?: string;
  /** The order to estimate; without one a cart is. */
  orderId?: string;
  /**
   * Used for a cart only; when an orderId is given, neither this nor the fulfilment is sent.
   */
  itemCount?: number;
  fulfilment?: 'takeaway' | 'delivery';
  /** False while nobody sees it. */
  enabled?: boolean;
};

type Props = Question & {
  /** A badge on an order's card, instead of a card of its own. */
  compact?: boolean;
};

/** How long a customer will wait. */
export function PreparationEstimate({ compact = false, ...question }: Props) {
  const { enabled = true, actorId, storeId } = question;
  // Called before the early return below, because hooks may not be skipped; while disabled it is
  // given nothing to read.
  const { value: estimate, failure, read } = useEstimate(question);
  const Frame = compact ? Badge : EstimateCard;
  if (!enabled || !actorId || !storeId) return null;
  // Failure is tested before the missing estimate, since a failed reading drops its value and
  // would otherwise look like one still loading.
  if (failure !== undefined) {
    return (
      <Frame>
        <Unavailable onRetry={read} />
      </Frame>
    );
  }
  if (!estimate) {
    return (
      <Frame>
        <ActivityIndicator color={shopColors.muted} size="small" />
        <Text message="Calcolo tempo…" style={shopStyles.muted} />
      </Frame>
    );
  }
  if (estimate.state === 'not_applicable') return null;
  // Only a ready estimate outside a compact setting gets the full card. A scheduled pickup is a
  // badge in both settings, as it has one time to tell and no queue.
  if (estimate.state === 'ready' && !compact) return <Waiting estimate={estimate} />;
  return (
    <Badge>
      <InkIcon name="clock" size={15} />
      <Text style={styles.badgeText}>
        {estimate.state === 'scheduled' ? pickupLabel(estimate.pickupAt) : timeLeft(estimate)}
      </Text>
    </Badge>
  );
}

/**
 * How long the question must stand still before a request goes out, so that quick taps on a
 * quantity become one request.
 */
const settlingMs = 150;
const estimateLife = 30_000;

/** Asks shortly after the question stands still, and then again and again; what fails leaves no estimate. */
function useEstimate(question: Question) {
  const { origin, getToken, actorId, storeId, orderId, itemCount = 0 } = question;
  const { fulfilment = 'takeaway', enabled = true } = question;
  // An order is identified by its id alone; a cart needs at least one item. Checking storeId
  // within this constant also narrows its type for the call to ask.
  const isAsked = enabled && actorId && storeId && (orderId !== undefined || itemCount >= 1);

  async function ask(store: string, signal: AbortSignal): Promise<PreparationEstimateView> {
    await new Promise((settled) => setTimeout(settled, settlingMs));
    // The question changed during the wait, so stop before sending anything. Without this, each
    // intermediate cart would still cost a request.
    if (signal.aborted) throw new Error('SUPERSEDED');
    // The shop gets either the order's id or the cart's contents, never both.
    const about = orderId === undefined ? { itemCount, fulfilment } : { orderId };
    const body = { action: 'preparationEstimate', storeId: store, ...about };
    // The reply is checked against the store and order that were asked about, so an estimate for
    // another order is rejected and ends up as a failure.
    return preparationEstimate(await shopRequest(origin, getToken, body, actorId), store, orderId);
  }

  // The values in about are what make one question differ from another; a new item count, for
  // example, starts the wait again. With 'drop' an outdated estimate does not stay on screen after
  // a failure, and the retry offer takes its place.
  return useReading({
    about: [origin, actorId, storeId, itemCount, fulfilment, orderId],
    read: isAsked ? (signal) => ask(storeId, signal) : undefined,
    every: estimateLife,
    afterFailure: 'drop',
    whenSilent: 'tell',
  });
}

const range = ({ minimumMinutes, maximumMinutes }: ReadyEstimate) =>
  `${minimumMinutes}–${maximumMinutes} min`;

/**
 * An order with 7 minutes left gives "~7 min", and 0 gives "Quasi pronto". Without remaining
 * minutes, as for a cart, the whole range is shown, such as "15–25 min". The test is for
 * undefined, since 0 is a real answer.
 */
function timeLeft(estimate: ReadyEstimate): string {
  const { remainingMinutes } = estimate;
  if (remainingMinutes === undefined) return range(estimate);
  return remainingMinutes > 0 ? `~${remainingMinutes} min` : 'Quasi pronto';
}

function Waiting({ estimate }: { estimate: ReadyEstimate }) {
  // Confidence other than 'high' is worded as indicative, and a queue of exactly 1 takes the
  // singular.
  const { rushHour, queueLength, confidence } = estimate;
  return (
    <EstimateCard>
      <InkIcon name="clock" size={20} />
      <View style={styles.copy}>
        <Text style={shopStyles.description}>
          {['Tempo stimato', ': ']}
          <Text style={styles.range}>{range(estimate)}</Text>
        </Text>
        {rushHour ? <Text message="⚡ Orario di punta - Tempo maggiorato" style={styles.rush} /> : null}
        <View style={styles.facts}>
          <Text style={shopStyles.muted}>
            {[queueLength, ' ', queueLength === 1 ? 'ordine' : 'ordini', ' in coda']}
          </Text>
          <Text style={shopStyles.muted}>
            {confidence === 'high' ? 'Stima accurata' : 'Stima indicativa'}
          </Text>
        </View>
      </View>
    </EstimateCard>
  );
}

/**
 * Has no frame of its own, so it fits the badge as well as the card. Its retry is the reading's
 * own read, which starts with the same settling wait.
 */
function Unavailable({ onRetry }: { onRetry(): void }) {
  return (
    <>
      <InkIcon color={shopColors.muted} name="clock" size={17} />
      <Text message="Stima temporaneamente non disponibile" style={[shopStyles.muted, styles.unavailable]} />
      <Pressable
        accessibilityMessage="Riprova stima tempi"
        accessibilityRole="button"
        hitSlop={12}
        onPress={onRetry}
      >
        <Text message="Riprova" style={styles.retry} />
      </Pressable>
    </>
  );
}

function Badge({ children }: { children: ReactNode }) {
  return <View style={styles.badge}>{children}</View>;
}

function EstimateCard({ children }: { children: ReactNode }) {
  return <View style={styles.card}>{children}</View>;
}

/**
 * The card spreads shopCard before its own radius and padding, so those win over the shared look.
 */
const styles = StyleSheet.create({
  badge: {
    alignItems: 'center',
    alignSelf: 'flex-start',
    backgroundColor: shopTones.inner,
    borderColor: shopColors.border,
    borderRadius: 999,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 7,
    minHeight: 34,
    paddingHorizontal: 12,
    paddingVertical: 5,
  },
  badgeText: { color: shopColors.text, fontSize: 14, fontVariant: ['tabular-nums'], fontWeight: '700' },
  card: {
    alignItems: 'center',
    ...shopCard,
    borderRadius: 18,
    flexDirection: 'row',
    gap: 12,
    minHeight: 76,
    padding: 14,
  },
  copy: { flex: 1, gap: 3 },
  range: { color: shopColors.text, fontVariant: ['tabular-nums'], fontWeight: '800' },
  rush: { color: '#e0b45a', fontSize: 13, fontWeight: '700', lineHeight: 19 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: 14 },
  unavailable: { flexShrink: 1 },
  retry: { color: colours.accentText, fontSize: 14, fontWeight: '700' },
});
