/*
 * Shows a store's points settings and leads the merchant from typing to a confirmed save. The hook
 * usePointsSettings supplies one state object with both the data and the actions; the components
 * here choose what to draw from it and hand presses back. Step shows one stage at a time, and its
 * order of checks decides which stage wins. The same line of values appears when a new command is
 * confirmed and when a kept one is checked.
 */
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { DamagedNote } from '#/ui/DamagedNote';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { PointsNotice } from '#/ui/PointsNotice';
import { usePageTop } from '#/ui/pageTop';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { LabelledField } from '../../LabelledField';
import type { StoreAccess } from '../../storeRequest';
import type { PointsSettingsCommand, PointsValues } from './pointsSettings';
import { type PointsSettingsState, usePointsSettings } from './usePointsSettings';

/** How many points the store gives on an order, and how many it takes as payment. */
export function PVPointsSettings(store: StoreAccess) {
  // Another store begins anew: what was typed or prepared for this one is not for it.
  return <Settings key={JSON.stringify([store.origin, store.actorId, store.storeId])} store={store} />;
}

/**
 * Stands apart from the exported component because a key resets the state of the component that
 * carries it, and the hook's state has to be inside that one.
 */
function Settings({ store }: { store: StoreAccess }) {
  const state = usePointsSettings(store);
  // The question is much shorter than the fields: on a small phone it would stand above what is in sight.
  const top = usePageTop(state.prepared !== undefined);
  // Spinner and notices stand outside Step, so a message stays in sight whichever stage is drawn.
  return (
    <View ref={top}>
      <Card title="Impostazioni Nubix">
        <Text
          message="Punti da erogare e accettare in pagamento. Le modifiche valgono per i nuovi preventivi; gli ordini già confermati conservano le loro condizioni."
          style={prose}
        />
        {state.busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
        <Notice message={state.message} />
        <DamagedNote command={state.command} />
        <Step state={state} />
      </Card>
    </View>
  );
}

type StepProps = { state: PointsSettingsState };

/**
 * The order of the checks is the rule. A kept command comes first, so nobody can type new settings
 * here while the outcome of earlier ones is open. With nothing to show at all, the load button is
 * what remains.
 */
function Step({ state }: StepProps) {
  const { kept, saved, prepared, view, busy, load } = state;
  if (kept) return <Kept command={kept} state={state} />;
  if (saved) {
    return (
      <>
        <Notice kind="good" message="Impostazioni punti salvate." />
        <Button disabled={busy} kind="quiet" message="Ricarica impostazioni punti" onPress={load} />
      </>
    );
  }
  // Has to come before view: the settings may still be loaded while the question is asked, and the
  // form would then hide it.
  if (prepared) return <Confirmation command={prepared} state={state} />;
  if (view) return <Form enabled={view.enabled} state={state} />;
  return <Button disabled={busy} kind="quiet" message="Carica impostazioni punti" onPress={load} />;
}

type CommandProps = StepProps & { command: PointsSettingsCommand };

/** Sent before, with an outcome that nobody knows yet. */
function Kept({ command, state: { busy, discardable, resend, discard } }: CommandProps) {
  // Sending again is offered whatever happened; letting go needs discardable. Until that is set,
  // this stage has no way to drop a command that may already have taken effect.
  return (
    <>
      <Text message="Invio da verificare (impostazioni)" style={prose} />
      <Values command={command} />
      <Button disabled={busy} message="Verifica invio impostazioni" onPress={resend} />
      {discardable ? (
        <Button disabled={busy} kind="quiet" message="Scarta comando rifiutato" onPress={discard} />
      ) : null}
    </>
  );
}

/**
 * Shows the numbers of the prepared command and not the typed texts, so the merchant agrees to
 * exactly what that command holds.
 */
function Confirmation({ command, state: { busy, confirm, cancel } }: CommandProps) {
  return (
    <>
      <Text
        message="Confermi le nuove impostazioni? Non sposta punti e non modifica lo storico."
        style={prose}
      />
      <Values command={command} />
      <Button disabled={busy} message="Conferma impostazioni punti" onPress={confirm} />
      <Button disabled={busy} kind="quiet" message="Annulla conferma punti" onPress={cancel} />
    </>
  );
}

/**
 * Dividing by 100 turns hundredths of a percent into percent and cents into euros: 2500, 5000 and
 * 1250 read "25% / 50% / 12.5 €". The numbers are not formatted further, so the decimal sign is a
 * point and closing zeros are missing.
 */
function Values({ command }: { command: PointsSettingsCommand }) {
  const { issuanceRateBps, maximumSpendBps, minimumSpendMinor } = command;
  const values = `${issuanceRateBps / 100}% / ${maximumSpendBps / 100}% / ${minimumSpendMinor / 100} €`;
  return <Text style={styles.values}>{values}</Text>;
}

/**
 * The order here is the order on screen and matches the one in which Values joins its numbers.
 * Each key both reads the typed text and tells type which field changed.
 */
const fields: [field: keyof PointsValues, label: string][] = [
  ['issuanceRateBps', 'Cashback totale erogato (%)'],
  ['maximumSpendBps', 'Massimo accettato in pagamento (%)'],
  ['minimumSpendMinor', 'Ordine minimo per usare NB (€)'],
];

/**
 * Two conditions act separately. While locked, fields and buttons stay visible but do not respond;
 * without enabled, the fields are fixed too and an explanation takes the place of the buttons, so
 * nothing can be prepared.
 */
function Form({ enabled, state }: StepProps & { enabled: boolean }) {
  const { values, locked, type, prepare, load } = state;
  return (
    <>
      {fields.map(([field, label]) => (
        <LabelledField
          editable={enabled && !locked}
          key={field}
          keyboardType="decimal-pad"
          label={label}
          onChangeText={(text) => type(field, text)}
          value={values[field]}
        />
      ))}
      <PointsNotice />
      <Text
        message="Su 100 € al 20%: 2.000 NB distribuiti, 400 al cliente e 1.600 alla rete. Un massimo del 30% consente fino a 30 € in NB."
        style={smallPrint}
      />
      <Text
        message="Quando accetti NB in pagamento, il 65% torna al tuo stock e il 35% viene bruciato."
        style={smallPrint}
      />
      {enabled ? (
        <View style={styles.buttons}>
          <Button disabled={locked} message="Salva impostazioni punti" onPress={prepare} />
          <Button disabled={locked} kind="quiet" message="Annulla modifiche punti" onPress={load} />
        </View>
      ) : (
        <Text
          message="Configurazione non attiva: manca una policy verificata o l’abilitazione del servizio. Nessun valore predefinito viene applicato."
          style={prose}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  values: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  buttons: { gap: space.s },
});
