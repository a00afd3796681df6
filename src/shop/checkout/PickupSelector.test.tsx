/*
 * Drives the selector together with its real hook, with `shopRequest` mocked and a harness that
 * owns the chosen slot. The tests watch three things: the days that were asked for, the slot that
 * is held and the calls of `onAvailability`. That callback gets null while nothing is known of a
 * store, true when it offers slots and false when it wants no time.
 */
import { act, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { ShopRequestError, shopRequest } from '#/core/requests/shopRequest';
import { canPress, press } from '#dev/testing/screen';
import type { PickupSlots } from '../service/pickupTimes';
import { PickupSelector } from './PickupSelector';

jest.mock('#/core/requests/shopRequest', () => ({
  ...jest.requireActual('#/core/requests/shopRequest'),
  shopRequest: jest.fn(),
}));

const days = ['03', '04', '05', '06', '07', '08', '09'].map((date) => `2026-07-${date}`);
const first = '2026-07-03T17:00:00.000Z';
/**
 * Slots are named in UTC and labelled in Belgian time, two hours ahead in July: 17:00Z is 19:00.
 * The second one has no place left, for the case of a full slot.
 */
const answer = (fields: Partial<PickupSlots> = {}): PickupSlots => ({
  enabled: true,
  days,
  day: days[0] as string,
  slots: [
    { at: first, label: '19:00', remaining: 1 },
    { at: '2026-07-03T17:10:00.000Z', label: '19:10', remaining: 0 },
  ],
  ...fields,
});

const ask = jest.mocked(shopRequest);
/**
 * Leaves out the context requests. An `undefined` in the list is a request that named no day, and
 * so asked for the first.
 */
const askedDays = () => ask.mock.calls.flatMap(([, , body]) => (body.action === 'slots' ? [body.day] : []));

function replies(slots: (day?: unknown) => unknown) {
  ask.mockImplementation(async (_origin, _token, { action, day }) =>
    action === 'context' ? { actorId: 'giulia' } : slots(day),
  );
}

const onAvailability = jest.fn();
/**
 * Declared outside the harness, so that a new drawing does not hand the hook another function.
 */
const getToken = async () => 'token';
let chosen: string | null;

function Cart({ start = null, ...props }: { start?: string | null; storeId?: string; locked?: boolean }) {
  const [value, setValue] = useState(start);
  chosen = value;
  return (
    <PickupSelector
      getToken={getToken}
      locked={false}
      onAvailability={onAvailability}
      onChange={setValue}
      origin="https://circuit.zefo.test"
      storeId="forno"
      value={value}
      {...props}
    />
  );
}

async function open(props = {}) {
  render(<Cart {...props} />);
  // The empty `act` lets the promises of the first load settle before a test looks at the screen.
  await act(async () => {});
}

beforeEach(() => {
  // Clearing forgets the calls but keeps the implementation, so the usual reply has to be set
  // again after a test that replaced it.
  jest.clearAllMocks();
  replies(() => answer());
});

test('a slot is chosen, on the first day or another', async () => {
  await open();
  expect(onAvailability.mock.calls).toEqual([
    ['forno', null],
    ['forno', true],
  ]);
  expect(canPress('Completo')).toBe(false);
  await press('1 disponibili');
  expect(chosen).toBe(first);
  expect(screen.getByText(/^✓ ven/)).toBeTruthy();

  await press('05/07');
  // The slot belonged to the day that was left, so it may not stay chosen.
  expect(chosen).toBeNull();
  expect(askedDays()).toEqual([undefined, '2026-07-05']);
});

test.each([
  ['is full', answer({ slots: [{ at: first, label: '19:00', remaining: 0 }] })],
  ['is no longer asked for', answer({ enabled: false, slots: [] })],
])('a chosen slot that %s is let go', async (_, reply) => {
  replies(() => reply);
  await open({ start: first });
  // The day asked for first comes from the slot held at the start, not from the calendar.
  expect(askedDays()).toEqual(['2026-07-03']);
  expect(chosen).toBeNull();
});

test('a day that has passed gives way to the first', async () => {
  replies((day) => {
    // Only a request that names a day is refused, so the second one, without a day, succeeds and
    // the first day is shown.
    if (day) throw new ShopRequestError('INVALID_SLOT');
    return answer();
  });
  await open({ start: first });
  expect(askedDays()).toEqual(['2026-07-03', undefined]);
  expect(chosen).toBeNull();
  expect(screen.getByText('19:00')).toBeTruthy();
});

test('a failure keeps the order waiting, until the slots are read again', async () => {
  // Six days instead of seven, and the answered `day` is not among them: the reply is refused
  // although the request succeeded.
  replies(() => ({ ...answer(), days: days.slice(1) }));
  await open();
  expect(screen.getByText(/^Servizio ordini non disponibile/)).toBeTruthy();
  expect(onAvailability.mock.calls).toEqual([['forno', null]]);
  replies(() => answer());
  await press('Ricarica fasce');
  expect(onAvailability).toHaveBeenLastCalledWith('forno', true);
});

test('the answer for a store left behind is dropped', async () => {
  // Holds the resolver of the first store's request, so the test decides when that answer comes
  // in.
  let late = (_: unknown) => {};
  replies(() => new Promise((resolve) => (late = resolve)));
  await open();
  replies(() => answer({ enabled: false, slots: [] }));
  screen.rerender(<Cart storeId="gelo" />);
  // By now the other store has answered. Were this reply let through, a call with 'forno' and true
  // would follow the three below.
  await act(async () => late(answer()));
  expect(onAvailability.mock.calls).toEqual([
    ['forno', null],
    ['gelo', null],
    ['gelo', false],
  ]);
  expect(screen.getByText(/^Ritiro appena pronto/)).toBeTruthy();
});

test('while the order is sent, nothing is asked or changed', async () => {
  await open({ locked: true });
  expect(screen.getByText('Appena pronto')).toBeTruthy();
  expect(ask).not.toHaveBeenCalled();
  expect(onAvailability).not.toHaveBeenCalled();
  // Unlocking the same mounted component has to start the load that was held back.
  screen.rerender(<Cart />);
  await act(async () => {});
  expect(onAvailability).toHaveBeenLastCalledWith('forno', true);
});
