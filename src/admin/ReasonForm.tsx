import { useState } from 'react';
import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';

const least = 5;
const most = 1000;

type Props = {
  /** What the words are for. */
  label: string;
  placeholder: string;
  /** What the button does. */
  message: string;
  /** It takes something away. */
  severe?: boolean;
  busy: boolean;
  onCancel(): void;
  /** Gets words that are long enough for the register of what administrators do. */
  onConfirm(reason: string): void;
};

/** Takes the reason for a decision, then the decision. */
export function ReasonForm({
  label,
  placeholder,
  message,
  severe = false,
  busy,
  onCancel,
  onConfirm,
}: Props) {
  const [reason, setReason] = useState('');
  const given = reason.trim();
  return (
    <>
      <Field
        accessibilityMessage={label}
        editable={!busy}
        maxLength={most}
        multiline
        onChangeText={setReason}
        placeholderMessage={placeholder}
        value={reason}
      />
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button disabled={busy} kind="quiet" message="Annulla" onPress={onCancel} />
        </View>
        <View style={styles.button}>
          <Button
            disabled={busy || given.length < least}
            kind={severe ? 'danger' : 'main'}
            message={busy ? 'Invio…' : message}
            onPress={() => onConfirm(given)}
          />
        </View>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: { flexGrow: 1 },
});
