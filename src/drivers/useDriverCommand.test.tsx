/*
 * Checks how a driver's commands are sent, kept and taken up again when their outcome stays
 * unknown. A small component puts the hook behind three buttons and writes the pending action and
 * the last result as one text, such as "setOnline false" or "niente true". The tests press, wait
 * for that text, and then compare the driver's record in the simulated service. Failures are set
 * up on the circuit before the press that should meet them.
 */
import { screen } from '@testing-library/react-native';
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { Button } from '#/ui/Button';
import { Text } from '#/ui/kit';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { driversOf } from '#dev/circuit/town/drivers';
import { restaurant } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { open, press } from '#dev/testing/screen';
import { defaultDriverPreferences } from './lifecycle/driverCommands';
import type { DriverView } from './lifecycle/driverRecords';
import { type DriverStep, useDriverStanding } from './online/useDriverStanding';
import type { DriverCommandScope } from './useDriverCommand';

/**
 * Takes the revision from the view that a step is given, so a later step must get the view as the
 * earlier one left it.
 */
const basis = ({ merchantId, requestKey, revision }: DriverView) => {
  return { merchantId, requestKey, expectedRevision: revision };
};

/** The preferences came from earlier records: going online needs them looked through first. */
const goOnline: DriverStep[] = [
  (view) =>
    view.preferencesReviewRequired
      ? { ...basis(view), action: 'preferences', preferences: defaultDriverPreferences() }
      : undefined,
  (view) => ({ ...basis(view), action: 'setOnline', declaredOnline: true }),
];

/**
 * Shows nothing until a standing is there. "Solo online" skips the first step of `goOnline`, and
 * with it the look through the preferences.
 */
function Online({ getToken, ...scope }: DriverCommandScope & { getToken: GetToken }) {
  const { command, status, sendSteps } = useDriverStanding(scope, getToken);
  const [outcome, setOutcome] = useState('');
  // The result is written once the action has ended, so until then the text still carries the one
  // before.
  const run = (action: () => Promise<unknown>) => async () => setOutcome(`${await action()}`);
  if (!status) return null;
  return (
    <>
      <Button message="Tutto" onPress={run(() => sendSteps(goOnline))} />
      <Button message="Solo online" onPress={run(() => sendSteps(goOnline.slice(1)))} />
      <Button message="Riprendi" onPress={run(command.settle)} />
      <Text>{`${command.pending?.action ?? 'niente'} ${outcome}`}</Text>
      <Text message={command.message} />
    </>
  );
}

/**
 * The driver it returns is the circuit's own record: tests see there what commands changed, and
 * can alter it before they press.
 */
function show() {
  const circuit = createCircuit();
  const opened = open(
    ({ origin, actorId, getToken }) => (
      <Online
        actorId={actorId}
        getToken={getToken}
        manager={false}
        merchantId={restaurant.id}
        origin={origin}
      />
    ),
    'Karim Benali',
    circuit,
  );
  const driver = driversOf(circuit).find(
    ({ userId, merchantId }) => userId === opened.account.actorId && merchantId === restaurant.id,
  );
  if (!driver) throw new Error('Karim does not drive for the restaurant.');
  return { circuit, driver };
}

test('each step is built on what the one before it changed', async () => {
  const { driver } = show();
  // Copied before the press, because the record itself changes: the preferences and going online
  // raise the revision by one each, hence + 2.
  const { revision } = driver;
  await press('Tutto');
  await screen.findByText('niente true');
  expect([driver.declaredOnline, driver.revision]).toEqual([true, revision + 2]);
});

test('a confirmed command stays until its outcome was read, and changes nothing when it goes again', async () => {
  const { circuit, driver } = show();
  const { revision } = driver;
  // Without this the single step would not be enough to go online.
  driver.preferencesReviewRequired = false;
  // Both failures concern `status` and none `setOnline`: the command gets through, and just the
  // reading afterwards fails.
  circuit.fail({ action: 'status', kind: 'late', milliseconds: 0 });
  circuit.fail({ action: 'status', kind: 'refused', status: 503, code: 'SERVICE_UNAVAILABLE' });
  await press('Solo online');
  await screen.findByText('setOnline false');
  // The pending command has its one entry in the keystore, which is gone again once it is settled.
  expect(keystore.size).toBe(1);
  await press('Riprendi');
  await screen.findByText('niente true');
  // One more, not two: sending the command a second time left the record as it was.
  expect([keystore.size, driver.revision]).toEqual([0, revision + 1]);
});

test('going online that was overtaken is let go by itself, any other refusal is not', async () => {
  const { circuit } = show();
  // The preferences are still to be looked through here, so going online alone leaves the command
  // pending.
  await press('Solo online');
  await screen.findByText('setOnline false');
  circuit.fail({ action: 'setOnline', kind: 'refused', status: 409, code: 'DRIVER_STATE_CONFLICT' });
  await press('Riprendi');
  // The text is the same as before the conflict, so the command is still held. The next press
  // meets no prepared failure and ends with nothing pending.
  await screen.findByText('setOnline false');
  await press('Riprendi');
  await screen.findByText('niente true');
});
