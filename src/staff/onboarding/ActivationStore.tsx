/*
 * Shows a person's standing at one chosen store and lets them ask to join its team. The hook
 * `useTeamApplication` supplies the data, the flags and the sending; this screen adds just one
 * piece of state, the registration for which the person was asked to confirm. The first press
 * stores that registration, and the second sends the request if the registration is still the
 * current one. Refreshing, confirming, cancelling or going back all clear the question.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { ActivityIndicator, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { Written } from '#/ui/Written';
import type { EmployeeRegistration } from '../lifecycle/employeeRecords';
import { payrollDate } from '../payroll/payrollFormats';
import { teamButtons, teamStyles } from '../teamStyles';
import { EmployeeCommandRecovery } from './EmployeeCommandRecovery';
import { employeeLocale, employeeStandingTexts, employeeStatusLabels } from './employeeLabels';
import { type ChosenStore, useTeamApplication } from './useTeamApplication';

type Props = { origin: string; getToken: GetToken; store: ChosenStore; onLeave(): void };

/** One store: how the person stands in its team, and the request to join it, in two steps. */
export function ActivationStore({ origin, getToken, store, onLeave }: Props) {
  const application = useTeamApplication(origin, getToken, store);
  const { command, registration, fresh, loading, error, isPossible, isBlocked, isClosed } = application;
  // What was asked rests on what was read when it was: anything newer takes the question back.
  const [asked, setAsked] = useState<EmployeeRegistration>();
  // Compares the objects themselves, not their contents, so a newly read registration ends the
  // question even if it says the same. The test for undefined is needed: before anything is read
  // both sides are undefined and would count as equal.
  const isAsking = asked !== undefined && asked === registration && !loading;
  // Going back has two steps as well: it first withdraws an open question and leaves the store
  // only when none is open.
  useNativeBack(true, () => (isAsking ? setAsked(undefined) : onLeave()), backLevel.form);

  const { busy } = command;
  const { actorId, merchantId, merchantName, preview } = store;

  // Clears the question before reading. Otherwise it would show again after loading if the reading
  // left the same registration in place.
  function refresh() {
    setAsked(undefined);
    void application.refresh();
  }

  // The one place that sends the request, reached only through the button that appears after the
  // first press. The question is taken away first, so the person has to start again from the first
  // step to send another.
  function confirm() {
    setAsked(undefined);
    application.apply();
  }

  // The request card needs both a `preview` in the chosen store and `isPossible`; without them the
  // screen just shows the standing. The notice about old data waits until loading ends, as fresh
  // data may be on its way. `isBlocked` stops both steps of the request, but the question can
  // still be cancelled unless a command is running. The button that leaves is never disabled.
  return (
    <>
      <Written accessibilityRole="header" style={teamStyles.name}>
        {merchantName}
      </Written>
      <Text
        message="Punto vendita verificato: {id}"
        selectable
        style={teamStyles.detail}
        values={{ id: merchantId }}
      />
      {loading || busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
      {fresh || loading ? null : (
        <Text message="Dati non aggiornati. Aggiorna prima di nuove modifiche." style={teamStyles.warning} />
      )}
      <Notice message={error} style={teamStyles.error} />
      <EmployeeCommandRecovery command={command} />
      {registration ? <StandingCard registration={registration} /> : null}
      {preview && isPossible ? (
        <View style={teamStyles.card}>
          <Text accessibilityRole="header" message="Attivazione Team" style={teamStyles.name} />
          <Text
            message="Il punto vendita è stato verificato dal servizio. Conferma solo se vuoi richiedere di entrare in questo team."
            style={teamStyles.text}
          />
          <Text
            message="Il tuo account: {id}"
            selectable
            style={teamStyles.detail}
            values={{ id: actorId }}
          />
          <Text
            message="La richiesta resta in attesa. Nessuna attivazione immediata o notifica consegnata è garantita."
            style={teamStyles.detail}
          />
          {isAsking ? (
            <>
              <Text message="Confermi questo punto vendita?" style={teamStyles.label} />
              <Button
                disabled={isBlocked}
                look={teamButtons}
                message="Conferma richiesta Team"
                onPress={confirm}
              />
              <Button
                disabled={busy}
                kind="secondary"
                look={teamButtons}
                message="Annulla conferma"
                onPress={() => setAsked(undefined)}
              />
            </>
          ) : (
            <Button
              disabled={isBlocked}
              look={teamButtons}
              message="Richiedi accesso al team"
              onPress={() => setAsked(registration)}
            />
          )}
        </View>
      ) : null}
      {isClosed ? (
        <Text
          message="Le richieste non sono abilitate sul servizio. Puoi consultare lo stato disponibile."
          style={teamStyles.warning}
        />
      ) : null}
      <Button
        disabled={loading || busy}
        kind="secondary"
        look={teamButtons}
        message="Aggiorna stato"
        onPress={refresh}
      />
      <Button kind="secondary" look={teamButtons} message="Torna alle attivazioni" onPress={onLeave} />
      <Text
        message="Questo percorso gestisce persone e attivazioni. Timbratura personale, regole e disponibilità restano percorsi separati."
        style={teamStyles.detail}
      />
    </>
  );
}

/**
 * Shows what the registration says and nothing that can be changed. It is drawn whenever a
 * registration is there, even one that is no longer fresh, which is why the notice about old data
 * stands above it.
 */
function StandingCard({ registration }: { registration: EmployeeRegistration }) {
  const { preferences } = useAppPreferences();
  const { status, profile, activation } = registration;
  // Not every status needs a text to explain it; where there is none, the label stands alone.
  const text = employeeStandingTexts[status];
  // The warning about a disabled role appears only for a profile linked to an account. The date of
  // the request follows the language set in the app. A reason for rejection is left out when it is
  // null or empty.
  return (
    <View style={teamStyles.card}>
      <Text message={employeeStatusLabels[status]} style={teamStyles.name} />
      {text ? <Text message={text} style={teamStyles.text} /> : null}
      {profile?.userId && !profile.roleEnabled ? (
        <Text
          message="Ruolo operativo disabilitato. Modificare i contatti non lo riattiva."
          style={teamStyles.warning}
        />
      ) : null}
      {activation ? (
        <Text
          message="Richiesta del: {date}"
          style={teamStyles.detail}
          values={{ date: payrollDate(activation.requestedAt, employeeLocale(preferences.language)) }}
        />
      ) : null}
      {activation?.rejectionReason ? (
        <Text
          message="Motivo del rifiuto: {reason}"
          style={teamStyles.detail}
          values={{ reason: activation.rejectionReason }}
        />
      ) : null}
    </View>
  );
}
