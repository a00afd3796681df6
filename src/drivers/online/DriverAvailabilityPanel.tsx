/*
 * Reads a driver's registration with one store and lets them change their preferences there.
 * useDriverStanding supplies both the reading and the command, and a save is sent as a
 * 'preferences' command based on the status last read. The form appears once there is a status
 * that allows editing and no earlier command is kept; otherwise a plain page explains the
 * situation or offers to resume that command. Both layouts show the same notes.
 */
import { type ReactNode, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { DamagedNote } from '#/ui/DamagedNote';
import { StyleSheet, Text } from '#/ui/kit';
import { PageScroll } from '#/ui/LongList';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { prose, space } from '#/ui/theme';
import { type DriverPreferences, defaultDriverPreferences } from '../lifecycle/driverCommands';
import { driverReadMessage } from '../lifecycle/driverMessages';
import { DriverPreferencesForm } from './DriverPreferencesForm';
import { basisOf } from './goingOnline';
import { KeptDriverCommand } from './KeptDriverCommand';
import { useDriverStanding } from './useDriverStanding';

type Props = { origin: string; getToken: GetToken; actorId: string; merchantId: string; onClose(): void };

/** When and how far a driver wants to work for one store. */
export function DriverAvailabilityPanel({ origin, getToken, actorId, merchantId, onClose }: Props) {
  const { command, reading, status } = useDriverStanding(
    { origin, actorId, merchantId, manager: false },
    getToken,
  );
  const [isSaved, setSaved] = useState(false);
  const [isResumed, setResumed] = useState(false);
  const { pending, ready, busy, fresh, message, outcome, send, settle } = command;
  // A fresh pending command doesn't count as kept, so the form stays on screen, merely locked,
  // instead of giving way to the resume page.
  const isKept = pending !== null && !fresh;
  // Any pending command locks, fresh or not, so a second save can't start before the first is
  // settled.
  const isLocked = reading.loading || busy || !ready || pending !== null;
  useNativeBack(true, onClose, backLevel.tool);

  async function save(preferences: DriverPreferences) {
    // Checked here as well as through the form's disabled prop; it also assures basisOf of a
    // status.
    if (isLocked || !status) return;
    // Cleared before sending, so that the notice of an earlier save doesn't stand while the new
    // one is undecided or after it has failed.
    setSaved(false);
    setSaved(await send({ action: 'preferences', merchantId, ...basisOf(status), preferences }));
  }

  function resume() {
    // Marks the outcome as asked for from this panel; without it a successful resume would end
    // without a word.
    setResumed(true);
    void settle();
  }

  // Opened with an outcome of 'done' left from before, the panel stays silent; after a resume the
  // same message appears as good news. A message with another outcome shows as an error either
  // way, unless something is saved or pending.
  const isDone = outcome === 'done';
  // A command that ended before this was opened is no news here.
  const said = isSaved || pending || (isDone && !isResumed) ? '' : message;
  const notes: ReactNode = (
    <>
      {reading.loading || busy ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {isSaved && !pending ? <Notice kind="good" message="Disponibilità salvata" /> : null}
      <Notice message={reading.failure ? driverReadMessage(reading.failure) : ''} />
      <Notice kind={isDone ? 'good' : 'error'} message={said} />
      <DamagedNote command={command} />
    </>
  );
  // Undefined while there is no status, which keeps the form away until a read has succeeded.
  const mayEdit = status?.allowedActions.includes('preferences');
  if (status && mayEdit && !isKept) {
    return (
      <DriverPreferencesForm
        disabled={isLocked}
        edition={status.revision}
        initial={status.preferences ?? defaultDriverPreferences()}
        onClose={onClose}
        onSave={(preferences) => void save(preferences)}
      >
        {status.preferencesReviewRequired ? <ReviewNote /> : null}
        {notes}
      </DriverPreferencesForm>
    );
  }
  // Reached while loading, after a failed read, when editing isn't allowed, or with a kept
  // command. The extra "Indietro" button appears only if there is neither a status nor a read
  // under way.
  return (
    <PageScroll contentContainerStyle={styles.page}>
      <SectionHead
        busy={reading.loading || busy}
        onBack={onClose}
        onRead={() => void reading.read()}
        title="Disponibilità e preferenze"
      />
      {status && !mayEdit && !isKept ? (
        <Card>
          <Text message="Disponibilità non modificabile con lo stato attuale del profilo." style={prose} />
        </Card>
      ) : null}
      {status?.preferencesReviewRequired && mayEdit ? <ReviewNote /> : null}
      {isKept ? <KeptDriverCommand command={command} onResume={resume} /> : null}
      {notes}
      {status || reading.loading ? null : <Button kind="quiet" message="Indietro" onPress={onClose} />}
    </PageScroll>
  );
}

function ReviewNote() {
  return (
    <Notice kind="hint" message="Preferenze precedenti da verificare. Controlla tutti i valori e salva." />
  );
}

const styles = StyleSheet.create({ page: { gap: space.m, padding: space.l } });
