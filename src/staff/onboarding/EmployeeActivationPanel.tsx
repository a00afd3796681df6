/*
 * Lets a person check a store's activation code, scanned or pasted, and open that store or one
 * they are already registered with. useActivations holds the state for the panel and its list: a
 * reading brings the person's context and any application kept on the phone, and verify turns a
 * code into a chosen store. Once a store is set, ActivationStore takes the place of the list.
 * Leaving the store reads everything again, unless the last reading found a kept application, in
 * which case the whole panel closes.
 */
import { useState } from 'react';
import { isUnsound } from '#/core/kept/kept';
import { unread } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { Button } from '#/ui/Button';
import { DamagedNote } from '#/ui/DamagedNote';
import { FullPage } from '#/ui/FullPage';
import { ActivityIndicator, Pressable, ScrollView, Text, TextInput, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { Written } from '#/ui/Written';
import { previewEmployeeQr, readEmployeeContext } from '../lifecycle/employeeClient';
import { employeeMessage } from '../lifecycle/employeeMessages';
import type { EmployeeRegistration } from '../lifecycle/employeeRecords';
import { teamButtons, teamStyles } from '../teamStyles';
import { ActivationStore } from './ActivationStore';
import { employeeStatusLabels } from './employeeLabels';
import { discardEmployeeSelfPending } from './employeePending';
import { type ChosenStore, heldStore } from './useTeamApplication';

type Props = { origin: string; getToken: GetToken; onClose(): void };

/** Where somebody asks to join a store's team, and follows what became of it. */
export function EmployeeActivationPanel(props: Props) {
  const { origin, getToken, onClose } = props;
  const activations = useActivations(origin, getToken, onClose);
  const { store, isScanning, goBack, leaveStore } = activations;
  // The scroll view is keyed by store, so that each one starts at the top. ActivationStore also
  // takes the previewed request key into its own, so that another request starts with fresh state;
  // for a store opened from the list that part is simply the word undefined.
  return (
    <FullPage onClose={goBack}>
      <View style={teamStyles.head}>
        <Text accessibilityRole="header" message="Attivazione Team" style={teamStyles.title} />
        <View style={teamStyles.row}>
          <Button kind="secondary" look={teamButtons} message="Indietro" onPress={goBack} />
          <Button
            accessibilityMessage="Chiudi attivazione"
            kind="secondary"
            look={teamButtons}
            message="Chiudi"
            onPress={onClose}
          />
        </View>
      </View>
      <ScrollView
        contentContainerStyle={teamStyles.content}
        key={store?.merchantId}
        keyboardShouldPersistTaps="handled"
        style={teamStyles.screen}
      >
        {store ? (
          <ActivationStore
            getToken={getToken}
            key={`${store.merchantId} ${store.preview?.registration.requestKey}`}
            onLeave={leaveStore}
            origin={origin}
            store={store}
          />
        ) : (
          <ActivationList activations={activations} onClose={onClose} />
        )}
      </ScrollView>
      {isScanning ? (
        <CustomerQRScanner
          onClose={() => activations.setScanning(false)}
          onScan={activations.verify}
          title="QR Attivazione Dipendente"
        />
      ) : null}
    </FullPage>
  );
}

/** How the person stands, and the application that the phone keeps: its store, or why nobody can read it any more. */
async function readActivations(origin: string, getToken: GetToken) {
  // Stands outside the try: without a context there is nothing to show, so a failure here fails
  // the whole reading.
  const context = await readEmployeeContext(origin, getToken);
  try {
    return { context, held: await heldStore(origin, context) };
  } catch (damage) {
    // Damage to the kept application becomes part of the result, so that the context still reaches
    // the screen. Other errors are thrown on and end up as the reading's failure.
    if (!isUnsound(damage)) throw damage;
    return { context, damage };
  }
}

function useActivations(origin: string, getToken: GetToken, onClose: () => void) {
  const [store, setStore] = useState<ChosenStore>();
  const [code, setCode] = useState('');
  const [isScanning, setScanning] = useState(false);
  const [refusal, setRefusal] = useState('');
  const checking = useOneAction();
  // Not read again on the way back from a permission or the photos: the code that was found there would be lost.
  const { value, failure, loading, read } = useReading({
    about: [origin, getToken],
    async read(signal) {
      const activations = await readActivations(origin, getToken);
      // A readable kept application opens its store without being asked. The updater below leaves
      // a store that is already open in place, and an aborted reading sets nothing.
      const { held } = activations;
      // Only that request can go on.
      if (held && !signal.aborted) setStore((open) => open ?? held);
      return activations;
    },
    on: onEndedElsewhere,
  });
  // Both are undefined until a reading has given a value, and never are both set: readActivations
  // returns one or the other.
  const { held, damage } = value ?? {};
  // Damage counts as held too. Nobody can resume such an application, but it blocks a new one
  // until it is discarded.
  const isHeld = held !== undefined || damage !== undefined;
  // Decides whether a new code may be checked. Before the first reading peopleAvailable is
  // undefined, which locks as well. With an idle screen, people available and damage found, isHeld
  // is true and so is the lock, although no store opens.
  const isLocked =
    loading || failure !== undefined || checking.busy || !value?.context.peopleAvailable || isHeld;

  function verify(text: string) {
    // The scanner closes before the lock is tested, so that a scan that comes too late still leads
    // back to the panel.
    setScanning(false);
    // Past this line value is defined, since a missing value always locks; the next line relies on
    // it.
    if (isLocked) return;
    const { actorId } = value.context;
    setRefusal('');
    void checking.run(async (leaving) => {
      try {
        const preview = await previewEmployeeQr(origin, getToken, actorId, text);
        // Whoever has left meanwhile must not have a store opened by a late answer.
        if (leaving.aborted) return;
        const { merchantId, merchantName } = preview;
        setStore({ actorId, merchantId, merchantName, preview });
        // Cleared only once the preview has succeeded, so that a refused code stays in the field
        // and can be corrected.
        setCode('');
      } catch (failed) {
        setRefusal(employeeMessage(failed, unread));
      }
    });
  }

  // Opens a store from the list. It carries the registration where verify puts a preview, and no
  // request is made here.
  function openStore(registration: EmployeeRegistration) {
    if (!value) return;
    const { merchantId, merchantName } = registration;
    setStore({ actorId: value.context.actorId, merchantId, merchantName, registration });
  }

  function refresh() {
    // A refusal belongs to the last code. Left standing, it would show again as soon as the new
    // reading ended without a failure.
    setRefusal('');
    void read();
  }

  const discard = () =>
    checking.run(async () => {
      // A failed discard is passed over on purpose: the refresh after it reads the phone again,
      // and damage that is still there shows itself anew.
      if (value) await discardEmployeeSelfPending(origin, value.context.actorId).catch(() => {});
      refresh();
    });

  function leaveStore() {
    // Going back to the list would be no use here: it would be locked, and the next reading would
    // open the same store again. What counts is what the last reading found, not what was sent
    // since.
    if (held) return onClose();
    setStore(undefined);
    refresh();
  }

  // Steps back one layer at a time, from the scanner to the store or list under it, then from a
  // store to the list, and from the list out of the panel.
  function goBack() {
    if (isScanning) setScanning(false);
    else if (store) leaveStore();
    else onClose();
  }

  // Of several errors one is shown: the reading's failure goes before damage, and damage before
  // the refusal of a code. The loading given out also covers a running check or discard, unlike
  // the one that useReading returns.
  return {
    context: value?.context,
    isHeld,
    isLocked,
    loading: loading || checking.busy,
    error: failure || damage ? employeeMessage(failure ?? damage, unread) : refusal,
    damaged: { damaged: damage !== undefined, busy: loading || checking.busy, dismiss: discard },
    store,
    openStore,
    leaveStore,
    code,
    setCode,
    isScanning,
    setScanning,
    verify,
    refresh,
    goBack,
  };
}

type ListProps = { activations: ReturnType<typeof useActivations>; onClose(): void };

function ActivationList({ activations, onClose }: ListProps) {
  // The code field looks only at loading and isHeld, so text can be typed even after a failed
  // reading, while both ways to check a code wait for isLocked. The registrations wait for loading
  // alone and can be opened while new codes are locked.
  const { context, loading, error, isHeld, isLocked, code, setCode } = activations;
  const registrations = context?.registrations ?? [];
  return (
    <>
      {loading ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
      <Notice message={error} style={teamStyles.error} />
      <DamagedNote
        button={{ look: teamButtons, kind: 'secondary' }}
        command={activations.damaged}
        text={teamStyles.text}
      />
      {context && !context.peopleAvailable ? (
        <Text
          message={employeeMessage(new Error(context.reason ?? 'EMPLOYEE_LIFECYCLE_UNAVAILABLE'))}
          style={teamStyles.warning}
        />
      ) : null}
      <View style={teamStyles.card}>
        <Text accessibilityRole="header" message="Lavora in un locale" style={teamStyles.name} />
        <Text
          message="Scansiona il QR attivazione del punto vendita o incolla il codice. Verificherai il locale prima di inviare una richiesta."
          style={teamStyles.text}
        />
        <Button
          disabled={isLocked}
          look={teamButtons}
          message="Scansiona QR attivazione"
          onPress={() => activations.setScanning(true)}
        />
        <TextInput
          accessibilityMessage="Codice attivazione Team"
          autoCapitalize="none"
          autoCorrect={false}
          editable={!loading && !isHeld}
          maxLength={4096}
          multiline
          onChangeText={setCode}
          placeholderMessage="Codice attivazione Team"
          style={teamStyles.input}
          value={code}
        />
        <Button
          disabled={isLocked || code.trim() === ''}
          kind="secondary"
          look={teamButtons}
          message="Verifica punto vendita"
          onPress={() => activations.verify(code)}
        />
      </View>
      {registrations.length > 0 ? (
        <Text accessibilityRole="header" message="Le mie attivazioni Team" style={teamStyles.label} />
      ) : null}
      {registrations.map((registration) => (
        <RegistrationCard
          disabled={loading}
          key={registration.merchantId}
          onOpen={() => activations.openStore(registration)}
          registration={registration}
        />
      ))}
      <Button
        disabled={loading}
        kind="secondary"
        look={teamButtons}
        message="Aggiorna attivazioni"
        onPress={activations.refresh}
      />
      <Button kind="secondary" look={teamButtons} message="Torna ad Altro" onPress={onClose} />
    </>
  );
}

type CardProps = { registration: EmployeeRegistration; disabled: boolean; onOpen(): void };

function RegistrationCard({ registration, disabled, onOpen }: CardProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onOpen}
      style={({ pressed }) => [teamStyles.card, teamStyles.row, pressed && teamStyles.disabled]}
    >
      <View style={teamStyles.grow}>
        <Written style={teamStyles.name}>{registration.merchantName}</Written>
        <Text message={employeeStatusLabels[registration.status]} style={teamStyles.detail} />
      </View>
      <Text message="Apri →" style={teamStyles.brand} />
    </Pressable>
  );
}
