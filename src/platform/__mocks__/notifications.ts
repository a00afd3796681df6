/** A phone without a push service: it allows notifications, and nothing ever arrives. */
const allowed = { granted: true, canAskAgain: true, status: 'granted' };

export const setForegroundPresentation = jest.fn();
export const saveNotificationChannel = jest.fn(async () => {});
export const notificationPermission = jest.fn(async () => allowed);
export const askForNotifications = jest.fn(async () => allowed);
export const devicePushToken = jest.fn(async () => 'phone-1');
export const onDevicePushToken = jest.fn(() => () => {});
export const onPushReceived = jest.fn(() => () => {});
export const onPushTapped = jest.fn(() => () => {});
export const lastTappedPush = jest.fn(async () => null);
export const forgetLastTappedPush = jest.fn(async () => {});
export const dismissNotifications = jest.fn(async () => {});
