import { type Checked, flag, list, object, text, timeOfDay } from '#/core/checks/check';
import { madeOnce } from '#/core/formats/formatter';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import type { ShopOrder } from '../service/shopOrder';

const soundPreferences = object({
  soundEnabled: flag,
  vibrationEnabled: flag,
  quietHoursEnabled: flag,
  quietHoursStart: timeOfDay,
  quietHoursEnd: timeOfDay,
  mutedTypes: list(text()),
  timezone: text(80, 1),
});

/** What a store has set for the sounds of its orders. */
export type OrderSoundPreferences = Checked<typeof soundPreferences>;

/** Gives the preferences as they came; fails when they can't be followed, an unknown time zone included. */
export function orderSoundPreferences(value: unknown): OrderSoundPreferences {
  if (!soundPreferences(value)) throw new Error('INVALID_SOUND_PREFERENCES');
  clockOf(value.timezone);
  return value;
}

type Store = { origin: string; getToken: GetToken; actorId: string; storeId: string };

export async function readOrderSoundPreferences(
  { origin, getToken, actorId, storeId }: Store,
  signal: AbortSignal,
): Promise<OrderSoundPreferences> {
  const body = { action: 'pvNotificationSettings', storeId };
  const reply = await shopRequest(origin, getToken, body, actorId, signal);
  return orderSoundPreferences((reply as { preferences?: unknown } | null)?.preferences);
}

const clockOf = madeOnce(
  (timeZone: string) =>
    new Intl.DateTimeFormat('en-GB', { timeZone, hourCycle: 'h23', hour: '2-digit', minute: '2-digit' }),
);

/** Whether the store wants silence now. Hours that begin when they end last all day. */
export function orderAlertQuiet(preferences: OrderSoundPreferences, now: Date = new Date()): boolean {
  const { quietHoursEnabled, quietHoursStart: start, quietHoursEnd: end, timezone } = preferences;
  if (!quietHoursEnabled) return false;
  // Some engines call midnight 24, whatever cycle they are asked for.
  const time = clockOf(timezone).format(now).replace(/^24/, '00');
  return start < end ? start <= time && time < end : time >= start || time < end;
}

/** Whether the store never wants to hear of new orders, at any hour. */
export function isSoundOff({ soundEnabled, mutedTypes }: OrderSoundPreferences): boolean {
  return !soundEnabled || mutedTypes.includes('new_order');
}

export type ObservedOrder = Pick<ShopOrder, 'id' | 'status'>;

/** Brings `seen` up to date, and tells which of the orders that wait were not in it. */
export function observePendingOrders(seen: Set<string>, orders: readonly ObservedOrder[]) {
  const received = new Set(orders.filter(({ status }) => status === 'received').map(({ id }) => id));
  for (const id of seen) {
    if (!received.has(id)) seen.delete(id);
  }
  const fresh = [...received].filter((id) => !seen.has(id));
  for (const id of fresh) seen.add(id);
  return { pending: received.size, fresh };
}

export type OrderAlertSession = {
  /** Orders that have waited here before. */
  seen: Set<string>;
  /** The person wants to hear the sound. */
  enabled: boolean;
};

const sessions = new Map<string, OrderAlertSession>();

/** What the alert of one account and store remembers while the app runs. */
export function orderAlertSession(scope: string): OrderAlertSession {
  const session = sessions.get(scope) ?? { seen: new Set(), enabled: true };
  sessions.set(scope, session);
  return session;
}
