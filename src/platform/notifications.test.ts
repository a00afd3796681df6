import * as Notifications from 'expo-notifications';
import { devicePushToken, forgetLastTappedPush, lastTappedPush, onDevicePushToken } from './notifications';

jest.mock('expo-notifications', () => ({
  getLastNotificationResponse: jest.fn(),
  clearLastNotificationResponse: jest.fn(),
  addPushTokenListener: jest.fn(),
  getDevicePushTokenAsync: jest.fn(),
}));
jest.mock('./secureStorage', () => {
  const kept = new Map<string, string>();
  return {
    getItem: async (key: string) => kept.get(key) ?? null,
    setItem: async (key: string, value: string) => void kept.set(key, value),
  };
});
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
