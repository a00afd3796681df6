/*
 * Shows one register and leads through what can be done with it: reading the record, filling in
 * the form, writing an amendment and confirming. `useRegister` holds the state and the commands,
 * and the panel picks what to draw from its `confirmation`, `form` and `note`. A form or an
 * amendment leads to a preview, and the confirmation is then shown above the hidden editor.
 * Cancelling goes back through the same hook.
 */
import type { GetToken } from '#/core/requests/exchange';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Text, View } from '#/ui/kit';
import { usePageTop } from '#/ui/pageTop';
import { SectionHead } from '#/ui/SectionHead';
import { Written } from '#/ui/Written';
import { ConfirmationCard, MissionState, Recorded, useTyped } from './MissionParts';
import { missionTime, shortId, told } from './missionFormats';
import { RegisterRecord } from './RegisterRecord';
import { SupervisionButton, SupervisionInput, supervisionStyle } from './SupervisionLook';
import { SupervisionRegisterForm } from './SupervisionRegisterForm';
import type { SupervisionScope } from './supervision';
import type { SupervisionDetail, SupervisionRegister } from './supervisionRecords';
import { supervisionStatus } from './supervisionStatus';
import { useRegister } from './useRegister';

type Props = { scope: SupervisionScope; getToken: GetToken; onClose(): void };

/** The missions of one shift: their guide, the answers, what came of them, and who did what when. */
export function SupervisionRegisterPanel({ scope, getToken, onClose }: Props) {
  // `onClose` goes to the hook rather than to the back button, which calls `register.back`; the
  // hook thus has a say in what going back means.
  const register = useRegister(scope, getToken, onClose);
  const { reading, command, form, note, confirmation } = register;
  // Undefined as long as there is no reading; the heading then shows only the short id from the
  // scope.
  const detail = reading.value?.detail;
  // The order is a ranking: a confirmation covers the form or note behind it, and the form comes
  // before a note. `note` is compared with undefined because an empty string is an amendment just
  // opened: `setNote('')` gives 'amendment', and a plain truth test would give 'record'.
  const shown = confirmation ? 'confirmation' : form ? 'form' : note === undefined ? 'record' : 'amendment';
  const top = usePageTop(shown);

  // The form gets `form.detail`, as it was on opening, while the heading and the declaration use
  // the latest reading. Once `form.snapshot` no longer equals the current one, the form is
  // disabled but stays on screen with its text. During a confirmation the editor is hidden with a
  // style and not unmounted, since unmounting would lose the answers held in its state.
  return (
    <View ref={top} style={supervisionStyle.root}>
      <SectionHead onBack={register.back} title="Registro di supervisione" />
      {detail ? <Session register={detail.register} /> : <Id id={scope.registerId ?? ''} />}
      <MissionState
        command={command}
        isAsking={confirmation !== undefined || form !== undefined || note !== undefined}
        reading={reading}
        refresh="Aggiorna registro"
      />
      {detail && confirmation ? (
        <ConfirmationCard
          confirm={confirmation.command.action === 'submit' ? 'Confermo la dichiarazione e invio' : undefined}
          confirmation={confirmation}
          disabled={register.disabled}
          onCancel={register.cancel}
          onConfirm={register.confirm}
          snapshot={register.snapshot}
        >
          {confirmation.command.action === 'submit' ? <Declaration detail={detail} /> : null}
        </ConfirmationCard>
      ) : null}
      {reading.value ? (
        // Whoever goes back from the confirmation finds what they had typed.
        <View style={confirmation ? supervisionStyle.hidden : supervisionStyle.root}>
          {form ? (
            <SupervisionRegisterForm
              detail={form.detail}
              disabled={register.disabled || form.snapshot !== register.snapshot}
              onCancel={register.closeForm}
              onPreview={register.previewAnswers}
            />
          ) : note === undefined ? (
            <RegisterRecord
              {...reading.value}
              accountId={scope.actorId}
              disabled={register.disabled}
              onAcceptGuide={register.acceptGuide}
              onAmend={() => register.setNote('')}
              onFillIn={register.openForm}
            />
          ) : (
            <Amendment
              disabled={register.disabled}
              note={note}
              onCancel={() => register.setNote(undefined)}
              onChange={register.setNote}
              onPreview={() => register.previewAmendment(note)}
            />
          )}
        </View>
      ) : null}
    </View>
  );
}

/**
 * Stands in for the session heading until the register has been read.
 */
const Id = ({ id }: { id: string }) => <Written style={supervisionStyle.copy}>{shortId(id)}</Written>;

/**
 * Identifies the register in the heading on each of the panel's views. The clock-out line appears
 * only for a session that has ended, in the warning colour.
 */
function Session({ register }: { register: SupervisionRegister }) {
  const { t } = useAppPreferences();
  const { displayName, status, version, revision, clockIn, clockOut, sessionId, registerId } = register;
  return (
    <View>
      <Written accessibilityRole="header" style={supervisionStyle.heading}>
        {told(displayName, t(supervisionStatus[status]))}
      </Written>
      <Written style={supervisionStyle.copy}>
        {told(shortId(registerId), named(t, 'Versione', version), named(t, 'Revisione', revision))}
      </Written>
      <Written style={supervisionStyle.copy}>
        {told(named(t, 'Ingresso', missionTime(clockIn)), named(t, 'Sessione', shortId(sessionId)))}
      </Written>
      {clockOut ? (
        <Written style={supervisionStyle.warning}>
          {named(t, 'Sessione conclusa', missionTime(clockOut))}
        </Written>
      ) : null}
    </View>
  );
}

/** What is signed when a register is handed in. */
function Declaration({ detail }: { detail: SupervisionDetail }) {
  // The name comes from `detail` and not from the register, whose own `signatureName` is what the
  // record shows after submission.
  return (
    <>
      <Written accessibilityRole="header" style={supervisionStyle.heading}>
        {detail.signatureName}
      </Written>
      <Text message="Testo originale registrato" style={supervisionStyle.copy} />
      <Recorded text={detail.register.declaration} />
      <Text
        message="L’invio non timbra l’uscita. Torna alla presenza per uscire con una nuova conferma."
        style={supervisionStyle.copy}
      />
    </>
  );
}

type AmendmentProps = {
  /**
   * Held by the caller's hook, so unlike the form's answers it does not depend on this component
   * staying mounted.
   */
  note: string;
  disabled: boolean;
  onChange(note: string): void;
  /**
   * Takes no text; the panel passes its current `note` to `previewAmendment`.
   */
  onPreview(): void;
  onCancel(): void;
};

/**
 * A note of spaces alone keeps the preview button off. Cancelling sets the note to undefined in
 * the panel, which drops the text and brings the record back.
 */
function Amendment({ note, disabled, onChange, onPreview, onCancel }: AmendmentProps) {
  useTyped(note);
  return (
    <View style={supervisionStyle.card}>
      <Text accessibilityRole="header" message="Rettifica aggiuntiva" style={supervisionStyle.heading} />
      <Text
        message="La rettifica non modifica risposte, autore e data dell’invio originale."
        style={supervisionStyle.copy}
      />
      <SupervisionInput
        disabled={disabled}
        label="Nota e motivo della rettifica"
        maxLength={4000}
        onChange={onChange}
        value={note}
      />
      <View style={supervisionStyle.row}>
        <SupervisionButton
          disabled={disabled || note.trim() === ''}
          label="Verifica operazione"
          main
          onPress={onPreview}
        />
        <SupervisionButton label="Annulla" onPress={onCancel} />
      </View>
    </View>
  );
}
