import * as Notifications from 'expo-notifications';
import { getItem, setItem } from './secureStorage';

/** What a push carries besides its title and text. */
export type PushData = Record<string, unknown>;

export type NotificationPermission = { granted: boolean; canAskAgain: boolean; status: string };

export type NotificationChannel = {
  id: string;
  /** As it stands in the system's settings. */
  name: string;
  /** "default" for the system's sound, a file of the app's own, or null for none. */
  sound: string | null;
  /** Milliseconds to wait, vibrate, pause, vibrate; [0] for none. */
  vibration: number[];
};

/** How a push shows that arrives while the app is on screen. */
export type ForegroundPresentation = { banner: boolean; sound: boolean };

/** `silentChannel` has no sound of its own: banners that must not ring come through it. */
export function setForegroundPresentation(
  present: (data: PushData) => ForegroundPresentation,
  silentChannel: string,
): void {
  Notifications.setNotificationHandler({
    async handleNotification(notification) {
      if (isQuietCopy(notification)) return answer({ banner: true, sound: true });
      const presentation = present(dataOf(notification));
      const isQuiet = presentation.banner && !presentation.sound;
      if (isQuiet && (await showQuietly(notification, silentChannel))) return answer(nothing);
      return answer(presentation);
    },
  });
}

const nothing: ForegroundPresentation = { banner: false, sound: false };

const answer = ({ banner, sound }: ForegroundPresentation) => ({
  shouldShowBanner: banner,
  shouldShowList: banner,
  shouldPlaySound: sound,
  shouldSetBadge: false,
});

/**
 * A notification that is told not to ring never drops down as a banner: the phone only puts it into its list.
 * In its place the app posts one of its own that may ring, where there is no sound. It comes back like a push.
 */
async function showQuietly({ request }: Notifications.Notification, channelId: string): Promise<boolean> {
  const { title, subtitle, body, data } = request.content;
  const copy = {
    identifier: `${quietMark}${request.identifier}`,
    content: { title, subtitle, body, data },
    trigger: { channelId },
  };
  return Notifications.scheduleNotificationAsync(copy).then(
    () => true,
    () => false,
  );
}

const quietMark = 'quiet:';
const isQuietCopy = ({ request }: Notifications.Notification) => request.identifier.startsWith(quietMark);

export async function saveNotificationChannel({ id, name, sound, vibration }: NotificationChannel) {
  const vibrates = vibration.some((span) => span > 0);
  await Notifications.setNotificationChannelAsync(id, {
    name,
    importance: Notifications.AndroidImportance.HIGH,
    // Without a word about sound a channel gets the system's own.
    ...(sound === 'default' ? {} : { sound }),
    // The system's newer versions build the vibration at once, and know none that stays still.
    ...(vibrates && { vibrationPattern: vibration }),
    enableVibrate: vibrates,
  });
}

/**
 * The status is "undetermined" until the system was asked for the first time: the phone itself says "denied"
 * then, as it does after a refusal.
 */
export async function notificationPermission(): Promise<NotificationPermission> {
  const { granted, canAskAgain, status } = await Notifications.getPermissionsAsync();
  const isOpen = !granted && canAskAgain && !(await wasAsked());
  return { granted, canAskAgain, status: isOpen ? 'undetermined' : status };
}

export async function askForNotifications(): Promise<NotificationPermission> {
  const permission = await Notifications.requestPermissionsAsync();
  await setItem(askedPlace, '1').catch(() => {});
  return permission;
}

const askedPlace = 'zefo.notifications-asked';

/** Not knowing, the app doesn't ask by itself. */
const wasAsked = () =>
  getItem(askedPlace).then(
    (asked) => asked !== null,
    () => true,
  );

let knownToken: unknown;

/** The token by which the phone's own push service reaches this device. */
export async function devicePushToken(): Promise<string> {
  const { data } = await Notifications.getDevicePushTokenAsync();
  if (typeof data !== 'string') throw new Error('INVALID_PUSH_TOKEN');
  knownToken = data;
  return data;
}

/** The phone announces the token after every read of it too; `changed` hears only of one not read yet. */
export function onDevicePushToken(changed: () => void): () => void {
  return removal(
    Notifications.addPushTokenListener(({ data }) => {
      if (data === knownToken) return;
      knownToken = data;
      changed();
    }),
  );
}

/** Calls `received` for each push that arrives while the app runs. */
export function onPushReceived(received: (data: PushData) => void): () => void {
  return removal(
    Notifications.addNotificationReceivedListener((notification) => {
      if (!isQuietCopy(notification)) received(dataOf(notification));
    }),
  );
}

export function onPushTapped(tapped: (data: PushData) => void): () => void {
  return removal(
    Notifications.addNotificationResponseReceivedListener(({ notification }) => tapped(dataOf(notification))),
  );
}

/**
 * The pushes forgotten last. From its list of recent apps Android starts the app as it was first started, with
 * the push that was tapped then: the phone's module would tell of it again, days later.
 */
const forgottenPlace = 'zefo.forgotten-pushes';
const forgottenMost = 20;

async function forgottenPushes(): Promise<string[]> {
  const stored = await getItem(forgottenPlace).catch(() => null);
  return stored ? stored.split(' ') : [];
}

/** The last tapped push that nobody forgot yet: the one that started the app, or an earlier one. */
export async function lastTappedPush(): Promise<PushData | null> {
  const push = Notifications.getLastNotificationResponse()?.notification;
  if (!push || (await forgottenPushes()).includes(push.request.identifier)) return null;
  return dataOf(push);
}

export async function forgetLastTappedPush(): Promise<void> {
  const push = Notifications.getLastNotificationResponse()?.notification;
  Notifications.clearLastNotificationResponse();
  if (!push) return;
  const forgotten = [push.request.identifier, ...(await forgottenPushes())].slice(0, forgottenMost);
  await setItem(forgottenPlace, forgotten.join(' ')).catch(() => {});
}

/** Takes every notification of the app off the system's list. */
export function dismissNotifications(): Promise<void> {
  return Notifications.dismissAllNotificationsAsync();
}

function dataOf(notification: Notifications.Notification): PushData {
  return notification.request.content.data ?? {};
}

function removal(subscription: { remove(): void }): () => void {
  return () => subscription.remove();
}
