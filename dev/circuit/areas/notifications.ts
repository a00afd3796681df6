import type { Circuit } from '../machine/call';
import { type Command, commandArea } from '../machine/commandArea';
import { pushTo, registerPhone } from '../machine/phones';
import { need } from '../machine/refusal';
import { movementsOf, purchasesBy } from '../town/ledger';
import { invitedBy, type Member, memberOf } from '../town/members';
import type { Person, Role } from '../town/people';
import { shopsOf } from './shop/shops';
import { stockOf } from './shop/stock';

type Notification = {
  id: string;
  type: string;
  title: string;
  message: string;
  isRead: boolean;
  createdAt: string;
  link?: string;
  payload?: Record<string, string>;
};

type Notice = Pick<Notification, 'type' | 'title' | 'message' | 'link' | 'payload'> & {
  /** What the push calls it, where that is another word than the inbox's. */
  kind?: string;
};

type Preferences = typeof firstPreferences;
type Inbox = { notifications: Notification[]; preferences: Preferences };

/** The inbox of the signed-in person, with the register of phones that want pushes. */
export const notifications = commandArea('notifications', {
  context: ({ person }) => ({ actorId: person.userId }),
  list: ({ person, body, circuit }) => {
    const inbox = inboxOf(person, circuit);
    return { ...inbox, notifications: inbox.notifications.slice(0, body.limit) };
  },
  read: markRead,
  pushOpened: markRead,
  readAll: ({ person, circuit }) => {
    for (const notification of inboxOf(person, circuit).notifications) notification.isRead = true;
    return {};
  },
  delete: ({ person, body, circuit }) => {
    const inbox = inboxOf(person, circuit);
    inbox.notifications = inbox.notifications.filter(({ id }) => id !== body.notificationId);
    return {};
  },
  updatePreferences,
  pushRegister: ({ person, body, circuit }) => {
    registerPhone(circuit, body.token, body.enabled ? person.userId : null);
    return {};
  },
});

function markRead({ person, body, circuit }: Command<{ notificationId: string }>) {
  const named = inboxOf(person, circuit).notifications.find(({ id }) => id === body.notificationId);
  need(named, 'NOTIFICATION_NOT_FOUND');
  named.isRead = true;
  return {};
}

/**
 * Tells somebody something: at the top of their inbox, and on their phones as far as they want it there.
 * Gives the number of phones that were reached.
 */
export function notify(circuit: Circuit, person: Person, { kind, ...notice }: Notice): number {
  const inbox = inboxOf(person, circuit);
  const id = crypto.randomUUID();
  const createdAt = new Date(circuit.now()).toISOString();
  inbox.notifications.unshift({ id, isRead: false, createdAt, ...notice });

  const { type, title, message, link, payload } = notice;
  if (!wanted(kind ?? type, inbox.preferences)) return 0;
  const { channel, silent } = channelFor(inbox.preferences, payload?.money === 'network', circuit.now());
  const data = {
    type: 'notification',
    kind: kind ?? type,
    notificationId: id,
    recipientId: person.userId,
    ...(link ? { link } : {}),
    ...(silent ? { silent: '1' } : {}),
    ...payload,
  };
  return pushTo(circuit, person.userId, { title, body: message, channel, data });
}

const categories: [begin: string, category: string][] = [
  ['delivery_', 'new_delivery'],
  ['new_order', 'new_order'],
  ['order_status', 'order_status'],
  ['network_chat_message', 'chat'],
  ['driver_pv_message', 'chat'],
  ['friend_', 'social'],
  ['meetup_', 'social'],
];

function wanted(kind: string, { pushEnabled, mutedTypes }: Preferences): boolean {
  const category = categories.find(([begin]) => kind.startsWith(begin))?.[1] ?? 'status_change';
  return pushEnabled && !mutedTypes.includes(category);
}

function channelFor(preferences: Preferences, money: boolean, now: number) {
  const quiet = isQuiet(preferences, now);
  const sound = preferences.soundEnabled && !quiet;
  const vibration = preferences.vibrationEnabled && !quiet;
  if (sound && money) return { channel: 'zefo-network-money', silent: false };
  const end = sound ? (vibration ? '' : '-sound') : vibration ? '-vibrate' : '-silent';
  return { channel: `zefo-notifications${end}`, silent: !sound };
}

function isQuiet(preferences: Preferences, now: number): boolean {
  const { quietHoursEnabled, quietHoursStart: start, quietHoursEnd: end, timezone } = preferences;
  if (!quietHoursEnabled) return false;
  const clock = new Intl.DateTimeFormat('en-GB', { timeZone: timezone, hour: '2-digit', minute: '2-digit' });
  const time = clock.format(now);
  return start <= end ? time >= start && time < end : time >= start || time < end;
}

function updatePreferences({ person, body, circuit }: Command<Partial<Preferences> & { action: string }>) {
  const { preferences } = inboxOf(person, circuit);
  const { action, ...changes } = body;
  const hours = [changes.quietHoursStart, changes.quietHoursEnd].filter((time) => time !== undefined);
  const sound =
    hours.every((time) => /^([01]\d|2[0-3]):[0-5]\d$/.test(time)) &&
    (changes.timezone === undefined || isTimeZone(changes.timezone));
  need(sound, 'INVALID_PREFERENCES');
  return { preferences: Object.assign(preferences, changes) };
}

function isTimeZone(name: string): boolean {
  try {
    new Intl.DateTimeFormat('en', { timeZone: name });
    return true;
  } catch {
    return false;
  }
}

const firstPreferences = {
  pushEnabled: true,
  soundEnabled: true,
  vibrationEnabled: true,
  quietHoursEnabled: false,
  quietHoursStart: '22:00',
  quietHoursEnd: '08:00',
  timezone: 'Europe/Brussels',
  mutedTypes: [] as string[],
};

export function inboxOf(person: Person, circuit: Circuit): Inbox {
  return circuit.state(`inbox ${person.userId}`, () => ({
    notifications: firstNotices(person, circuit),
    preferences: structuredClone(firstPreferences),
  }));
}

const minute = 60_000;
const day = 24 * 60 * minute;

type DatedNotice = Notice & { at: number };

/** What somebody was told before the circuit began: all but the last day's has been read. */
function firstNotices(person: Person, circuit: Circuit): Notification[] {
  const now = circuit.now();
  const member = memberOf(person, circuit);
  const welcome = {
    type: 'system',
    title: `Benvenuto, ${person.name.split(' ')[0]}`,
    message: 'Qui trovi gli avvisi del circuito.',
    at: now - (member ? 3 * day : minute),
  };
  const atWork = person.roles
    .flatMap((role) => workNotices(role, circuit))
    .map((notice, place) => ({ ...notice, at: now - (6 + place * 21) * minute }));
  return [welcome, ...atWork, ...(member ? memberNotices(member, circuit) : [])]
    .sort((one, other) => other.at - one.at)
    .map(({ at, ...notice }) => ({
      id: crypto.randomUUID(),
      isRead: now - at > day,
      createdAt: new Date(at).toISOString(),
      ...notice,
    }));
}

/** The last points, order and invitation of these days. What has only just happened is told by itself. */
function memberNotices(member: Member, circuit: Circuit): DatedNotice[] {
  const isRecent = ({ at }: { at: number }) =>
    circuit.now() - at > 10 * minute && circuit.now() - at < 3 * day;
  const earned = movementsOf(member, circuit)
    .filter(({ kind }) => kind === 'commission' || kind === 'cashback')
    .map(({ createdAt, points, merchantName }) => ({ at: Date.parse(createdAt), points, merchantName }))
    .find(isRecent);
  const bought = purchasesBy(member, circuit).find(isRecent);
  const invited = invitedBy(member, circuit)
    .map(({ name, joinedAt }) => ({ at: Date.parse(joinedAt), name }))
    .sort((one, other) => other.at - one.at)
    .find(isRecent);
  return [
    earned && {
      type: 'coin_earned',
      title: 'Nubix ricevuti',
      message: `${earned.points} NB · ${earned.merchantName}`,
      link: 'account/wallet',
      at: earned.at,
    },
    bought && {
      type: 'order_status',
      title: 'Il tuo ordine è pronto',
      message: bought.merchantName,
      link: 'MyOrders',
      at: bought.at,
    },
    invited && {
      type: 'new_referral',
      title: `${invited.name} è nella tua rete`,
      message: 'Iscrizione con il tuo link di invito.',
      link: 'Network',
      at: invited.at,
    },
  ].flatMap((notice) => notice ?? []);
}

/** What somebody with a role finds in the inbox besides. */
function workNotices(role: Role, circuit: Circuit): Notice[] {
  if (role.kind === 'administrator') return [];
  const shops = shopsOf(circuit).filter(({ merchantId }) => role.stores.includes(merchantId));
  const payload = { merchantId: role.stores[0] ?? '' };
  const message = shops.find(({ merchantId }) => merchantId === payload.merchantId)?.name ?? '';
  switch (role.kind) {
    case 'owner':
    case 'manager':
      return [
        { type: 'new_order', title: 'Nuovo ordine da asporto', message, payload },
        ...shops
          .filter((shop) => stockOf(shop, circuit) < 500)
          .map((shop) => ({
            type: 'pv_low_stock',
            title: 'Stock punti quasi finito',
            message: `${shop.name}: ${stockOf(shop, circuit)} punti`,
            payload: { merchantId: shop.merchantId },
          })),
      ];
    case 'driver':
      return [
        { type: 'new_delivery', title: 'Nuova consegna', message: 'Rue Hors-Château 41, Liège', payload },
      ];
    case 'employee':
      return [{ type: 'event', title: 'Turni della settimana pubblicati', message }];
  }
}
