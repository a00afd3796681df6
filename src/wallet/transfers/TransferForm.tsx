import { useState } from 'react';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, TextInput, View } from '#/ui/kit';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { colours, font, radius, space } from '#/ui/theme';
import { validTransferPoints } from './transfers';

const usualPoints = [100, 500, 1000, 5000];
const longestCode = 36;

type Props = {
  recipient: string;
  points: string;
  balance: string;
  /** The recipient is being checked. */
  busy: boolean;
  onRecipient(code: string): void;
  onPoints(points: string): void;
  onNotice(message: string): void;
  onReview(): void;
};

export function TransferForm(props: Props) {
  const { recipient, points, balance, busy, onRecipient, onPoints, onNotice, onReview } = props;
  const { t } = useAppPreferences();
  const [scanning, setScanning] = useState(false);

  function scanned(text: string) {
    setScanning(false);
    const isCode = /^[0-9a-f-]{36}$/i.test(text);
    if (isCode) onRecipient(text.toLowerCase());
    onNotice(isCode ? '' : 'Questo non è un QR cliente ZEFO.');
  }

  return (
    <View style={styles.form}>
      <Button
        disabled={busy}
        kind="quiet"
        message="Scansiona QR destinatario"
        onPress={() => setScanning(true)}
      />
      <View style={styles.field}>
        <Text message="Codice ZEFO del destinatario" style={styles.label} />
        {/* A code is mostly pasted, with whatever blanks stood around it. */}
        <Field
          accessibilityMessage="Codice ZEFO del destinatario"
          autoCapitalize="none"
          autoCorrect={false}
          onChangeText={(text) => onRecipient(text.trim().slice(0, longestCode))}
          value={recipient}
        />
      </View>
      <View style={styles.field}>
        <Text message="Punti da inviare" style={styles.label} />
        <TextInput
          accessibilityMessage="Punti da inviare"
          keyboardType="number-pad"
          maxLength={16}
          onChangeText={onPoints}
          style={styles.points}
          value={points}
        />
        <View style={styles.usual}>
          {usualPoints.map((usual) => (
            <Chip
              disabled={busy || BigInt(usual) > BigInt(balance)}
              key={usual}
              onPress={() => onPoints(String(usual))}
              selected={points === String(usual)}
              spoken={filled(t('Invia {n} punti'), { n: usual })}
            >
              {usual}
            </Chip>
          ))}
        </View>
      </View>
      <Button
        accessibilityMessage={busy ? 'Verifica in corso' : undefined}
        busy={busy}
        disabled={!validTransferPoints(points.trim())}
        message="Verifica destinatario"
        onPress={onReview}
      />
      {scanning ? (
        <CustomerQRScanner
          onClose={() => setScanning(false)}
          onScan={scanned}
          title="Scansiona QR destinatario"
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.l },
  field: { gap: space.s },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  points: {
    backgroundColor: colours.ground,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.hero,
    fontWeight: '800',
    minHeight: 64,
    paddingHorizontal: space.l,
  },
  usual: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
