import type { Push } from '../../circuit/machine/phones';
import type { Device } from '../device';
import type { Permissions } from './permissions';

type Content = { title: string; body: string; data?: object };

/** By which the push service knows this phone. */
export const pushToken = 'phone';

/** The phone's list of notifications: after NotificationsHandler.kt and NotificationsEmitter.kt. */
export function createNotifications(device: Device, { ask, known }: Permissions) {
  const { circuit, run, isOnScreen, show, emit } = device;
  const received = new Map<string, { request: { content: Content } }>();
  const listed = new Set<string>();
  /** By the run of the app that it opened. */
  const responses = new Map<unknown, object>();

  /** An app on screen says itself whether it is to be seen. */
  function receive(identifier: string, trigger: object, content: Content) {
    const notification = { date: circuit.now(), request: { identifier, trigger, content } };
    received.set(identifier, notification);
    if (!isOnScreen()) return void listed.add(identifier);
    emit('ExpoNotificationsHandlerModule', 'onHandleNotification', { id: identifier, notification });
    emit('ExpoNotificationsEmitter', 'onDidReceiveNotification', notification);
  }

  const modules = {
    ExpoNotificationPermissionsModule: {
      getPermissionsAsync: () => known('notifications'),
      requestPermissionsAsync: () => ask('notifications'),
    },
    ExpoNotificationsHandlerModule: {
      async handleNotificationAsync(id: string, { shouldShowBanner }: { shouldShowBanner: boolean }) {
        if (shouldShowBanner) listed.add(id);
      },
    },
    ExpoNotificationsEmitter: {
      getLastNotificationResponse: () => responses.get(run()) ?? null,
      clearLastNotificationResponse: () => void responses.clear(),
    },
    ExpoNotificationScheduler: {
      scheduleNotificationAsync: async (id: string, content: Content, trigger: object) =>
        receive(id, trigger, content),
    },
    ExpoNotificationChannelManager: { setNotificationChannelAsync: async () => null },
    ExpoNotificationPresenter: { dismissAllNotificationsAsync: async () => listed.clear() },
    ExpoPushTokenManager: { getDevicePushTokenAsync: async () => pushToken },
    ExpoNotificationsServerRegistrationModule: {},
  };

  /** Opens the app by a notification in the list; false when there is none. */
  function tap(title: string): boolean {
    const id = [...listed].find((candidate) => received.get(candidate)?.request.content.title === title);
    if (!id) return false;
    listed.delete(id);
    show();
    const response = { notification: received.get(id), actionIdentifier: 'DEFAULT' };
    responses.set(run(), response);
    emit('ExpoNotificationsEmitter', 'onDidReceiveNotificationResponse', response);
    return true;
  }

  function push({ title, body, data }: Push) {
    receive(crypto.randomUUID(), { type: 'push' }, { title, body, data });
  }

  return { modules, push, tap };
}
