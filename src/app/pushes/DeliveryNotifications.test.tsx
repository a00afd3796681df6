import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { onChatPush, onMoneyPush } from '#/core/pushes/foregroundPushes';
import { ApiError } from '#/core/requests/apiError';
import { onDeliveryChanged } from '#/delivery/deliveryChanges';
import { playChaChing } from '#/home/chaChing';
import * as phone from '#/platform/notifications';
import { openPhoneSettings } from '#/platform/phoneSettings';
import { onOrdersChanged } from '#/shop/service/orderChanges';
import { Back, backTable } from '#/ui/NativeBack';
import { notify } from '#dev/circuit/areas/notifications';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { pushesFor, registerPhone } from '#dev/circuit/machine/phones';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { DeliveryNotifications } from './DeliveryNotifications';
import { presentPush } from './presentation';
import { signInExpired, unregisterDeliveryNotifications } from './registration';

jest.mock('#/platform/notifications');
jest.mock('#/platform/phoneSettings', () => ({ openPhoneSettings: jest.fn(async () => {}) }));
jest.mock('#/platform/sounds', () => ({ createSound: () => ({ play() {} }) }));
jest.mock('#/home/chaChing', () => ({ playChaChing: jest.fn(), markSystemChaChing: jest.fn() }));

const device = jest.mocked(phone);
const permission = (status: string, canAskAgain = true) => ({
  status,
  canAskAgain,
  granted: status === 'granted',
});

let heard: Partial<Record<'received' | 'tapped' | 'foreground', (data: phone.PushData) => void>>;

beforeEach(() => {
  jest.clearAllMocks();
  heard = {};
  device.notificationPermission.mockResolvedValue(permission('granted'));
  device.askForNotifications.mockResolvedValue(permission('granted'));
  device.lastTappedPush.mockResolvedValue(null);
  device.onPushReceived.mockImplementation((listener) => {
    heard.received = listener;
    return () => {};
  });
  device.onPushTapped.mockImplementation((listener) => {
    heard.tapped = listener;
    return () => {};
  });
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    heard.foreground = () => listener('active');
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
});

function start(name = 'Karim Benali') {
  const circuit = createCircuit();
  const account = signedIn(circuit, name);
  const onDestination = jest.fn();
  const onOpenInbox = jest.fn();
  const shell = { ...account, onDestination, onOpenInbox };
  const back = backTable();
  return {
    circuit,
    ...shell,
    back,
    person: circuit.person(name),
    shown: render(<DeliveryNotifications {...shell} />, {
      wrapper: ({ children }) => <Back value={back}>{children}</Back>,
    }),
  };
}

const sent = ({ requests }: ReturnType<typeof createCircuit>, action: string) =>
  requests.map(({ text }) => JSON.parse(text || '{}')).filter((command) => command.action === action);

const registered = () => screen.findByText('Telefono registrato per le notifiche ZEFO.');

test('registers the phone, withdraws it at sign-out, and keeps it withdrawn', async () => {
  const { circuit, getToken } = start();
  await registered();
  expect(device.saveNotificationChannel.mock.calls.map(([{ id }]) => id)).toHaveLength(5);
  expect(sent(circuit, 'pushRegister')).toEqual([
    { action: 'pushRegister', token: 'phone-1', enabled: true, language: 'it' },
  ]);

  await unregisterDeliveryNotifications(getToken);
  expect(sent(circuit, 'pushRegister')[1]).toEqual({
    action: 'pushRegister',
    enabled: false,
    token: 'phone-1',
  });
  expect(device.dismissNotifications).toHaveBeenCalledTimes(1);

  // The provider's page sends the app to the background and back before the credentials are cleared.
  const before = circuit.requests.length;
  await act(async () => heard.foreground?.({}));
  expect(circuit.requests).toHaveLength(before);

  await unregisterDeliveryNotifications(getToken);
  expect(sent(circuit, 'pushRegister')).toHaveLength(2);
  expect(device.dismissNotifications).toHaveBeenCalledTimes(1);
});

test('a registration under way ends before it is withdrawn', async () => {
  const { circuit, getToken, person } = start();
  await registered();
  circuit.fail({ path: 'notifications', action: 'pushRegister', kind: 'late', milliseconds: 50 });
  await act(async () => heard.foreground?.({}));
  await waitFor(() => expect(sent(circuit, 'pushRegister')).toHaveLength(2));
  await act(() => unregisterDeliveryNotifications(getToken));
  await new Promise((resolve) => setTimeout(resolve, 80));
  expect(notify(circuit, person, { type: 'system', title: 'Titolo', message: 'Testo' })).toBe(0);
});

test('a registration whose answer got lost is withdrawn too', async () => {
  const { circuit, getToken, person } = start();
  circuit.fail({ path: 'notifications', action: 'pushRegister', kind: 'lost' });
  await screen.findByText('Registrazione notifiche non completata. Riprova.');
  await act(() => unregisterDeliveryNotifications(getToken));
  expect(notify(circuit, person, { type: 'system', title: 'Titolo', message: 'Testo' })).toBe(0);
});

test('a sign-out that can’t withdraw fails, and the phone registers again', async () => {
  const { circuit, getToken } = start();
  await registered();
  circuit.fail({ action: 'pushRegister', kind: 'refused', status: 500, code: 'BROKEN' });
  await act(() => expect(unregisterDeliveryNotifications(getToken)).rejects.toThrow('BROKEN'));
  await waitFor(() => expect(sent(circuit, 'pushRegister').at(-1)).toMatchObject({ enabled: true }));
  await registered();
  await act(() => unregisterDeliveryNotifications(getToken));
  expect(device.dismissNotifications).toHaveBeenCalledTimes(1);
});

test.each(['UNAUTHENTICATED', 'IDENTITY_NOT_LINKED', 'FORBIDDEN', signInExpired])(
  'without access (%s) nothing is left to withdraw',
  async (code) => {
    const { circuit, getToken } = start();
    await registered();
    const expired = async () => {
      throw new ApiError(401, code);
    };
    if (code !== signInExpired) circuit.fail({ action: 'pushRegister', kind: 'refused', code });
    await unregisterDeliveryNotifications(code === signInExpired ? expired : getToken);
    expect(device.dismissNotifications).toHaveBeenCalledTimes(1);
  },
);

test('what one person was told leaves the phone when another signs in', async () => {
  start().shown.unmount();
  await waitFor(() => expect(device.devicePushToken).toHaveBeenCalledTimes(1));
  const { getToken } = start('Giulia Ferrari');
  await registered();
  expect(device.dismissNotifications).toHaveBeenCalledTimes(1);
  await unregisterDeliveryNotifications(getToken);
});

test('asks the system by itself only once, and the person’s button again', async () => {
  device.notificationPermission.mockResolvedValue(permission('undetermined'));
  device.askForNotifications.mockResolvedValue(permission('denied'));
  start();
  await screen.findByText('Abilita gli avvisi per ricevere notifiche ZEFO.');
  expect(device.askForNotifications).toHaveBeenCalledTimes(1);

  device.notificationPermission.mockResolvedValue(permission('denied'));
  await act(async () => heard.foreground?.({}));
  expect(device.askForNotifications).toHaveBeenCalledTimes(1);
  fireEvent.press(await screen.findByText('Attiva notifiche ZEFO'));
  await waitFor(() => expect(device.askForNotifications).toHaveBeenCalledTimes(2));

  device.notificationPermission.mockResolvedValue(permission('denied', false));
  fireEvent.press(await screen.findByText('Attiva notifiche ZEFO'));
  await waitFor(() => expect(openPhoneSettings).toHaveBeenCalledTimes(1));
  expect(device.askForNotifications).toHaveBeenCalledTimes(2);
});

/** A push as the circuit sends it to this person's phone. */
async function pushFor(
  { circuit, person }: Pick<ReturnType<typeof start>, 'circuit' | 'person'>,
  type: string,
  payload = {},
) {
  registerPhone(circuit, 'phone-1', person.userId);
  notify(circuit, person, { type, title: 'Titolo', message: 'Testo', payload });
  const [push] = await pushesFor(circuit, 'phone-1');
  return push?.data as phone.PushData;
}

test('a received push reaches its area, and the store learns that a delivery arrived', async () => {
  const shell = start();
  await registered();
  const changes = [jest.fn(), jest.fn(), jest.fn()] as const;
  const undo = [onDeliveryChanged(changes[0]), onOrdersChanged(changes[1]), onChatPush(changes[2])];
  const deliveryId = 'd5a0c9e4-7b21-4f36-8c1d-90e2b7f4a611';

  heard.received?.(await pushFor(shell, 'delivery_assigned', { deliveryId }));
  heard.received?.(await pushFor(shell, 'delivery_assigned', { deliveryId: deliveryId.toUpperCase() }));
  heard.received?.(await pushFor(shell, 'network_chat_message', { conversationId: 'luca' }));
  heard.received?.({ type: 'other', kind: 'order_status' });
  await waitFor(() => expect(sent(shell.circuit, 'received')).toEqual([{ action: 'received', deliveryId }]));
  expect(changes.map(({ mock }) => mock.calls)).toEqual([[[], []], [], [['luca']]]);
  for (const end of undo) end();
});

test('a tapped push is reported and opens its place, once', async () => {
  const shell = start();
  await registered();
  const order = await pushFor(shell, 'order_status');
  const nowhere = await pushFor(shell, 'system');
  await act(async () => {
    heard.tapped?.(order);
    heard.tapped?.(order);
  });
  await waitFor(() => expect(shell.onDestination.mock.calls).toEqual([[{ kind: 'app', target: 'orders' }]]));
  expect(device.forgetLastTappedPush).toHaveBeenCalledTimes(1);
  await act(async () => heard.tapped?.(nowhere));
  await waitFor(() => expect(shell.onOpenInbox).toHaveBeenCalledTimes(1));
  expect(sent(shell.circuit, 'pushOpened').map(({ notificationId }) => notificationId)).toEqual([
    order.notificationId,
    nowhere.notificationId,
  ]);
});

test('of two pushes tapped on a slow line the second one’s place stays open', async () => {
  const shell = start();
  await registered();
  const [order, nowhere] = [await pushFor(shell, 'order_status'), await pushFor(shell, 'system')];
  shell.circuit.fail({ action: 'pushOpened', kind: 'late', milliseconds: 50 });
  await act(async () => {
    heard.tapped?.(order);
    heard.tapped?.(nowhere);
  });
  await waitFor(() => expect(shell.onOpenInbox).toHaveBeenCalledTimes(1));
  await act(() => new Promise((resolve) => setTimeout(resolve, 80)));
  expect(sent(shell.circuit, 'pushOpened')).toHaveLength(2);
  expect(shell.onDestination).not.toHaveBeenCalled();
});

test('a push whose answer comes late takes nobody away from where they have gone since', async () => {
  const shell = start();
  await registered();
  const order = await pushFor(shell, 'order_status');
  shell.circuit.fail({ action: 'pushOpened', kind: 'late', milliseconds: 50 });
  await act(async () => void heard.tapped?.(order));
  shell.shown.rerender(<DeliveryNotifications {...shell} place="till" />);
  await waitFor(() => expect(device.forgetLastTappedPush).toHaveBeenCalledTimes(1));
  expect(shell.onDestination).not.toHaveBeenCalled();
});

test('a push that is tapped over an unsaved form leaves it open', async () => {
  const shell = start();
  await registered();
  const asked = jest.fn();
  shell.back.register(asked, 0, true);
  const order = await pushFor(shell, 'order_status');
  await act(async () => void heard.tapped?.(order));
  await waitFor(() => expect(asked).toHaveBeenCalledTimes(1));
  expect(shell.onDestination).not.toHaveBeenCalled();
});

test('the push that started the app waits for the person whose it is', async () => {
  const other = { circuit: createCircuit(), person: createCircuit().person('Giulia Ferrari') };
  device.lastTappedPush.mockResolvedValue(await pushFor(other, 'order_status'));
  const shell = start();
  await registered();
  expect(sent(shell.circuit, 'pushOpened')).toEqual([]);
  expect(device.forgetLastTappedPush).not.toHaveBeenCalled();
  expect(shell.onOpenInbox).not.toHaveBeenCalled();
});

test.each([
  [{ money: 'network', level: '3' }, false, [[3]], [[[3]]]],
  [{ money: 'network' }, true, [[null]], []],
  [{ money: 'network', level: '3', silent: '1' }, false, [], []],
  [{ kind: 'new_order' }, true, [], []],
])('presents %j', (data, sound, announced, rung) => {
  const listener = jest.fn();
  const end = onMoneyPush(listener);
  expect(presentPush(data)).toEqual({ banner: true, sound });
  expect(listener.mock.calls).toEqual(announced);
  expect(jest.mocked(playChaChing).mock.calls).toEqual(rung);
  end();
});
