import { type ReactNode, useState } from 'react';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Sheet } from '#/ui/Sheet';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { isReason, ReasonField, reasonTooShort } from '../ReasonField';

type Props = {
  title: string;
  /** The store that it is about. */
  subject: string;
  /** What the reason is for. */
  label: string;
  placeholder: string;
  /** It takes something away from somebody. */
  severe: boolean;
  /** The register of what administrators do keeps the reason. */
  registered?: boolean;
  busy: boolean;
  /** How the last attempt failed. */
  refusal: string;
  onClose(): void;
  /** Gets the reason, which is long enough. */
  onConfirm(reason: string): void;
  /** What else there is to fill in. */
  children?: ReactNode;
};

/** Asks an administrator why they decide so, before they do. */
export function ReasonSheet({ title, subject, label, placeholder, severe, busy, refusal, ...props }: Props) {
  const { registered, onConfirm, children } = props;
  const [reason, setReason] = useState('');
  const [isShort, setShort] = useState(false);
  const close = () => {
    if (!busy) props.onClose();
  };

  function confirm() {
    setShort(!isReason(reason));
    if (isReason(reason)) onConfirm(reason.trim());
  }

  return (
    <Sheet
      footer={
        <>
          {/* In sight also over the keyboard of a small phone. */}
          <Notice message={isShort ? reasonTooShort : refusal} />
          <View style={styles.buttons}>
            <View style={styles.button}>
              <Button disabled={busy} kind="quiet" message="Annulla" onPress={close} />
            </View>
            <View style={styles.button}>
              <Button busy={busy} kind={severe ? 'danger' : 'main'} message="Conferma" onPress={confirm} />
            </View>
          </View>
        </>
      }
      onClose={close}
      title={title}
    >
      <Written style={styles.subject}>{subject}</Written>
      {children}
      <Text message={label} style={smallPrint} />
      <ReasonField
        busy={busy}
        label={label}
        onChange={setReason}
        placeholder={placeholder}
        reason={reason}
        registered={registered}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  subject: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  buttons: { flexDirection: 'row', gap: space.s },
  button: { flex: 1 },
});
