import { anything, type Checked, flag, list, object, optional, text } from '#/core/checks/check';
import { colours } from '#/ui/theme';

const notice = object({
  id: text(),
  type: text(),
  title: text(),
  message: text(),
  /** Without a word the notice is unread, as the badge counts it. */
  isRead: optional(flag),
  createdAt: text(),
  link: optional(anything),
  payload: optional(anything),
});

const preferences = object({
  pushEnabled: flag,
  soundEnabled: flag,
  vibrationEnabled: flag,
  quietHoursEnabled: flag,
  quietHoursStart: text(),
  quietHoursEnd: text(),
  timezone: text(),
  mutedTypes: list(text()),
});

export type NotificationItem = Checked<typeof notice>;
export type NotificationPreferences = Checked<typeof preferences>;
export type QuietHours = Pick<NotificationPreferences, 'quietHoursStart' | 'quietHoursEnd' | 'timezone'>;

const fields = (reply: unknown) => (reply ?? {}) as Record<string, unknown>;

/** The entries in their order. One that can't be shown is left out, so that it doesn't hide the others. */
export function noticesOf(reply: unknown): NotificationItem[] {
  const { notifications } = fields(reply);
  return Array.isArray(notifications) ? notifications.filter(notice) : [];
}

export function preferencesOf(reply: unknown): NotificationPreferences | null {
  const { preferences: found } = fields(reply);
  return preferences(found) ? found : null;
}

type Tone = { color: string; tile: string };
type Look = Tone & { icon: string; label: string };

const orange = { color: colours.warning, tile: 'rgba(249,115,22,.14)' };
const blue = { color: '#60a5fa', tile: 'rgba(59,130,246,.14)' };
const emerald = { color: '#34d399', tile: 'rgba(16,185,129,.14)' };
const amber = { color: '#fbbf24', tile: 'rgba(245,158,11,.16)' };
const rose = { color: '#fb7185', tile: 'rgba(244,63,94,.14)' };
const cyan = { color: '#22d3ee', tile: 'rgba(6,182,212,.14)' };
const violet = { color: colours.violet, tile: 'rgba(139,92,246,.14)' };
const muted = { color: '#9ca3af', tile: '#2a3240' };

const look = (icon: string, label: string, tone: Tone): Look => ({ icon, label, ...tone });
const system = look('Bell', 'Sistema', muted);

const looks = new Map<string, Look>([
  ['new_order', look('Bag', 'Nuovo ordine', orange)],
  ['order_status', look('Bag', 'Stato ordine', blue)],
  ['coin_earned', look('Wallet', 'Nubix ricevuti', emerald)],
  ['pv_low_stock', look('Store', 'Stock PV', amber)],
  ['pv_order_completed', look('CheckCircle', 'Ordine completato', emerald)],
  ['pv_orphan_commission', look('AlertTriangle', 'Commissione da verificare', rose)],
  ['error', look('AlertTriangle', 'Errore', rose)],
  ['new_referral', look('Team', 'Nuovo referral', cyan)],
  ['referral_active', look('CheckCircle', 'Referral attivo', emerald)],
  ['level_up', look('Trophy', 'Livello raggiunto', amber)],
  ['commission_earned', look('Wallet', 'Commissione', emerald)],
  ['promotion', look('Star', 'Promozione', violet)],
  ['event', look('Calendar', 'Evento', blue)],
  ['system', system],
  ['new_delivery', look('Truck', 'Consegna', orange)],
  ['social', look('Team', 'Amici e incontri', cyan)],
  ['status_change', look('Bell', 'Aggiornamento', muted)],
]);

export function lookOf(type: string): Look {
  return looks.get(type) ?? system;
}

type Switch = 'pushEnabled' | 'soundEnabled' | 'vibrationEnabled' | 'quietHoursEnabled';

export const preferenceSwitches: { key: Switch; label: string; hint: string }[] = [
  { key: 'pushEnabled', label: 'Notifiche push', hint: 'Gli avvisi sul telefono' },
  { key: 'soundEnabled', label: 'Suono', hint: 'Suono quando arriva un avviso' },
  { key: 'vibrationEnabled', label: 'Vibrazione', hint: 'Il telefono vibra' },
  {
    key: 'quietHoursEnabled',
    label: 'Non disturbare di notte',
    hint: 'Silenzia gli avvisi nell’orario scelto',
  },
];

/** What a person can ask not to hear about. */
export const noticeCategories = [
  { key: 'new_delivery', label: 'Consegne' },
  { key: 'new_order', label: 'Nuovi ordini' },
  { key: 'order_status', label: 'Stato del mio ordine' },
  { key: 'chat', label: 'Messaggi chat' },
  { key: 'social', label: 'Amici e incontri' },
  { key: 'status_change', label: 'Aggiornamenti' },
];
