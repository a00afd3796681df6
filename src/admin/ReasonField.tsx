import { Field } from '#/ui/Field';
import { Text } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { smallPrint } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';

/** The register of what administrators do takes no shorter one. */
export const isReason = (text: string) => text.trim().length >= 5;

export const reasonTooShort = 'Inserisci un motivo di almeno 5 caratteri.';

type Props = {
  /** What the reason is for. */
  label: string;
  placeholder?: string;
  reason: string;
  /** Tells that the register keeps it, and how much room is left. */
  registered?: boolean;
  busy: boolean;
  onChange(reason: string): void;
};

/** Why an administrator does something. */
export function ReasonField({ label, reason, registered = false, busy, onChange, ...props }: Props) {
  const { placeholder = 'Motivo (almeno 5 caratteri)' } = props;
  useUnsaved(reason, backLevel.panel, reason !== '' && !busy, true);
  return (
    <>
      <Field
        accessibilityMessage={label}
        editable={!busy}
        maxLength={1000}
        multiline
        onChangeText={onChange}
        placeholderMessage={placeholder}
        value={reason}
      />
      {registered ? (
        <Text
          message="Sarà salvato nel registro azioni. {count}/1000"
          style={smallPrint}
          values={{ count: reason.length }}
        />
      ) : null}
    </>
  );
}
