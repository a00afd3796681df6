/*
 * Follows one application from the scanned store to its outcome. useTeamApplication supplies the
 * registration, the command and what is allowed; an effect applies once as soon as that is
 * possible and nothing blocks it. All else is derived at each render, and decides between the
 * spinner, an error and the person's standing, and which button follows.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { applicationStyles, Refused, Working } from './ApplicationSteps';
import { EmployeeCommandRecovery } from './EmployeeCommandRecovery';
import { employeeStandingTexts, employeeStatusLabels } from './employeeLabels';
import { type ChosenStore, useTeamApplication } from './useTeamApplication';

type Props = {
  origin: string;
  getToken: GetToken;
  store: ChosenStore;
  onScanAgain(): void;
  onClose(): void;
};

/** Applies to the store that was scanned, once and unasked, and tells how the person stands there. */
export function EmployeeQrSubmit({ origin, getToken, store, onScanAgain, onClose }: Props) {
  const application = useTeamApplication(origin, getToken, store);
  const { command, registration, loading, error, isPossible, isBlocked, isClosed } = application;
  const [isSent, setSent] = useState(false);

  const isDue = !isSent && isPossible && !isBlocked;
  // An effect event, so that the effect can depend on isDue alone and still call the latest apply.
  const send = useEffectEvent(() => {
    // Set before applying and never reset, so a failed attempt is not repeated by itself. Another
    // automatic one takes a new mount.
    setSent(true);
    application.apply();
  });
  useEffect(() => {
    if (isDue) send();
  }, [isDue]);

  const { busy, pending, message } = command;
  // Covers the gap before the effect has sent, in which the card would otherwise briefly show the
  // label for no registration.
  const isToCome = !isSent && isPossible && !isClosed && !pending && !error && message === '';
  const isWorking = loading || busy || isToCome;
  const status = registration?.status ?? 'none';
  const standing = employeeStandingTexts[status];
  const isSettled = status === 'pending_approval' || status === 'active';
  // It was sent: only how the person stands there now is missing.
  const isUnread = command.confirmed && error !== '';
  // With status none, no error, nothing pending or working and applying impossible, this is true;
  // with status active it is false, as there is nothing left to scan for. An error makes it true
  // in any case, but isUnread is tested first and offers a refresh instead.
  const mayScanAgain = error !== '' || (!isWorking && !pending && !isPossible && !isSettled);
  return (
    <View style={applicationStyles.page}>
      <Card>
        <Written accessibilityRole="header" style={applicationStyles.strong}>
          {store.merchantName}
        </Written>
        {isWorking ? <Working message="Registrazione in corso..." /> : null}
        {error && !(isUnread && message) ? <Refused message={error} /> : null}
        {isWorking || error ? null : (
          <>
            <Text message={employeeStatusLabels[status]} style={applicationStyles.strong} />
            {standing ? <Text message={standing} style={applicationStyles.text} /> : null}
            {isClosed ? (
              <Text
                message="Le richieste non sono abilitate sul servizio. Puoi consultare lo stato disponibile."
                style={applicationStyles.text}
              />
            ) : null}
          </>
        )}
      </Card>
      <EmployeeCommandRecovery command={command} />
      {isUnread ? (
        <Button message="Aggiorna stato" onPress={() => void application.refresh()} />
      ) : mayScanAgain ? (
        <Button message="Scansiona di nuovo" onPress={onScanAgain} />
      ) : null}
      <Button disabled={busy} kind="quiet" message="Chiudi" onPress={onClose} />
    </View>
  );
}
