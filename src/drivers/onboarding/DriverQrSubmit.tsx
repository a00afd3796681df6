/*
 * Applies to one store as soon as it is shown, without a button to press. useDriverApplication
 * waits until the command is ready, reads the person's registration, and then either tells where
 * they already stand or sends 'apply' with the values just read. The component turns this into one
 * line of text, alerts, and buttons to resume or dismiss a sending that is still pending.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { applicationStyles, Working } from '#/staff/onboarding/ApplicationSteps';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { DamagedNote } from '#/ui/DamagedNote';
import { Text, View } from '#/ui/kit';
import { readDriverStatus } from '../lifecycle/driverClient';
import { driverMessage, driverReadMessage } from '../lifecycle/driverMessages';
import type { DriverView } from '../lifecycle/driverRecords';
import { type DriverCommandScope, useDriverCommand } from '../useDriverCommand';

/**
 * Also compared with result to decide whether "Apri Driver" is offered, so the text doubles as a
 * marker.
 */
const approved = 'Sei già approvato come Driver';
const applied = 'Candidatura inviata: attendi l’approvazione del titolare';

type Props = {
  scope: DriverCommandScope;
  getToken: GetToken;
  onClose(): void;
  onOpenArea?(): void;
};

/** Applies to the store that was scanned, once and unasked, unless the person drives there or has asked to. */
export function DriverQrSubmit({ scope, getToken, onClose, onOpenArea }: Props) {
  const { command, result, error, resume } = useDriverApplication(scope, getToken);
  const { pending, busy, message, rejected, dismiss } = command;
  // Having nothing to tell counts as working too: before the first read has ended, result, error,
  // pending and message are all empty and the card would otherwise be blank.
  const isWorking = busy || (!result && !error && !pending && !message);
  const line = result || (pending || isWorking ? 'Invio candidatura…' : '');

  function openArea() {
    onOpenArea?.();
    onClose();
  }

  return (
    <View style={applicationStyles.page}>
      <Card>
        {isWorking ? (
          <Working message={line} />
        ) : line ? (
          <Text message={line} style={applicationStyles.strong} />
        ) : null}
        {error ? <Text accessibilityRole="alert" message={error} style={applicationStyles.text} /> : null}
        {message && !result ? (
          <Text accessibilityRole="alert" message={message} style={applicationStyles.text} />
        ) : null}
        <DamagedNote command={command} />
        {pending && !busy ? <Button kind="quiet" message="Riprendi invio" onPress={resume} /> : null}
        {pending && !busy && rejected ? (
          <Button kind="quiet" message="Chiudi invio rifiutato" onPress={dismiss} />
        ) : null}
      </Card>
      {result === approved && onOpenArea ? <Button message="Apri Driver" onPress={openArea} /> : null}
      <Button kind="quiet" message="Chiudi" onPress={onClose} />
    </View>
  );
}

function useDriverApplication(scope: DriverCommandScope, getToken: GetToken) {
  const [result, setResult] = useState('');
  const [error, setError] = useState('');
  // A ref and not state: tellOutcome runs straight after an await, where state would still be that
  // of the render that began it.
  const latest = useRef<DriverView>(undefined);
  async function refresh() {
    const view = await readDriverStatus(scope, getToken);
    latest.current = view;
    return view;
  }
  // Here a failed read is handed over as a value and not thrown; begin calls refresh directly and
  // catches the failure itself.
  const command = useDriverCommand(scope, getToken, () =>
    refresh().then(
      () => ({}),
      (failure) => ({ failure }),
    ),
  );
  const { ready, pending, send, settle } = command;

  const tellOutcome = () => setResult(latest.current?.status === 'approved' ? approved : applied);

  // An effect event sees the current pending and send, while the effect below depends on ready
  // alone and so doesn't apply again on other renders.
  const begin = useEffectEvent(async () => {
    try {
      const view = await refresh();
      // A sending that is still pending must not be doubled; the person gets the button to resume
      // it.
      if (pending) return;
      const known = standingOf(view);
      if (known) return setResult(known);
      // The revision just read goes along as the expected one: a registration read at revision 3
      // is sent with expectedRevision 3. Nobody is asked for a vehicle on this way, so it is
      // fixed.
      const { merchantId, revision: expectedRevision, requestKey } = view;
      const application = { merchantId, expectedRevision, requestKey, vehicleType: 'scooter' } as const;
      if (await send({ action: 'apply', ...application })) tellOutcome();
    } catch (failure) {
      setError(driverReadMessage(failure));
    }
  });
  useEffect(() => {
    if (ready) void begin();
  }, [ready]);

  async function resume() {
    // Otherwise the alert of a failed first read would stay beside the new outcome.
    setError('');
    if (await settle()) tellOutcome();
  }

  return { command, result, error, resume };
}

/** What there is to tell somebody who can't apply, or need not. */
function standingOf({ status, roleEnabled, allowedActions }: DriverView): string | undefined {
  // Approval without the role isn't enough: with roleEnabled false and 'apply' allowed, the result
  // is undefined and begin applies again.
  if (status === 'approved' && roleEnabled) return approved;
  if (status === 'pending') return applied;
  if (allowedActions.includes('apply')) return undefined;
  return driverMessage(new Error('DRIVER_STATE_CONFLICT'));
}
