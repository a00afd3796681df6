import { ApiError } from '#/core/requests/apiError';
import { CashRequestError, cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { changeEvent } from '#/core/screen/changeEvent';
import type { Language } from '#/i18n/translate';
import { notificationsActor } from '#/member/contexts';
import {
  askForNotifications,
  devicePushToken,
  dismissNotifications,
  type NotificationChannel,
  type NotificationPermission,
  notificationPermission,
  saveNotificationChannel,
} from '#/platform/notifications';
import { openPhoneSettings } from '#/platform/phoneSettings';

type Registration = { origin: string; actor: string; token: string };

type RegistrationAttempt = {
  origin: string;
  getToken: GetToken;
  language: Language;
  /** The person pressed the button, so the system may be asked again. */
  forced: boolean;
  /** Whether the system is being asked already, for all attempts of one screen. */
  request: { open: boolean };
};

/** The cause that `getToken` gives when the sign-in can't be renewed any more. */
export const signInExpired = 'SIGN_IN_EXPIRED';

const call = [0, 200, 100, 200];
const none = [0];

/** Has neither sound nor vibration, and still drops down as a banner. */
export const silentChannel = 'zefo-notifications-silent';

/** A push names its channel; the app only makes them. */
const channels: NotificationChannel[] = [
  { id: 'zefo-notifications', name: 'Notifiche ZEFO', sound: 'default', vibration: call },
  { id: 'zefo-notifications-vibrate', name: 'Notifiche ZEFO · vibrazione', sound: null, vibration: call },
  { id: 'zefo-notifications-sound', name: 'Notifiche ZEFO · suono', sound: 'default', vibration: none },
  {
    id: 'zefo-network-money',
    name: 'Incassi dalla rete',
    sound: 'cha_ching.wav',
    vibration: [0, 120, 80, 120],
  },
  { id: silentChannel, name: 'Notifiche ZEFO · silenziose', sound: null, vibration: none },
];

/** What the circuit knows of this phone; it outlives every screen, so that a sign-out can withdraw it. */
let registered: Registration | null = null;
const sending = new Set<Promise<unknown>>();

/** From a withdrawal on nothing registers until somebody signs in, or stays signed in after all. */
let withdrawn = false;
const resumed = changeEvent();
export const onRegistrationsResumed = resumed.on;

/** For the session: the sign-out came to nothing, so the phone registers again. */
export function resumeRegistrations(): void {
  withdrawn = false;
  resumed.emit();
}

export function shouldAskNotificationPermission(
  permission: NotificationPermission,
  forced: boolean,
): boolean {
  if (permission.granted) return false;
  return forced || (permission.canAskAgain !== false && permission.status === 'undetermined');
}

/** Registers this phone for the signed-in person's pushes. Null when the attempt ended without an outcome. */
export async function registerDevice(attempt: RegistrationAttempt): Promise<'registered' | 'refused' | null> {
  if (withdrawn) return null;
  const { origin, getToken, language } = attempt;
  const actor = await notificationsActor(origin, getToken);
  // Whose sign-in ran out has withdrawn nothing: what they were told is not for the next person.
  if (registered && registered.actor !== actor) await dismissNotifications();
  await Promise.all(channels.map(saveNotificationChannel));
  const permission = await permissionFor(attempt);
  if (!permission) return null;
  if (!permission.granted) return 'refused';
  const token = await devicePushToken();
  if (withdrawn) return null;

  const command = { action: 'pushRegister', token, enabled: true, language };
  const remember = () => {
    registered = { origin, actor, token };
  };
  const sent = cashRequest(origin, getToken, command, actor, 'notifications').then(remember, (failure) => {
    // When only the answer got lost the circuit knows this phone, and a sign-out has to withdraw it.
    if (mayBeDone(failure)) remember();
    throw failure;
  });
  sending.add(sent);
  await sent.finally(() => sending.delete(sent));
  return 'registered';
}

async function permissionFor({
  forced,
  request,
}: RegistrationAttempt): Promise<NotificationPermission | null> {
  const permission = await notificationPermission();
  if (!shouldAskNotificationPermission(permission, forced)) return permission;
  if (!permission.canAskAgain) {
    await openPhoneSettings();
    return null;
  }
  if (!forced && request.open) return null;
  request.open = true;
  try {
    return await askForNotifications();
  } finally {
    request.open = false;
  }
}

/**
 * Withdraws this phone's registration, if there is one, and takes the shown notifications away. The first
 * step of a sign-out: whoever stays signed in at its end needs `resumeRegistrations`, except when this fails.
 */
export async function unregisterDeliveryNotifications(getToken: GetToken): Promise<void> {
  withdrawn = true;
  try {
    await Promise.allSettled(sending);
    if (!registered) return;
    const { origin, actor, token } = registered;
    const command = { action: 'pushRegister', enabled: false, token };
    await cashRequest(origin, getToken, command, actor, 'notifications').catch((failure) => {
      if (!accessIsGone(failure)) throw failure;
    });
    registered = null;
    await dismissNotifications();
  } catch (failure) {
    resumeRegistrations();
    throw failure;
  }
}

const withoutAccess = ['UNAUTHENTICATED', 'IDENTITY_NOT_LINKED', 'FORBIDDEN'];

/** An account that was deleted, or a sign-in that ran out, has no registration to withdraw any more. */
function accessIsGone(failure: unknown): boolean {
  if (failure instanceof CashRequestError) return withoutAccess.includes(failure.message);
  return failure instanceof ApiError && failure.causeCode === signInExpired;
}
