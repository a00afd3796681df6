import { unread } from '#/core/requests/apiError';
import type { CurrentReading } from '#/core/screen/useCurrentReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Text, View } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { useUnsaved } from '#/ui/useUnsaved';
import { Written } from '#/ui/Written';
import { SupervisionButton, supervisionStyle } from './SupervisionLook';
import { SupervisionRecovery } from './SupervisionRecovery';
import type { SupervisionCommand } from './supervisionCommands';
import { supervisionMessage } from './supervisionMessages';
import type { SupervisionCommandRun } from './useSupervisionCommand';

type StateProps = {
  reading: CurrentReading<unknown>;
  command: SupervisionCommandRun;
  refresh: string;
  /** Something is being filled in or confirmed. */
  isAsking: boolean;
};

/** How up to date a screen is, the way to read it again, and what became of its last command. */
export function MissionState({ reading, command, refresh, isAsking }: StateProps) {
  const { value, failure, loading, fresh, read } = reading;
  return (
    <>
      <View style={supervisionStyle.row}>
        <SupervisionButton
          disabled={loading || command.busy}
          label={refresh}
          onPress={() => {
            command.hush();
            void read();
          }}
        />
      </View>
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Warning message={failure ? supervisionMessage(failure, unread) : ''} />
      {value && !fresh && !loading ? (
        <Text
          message="Elenco non aggiornato. Le operazioni sono sospese fino alla rilettura."
          style={supervisionStyle.warning}
        />
      ) : null}
      <SupervisionRecovery command={command} isAsking={isAsking} />
    </>
  );
}

export function Warning({ message }: { message: string }) {
  return <Notice message={message} style={supervisionStyle.warning} />;
}

/** Asks before a form is dropped. It waits on the lowest level: the confirmation over it closes without a question. */
export const useTyped = (form: unknown) => useUnsaved(form, backLevel.shell);

/** What was typed or confirmed rests on data that have changed since. */
export function Outdated() {
  return (
    <Text
      message="La bozza usa dati precedenti. Chiudi e riapri con i dati aggiornati."
      style={supervisionStyle.warning}
    />
  );
}

/** A text of the record exactly as it is kept there, and what it means where the app knows a translation. */
export function Recorded({ text }: { text: string }) {
  const { t } = useAppPreferences();
  return (
    <>
      <Written style={supervisionStyle.text}>{text}</Written>
      {t(text) === text ? null : (
        <>
          <Text message="Traduzione di supporto" style={supervisionStyle.copy} />
          <Written style={supervisionStyle.text}>{t(text)}</Written>
        </>
      )}
    </>
  );
}

/** A command as somebody is asked to confirm it. */
export type Prepared = {
  command: SupervisionCommand;
  /** Its Italian name. */
  label: string;
  /** What it will do, in the language in force. */
  summary: string[];
};

/** The prepared command, and the data that it rests on. */
export type Confirmation = Prepared & { snapshot: string };

type ConfirmationProps = {
  confirmation: Confirmation;
  snapshot: string;
  disabled: boolean;
  confirm?: string;
  onConfirm(): void;
  onCancel(): void;
  children?: React.ReactNode;
};

export function ConfirmationCard({ confirmation, snapshot, disabled, ...props }: ConfirmationProps) {
  const { confirm = 'Conferma operazione', onConfirm, onCancel, children } = props;
  const { label, summary } = confirmation;
  const isOutdated = confirmation.snapshot !== snapshot;
  return (
    <View style={supervisionStyle.card}>
      <Text accessibilityRole="header" message={label} style={supervisionStyle.heading} />
      <Lines lines={summary} />
      {children}
      {isOutdated ? <Outdated /> : null}
      <View style={supervisionStyle.row}>
        <SupervisionButton disabled={disabled || isOutdated} label={confirm} main onPress={onConfirm} />
        <SupervisionButton label="Annulla conferma" onPress={onCancel} />
      </View>
    </View>
  );
}

/** Texts as people wrote them; empty ones take no line. */
export function Lines({ lines }: { lines: string[] }) {
  return lines
    .filter((line) => line !== '')
    .map((line, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: lines may say the same, and stay in their order
      <Written key={place} style={supervisionStyle.text}>
        {line}
      </Written>
    ));
}
