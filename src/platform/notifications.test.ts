import * as Notifications from 'expo-notifications';
import {
  askForNotifications,
  devicePushToken,
  forgetLastTappedPush,
  lastTappedPush,
  notificationPermission,
  onDevicePushToken,
  onPushReceived,
  setForegroundPresentation,
} from './notifications';

jest.mock('expo-notifications', () => ({
  getLastNotificationResponse: jest.fn(),
  clearLastNotificationResponse: jest.fn(),
  addPushTokenListener: jest.fn(),
  getDevicePushTokenAsync: jest.fn(),
  setNotificationHandler: jest.fn(),
  addNotificationReceivedListener: jest.fn(),
  scheduleNotificationAsync: jest.fn(),
  getPermissionsAsync: jest.fn(),
  requestPermissionsAsync: jest.fn(),
}));
jest.mock('./secureStorage');
const phone = jest.mocked(Notifications);

function startedBy(identifier: string) {
  const request = { identifier, content: { data: { kind: 'new_order' } } };
  phone.getLastNotificationResponse.mockReturnValue({
    notification: { request },
  } as unknown as Notifications.NotificationResponse);
}

test('a push that was forgotten does not open again when the phone tells of it again', async () => {
  startedBy('first');
  await expect(lastTappedPush()).resolves.toEqual({ kind: 'new_order' });
  await forgetLastTappedPush();
  startedBy('second');
  await forgetLastTappedPush();
  startedBy('first');
  await expect(lastTappedPush()).resolves.toBeNull();
  startedBy('third');
  await expect(lastTappedPush()).resolves.toEqual({ kind: 'new_order' });
});

test('only a token that was not read yet is a change', async () => {
  let announce = (_data: string) => {};
  phone.addPushTokenListener.mockImplementation((listener) => {
    announce = (data) => listener({ type: 'android', data });
    return { remove() {} };
  });
  phone.getDevicePushTokenAsync.mockResolvedValue({ type: 'android', data: 'one' });
  const changed = jest.fn();
  onDevicePushToken(changed);
  await devicePushToken();
  announce('one');
  expect(changed).not.toHaveBeenCalled();
  announce('two');
  announce('two');
  expect(changed).toHaveBeenCalledTimes(1);
});

/** A phone with the app on screen. What it posts for the app comes back to the app, as a push does. */
function phoneOnScreen(presentation: { banner: boolean; sound: boolean }) {
  const shown: object[] = [];
  const received = jest.fn();
  setForegroundPresentation(() => presentation, 'silent');
  onPushReceived(received);
  const handler = phone.setNotificationHandler.mock.lastCall?.[0];
  const listener = phone.addNotificationReceivedListener.mock.lastCall?.[0];

  async function deliver({ identifier = '', content, trigger }: Notifications.NotificationRequestInput) {
    const notification = {
      request: { identifier, content, trigger },
    } as unknown as Notifications.Notification;
    listener?.(notification);
    const behaviour = await handler?.handleNotification(notification);
    if (!behaviour?.shouldShowBanner) return identifier;
    const { channelId } = trigger as Notifications.ChannelAwareTriggerInput;
    shown.push({ ...content, channelId, dropsDown: behaviour.shouldPlaySound });
    return identifier;
  }
  phone.scheduleNotificationAsync.mockImplementation(deliver);
  return { shown, received, deliver };
}

const content = { title: 'Luca', body: 'Ci vediamo?', data: { kind: 'network_chat_message' } };
const push = { identifier: 'a', content, trigger: { channelId: 'loud' } };

test.each([
  [{ banner: true, sound: true }, [{ ...content, channelId: 'loud', dropsDown: true }]],
  [{ banner: true, sound: false }, [{ ...content, channelId: 'silent', dropsDown: true }]],
  [{ banner: false, sound: false }, []],
])('a push to present with %j shows once, where it may ring', async (presentation, expected) => {
  const { shown, received, deliver } = phoneOnScreen(presentation);
  await deliver(push);
  expect(shown).toEqual(expected);
  expect(received.mock.calls).toEqual([[content.data]]);
});

test('a banner that can’t be posted leaves the push in the phone’s list', async () => {
  const { shown, deliver } = phoneOnScreen({ banner: true, sound: false });
  phone.scheduleNotificationAsync.mockRejectedValue(new Error());
  await deliver(push);
  expect(shown).toEqual([{ ...content, channelId: 'loud', dropsDown: false }]);
});

test.each(['granted', 'denied'])('before Android 13 the phone is never asked: %s', async (status) => {
  const granted = status === 'granted';
  phone.getPermissionsAsync.mockResolvedValue({ granted, canAskAgain: granted, status } as never);
  expect(await notificationPermission()).toMatchObject({ status });
});

test('a phone that was never asked is told from one that said no', async () => {
  const denied = { granted: false, canAskAgain: true, status: 'denied', expires: 'never' } as never;
  phone.getPermissionsAsync.mockResolvedValue(denied);
  phone.requestPermissionsAsync.mockResolvedValue(denied);
  const status = async () => (await notificationPermission()).status;
  expect(await status()).toBe('undetermined');
  expect(await askForNotifications()).toMatchObject({ status: 'denied' });
  expect(await status()).toBe('denied');
});
