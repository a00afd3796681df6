import { Field } from '#/ui/Field';

/** The register of what administrators do takes no shorter one. */
export const isReason = (text: string) => text.trim().length >= 5;

type Props = { label: string; reason: string; busy: boolean; onChange(reason: string): void };

/** Why an administrator does something. */
export function ReasonField({ label, reason, busy, onChange }: Props) {
  return (
    <Field
      accessibilityMessage={label}
      editable={!busy}
      maxLength={1000}
      multiline
      onChangeText={onChange}
      placeholderMessage="Motivo (almeno 5 caratteri)"
      value={reason}
    />
  );
}
