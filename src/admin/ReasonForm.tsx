import { useState } from 'react';
import { Button } from '#/ui/Button';
import { StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';
import { isReason, ReasonField } from './ReasonField';

type Props = {
  /** What the words are for. */
  label: string;
  placeholder?: string;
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
  return (
    <>
      <ReasonField busy={busy} label={label} onChange={setReason} placeholder={placeholder} reason={reason} />
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button disabled={busy} kind="quiet" message="Annulla" onPress={onCancel} />
        </View>
        <View style={styles.button}>
          <Button
            disabled={busy || !isReason(reason)}
            kind={severe ? 'danger' : 'main'}
            message={busy ? 'Invio…' : message}
            onPress={() => onConfirm(reason.trim())}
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
