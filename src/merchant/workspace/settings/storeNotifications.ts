import { anything, type Checked, flag, object } from '#/core/checks/check';
import { errorText } from '#/core/requests/errorText';
import { toggleChoice } from '#/core/toggleChoice';
import { type OrderSoundPreferences, orderSoundPreferences } from '#/shop/desk/orderSound';
import { changeFailure, type StoreAccess, storeRequest } from '../../storeRequest';

const record = object({
  /** Names the state that a change was made on; it goes back as it came. */
  version: anything,
  /** Whether the settings count yet: until then the alerts ring. */
  enabled: flag,
  canEdit: flag,
});

/** How a store's alerts reach its staff. */
export type PvNotificationSettings = Checked<typeof record> & { preferences: OrderSoundPreferences };

/** One field at a time: two people may change different ones. */
export type NotificationChange = {
  [Field in Exclude<keyof OrderSoundPreferences, 'timezone'>]: Pick<OrderSoundPreferences, Field>;
}[Exclude<keyof OrderSoundPreferences, 'timezone'>];

export function notificationSettings(reply: unknown): PvNotificationSettings {
  if (!record(reply)) throw new Error('SERVICE_UNAVAILABLE');
  const { preferences } = reply as { preferences?: unknown };
  return { ...reply, preferences: orderSoundPreferences(preferences) };
}

export async function readNotificationSettings(store: StoreAccess, signal?: AbortSignal) {
  return notificationSettings(await storeRequest(store, 'pvNotificationSettings', {}, signal));
}

export async function saveNotificationSettings(
  store: StoreAccess,
  expectedVersion: unknown,
  change: NotificationChange,
) {
  return notificationSettings(
    await storeRequest(store, 'savePvNotificationSettings', { expectedVersion, ...change }),
  );
}

export const alertKinds = [
  { kind: 'new_order', label: 'Nuovi ordini' },
  { kind: 'new_delivery', label: 'Consegne' },
  { kind: 'order_status', label: 'Stato ordine' },
];

export function toggledKind({ mutedTypes }: OrderSoundPreferences, kind: string): NotificationChange {
  return { mutedTypes: toggleChoice(mutedTypes, kind) };
}

/** Whether the settings are already as the change would make them. */
export function holdsChange({ preferences }: PvNotificationSettings, change: NotificationChange): boolean {
  return JSON.stringify({ ...preferences, ...change }) === JSON.stringify(preferences);
}

const texts: Record<string, string> = {
  SHOP_FORBIDDEN: 'Non hai il permesso di modificare le impostazioni di questo PV.',
  PV_NOTIFICATIONS_CHANGED: 'Le impostazioni sono state cambiate da un’altra persona. Ricaricate, riprova.',
  PV_NOTIFICATIONS_NOT_READY: 'Le impostazioni del PV non sono ancora attive sul server.',
  INVALID_PV_NOTIFICATIONS: 'Valore non valido.',
};

export function readFailure(failure: unknown): string {
  return errorText(failure, texts, 'Impostazioni non disponibili. Riprova.');
}

export function saveFailure(failure: unknown, wasLookedUp: boolean): string {
  return changeFailure(failure, texts, { wasLookedUp });
}
