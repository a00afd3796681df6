import type { Circuit } from '../machine/call';
import { type Command, commandArea } from '../machine/commandArea';
import { pushTo, registerPhone } from '../machine/phones';
import { need } from '../machine/refusal';
import type { Person, Role } from '../town/people';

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
    notifications: firstNotices(person, circuit.now()),
    preferences: structuredClone(firstPreferences),
  }));
}

function firstNotices(person: Person, now: number): Notification[] {
  const notice = (minutesAgo: number, isRead: boolean, content: Notice): Notification => ({
    id: crypto.randomUUID(),
    isRead,
    createdAt: new Date(now - minutesAgo * 60_000).toISOString(),
    ...content,
  });
  const welcome: Notice = {
    type: 'system',
    title: `Benvenuto, ${person.name.split(' ')[0]}`,
    message: 'Qui trovi gli avvisi del circuito.',
  };
  // Whoever has no place in the circuit yet has neither ordered nor earned.
  if (person.memberId === null) return [notice(1, false, welcome)];
  return [
    ...person.roles.flatMap(workNotices).map((content, index) => notice(6 + index * 21, false, content)),
    notice(14, false, {
      type: 'coin_earned',
      title: 'Hai ricevuto 62 Nubix',
      message: 'Un ordine nella tua rete, al livello 2.',
      link: 'account/wallet',
    }),
    notice(95, false, {
      type: 'order_status',
      title: 'Il tuo ordine è pronto',
      message: 'Ti aspettano alla Pizzeria Vesuvio.',
      link: 'MyOrders',
    }),
    notice(26 * 60, true, {
      type: 'new_referral',
      title: 'Marta Rinaldi è entrata nella tua rete',
      message: 'Si è iscritta con il tuo link di invito.',
      link: 'Network',
    }),
    notice(3 * 24 * 60, true, welcome),
  ].sort((one, other) => other.createdAt.localeCompare(one.createdAt));
}

/** What somebody with a role finds in the inbox besides. */
function workNotices(role: Role): Notice[] {
  if (role.kind === 'administrator') return [];
  const payload = { merchantId: role.stores[0] ?? '' };
  switch (role.kind) {
    case 'owner':
    case 'manager':
      return [
        { type: 'new_order', title: 'Nuovo ordine da asporto', message: '3 articoli · 31,50 €', payload },
        { type: 'pv_low_stock', title: 'Stock punti quasi finito', message: 'Restano 1.240 punti.', payload },
      ];
    case 'driver':
      return [
        { type: 'new_delivery', title: 'Nuova consegna', message: 'Rue Hors-Château 41, Liège', payload },
      ];
    case 'employee':
      return [{ type: 'event', title: 'Turno di domani confermato', message: 'Dalle 17:30 alle 22:30.' }];
  }
}
