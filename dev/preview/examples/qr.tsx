/*
 * Shows one member's code twice and collects what the scanner reads. The scanner is mounted only
 * while isOpen is true, so closing takes it off the screen; the texts live in QrExample and
 * outlast it.
 */
import { useState } from 'react';
import { Button } from '#/ui/Button';
import { SafeAreaView, StyleSheet, Text } from '#/ui/kit';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { PersonalQR } from '#/ui/qr/PersonalQR';
import { colours, space } from '#/ui/theme';

const memberId = 'a4d81f6e-903b-4c57-b2e8-16f7c05d3b01';

/** A member's code in both sizes, and a scanner that tells what it read. */
export function QrExample() {
  const [isOpen, setOpen] = useState(false);
  // Each scan is appended through the updater, so scans in quick succession are all kept, repeats
  // included. A scan doesn't close the scanner.
  const [texts, setTexts] = useState<string[]>([]);
  return (
    <SafeAreaView style={styles.page}>
      <PersonalQR memberId={memberId} />
      <PersonalQR compact memberId={memberId} />
      <Button message="Scansiona" onPress={() => setOpen(true)} />
      <Text style={styles.text}>{`Letti: ${texts.join(', ')}`}</Text>
      {isOpen ? (
        <CustomerQRScanner
          hint="Tieni il codice dentro la cornice."
          onClose={() => setOpen(false)}
          onScan={(text) => setTexts((before) => [...before, text])}
        />
      ) : null}
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: colours.ground, flex: 1, gap: space.l, padding: space.l },
  text: { color: colours.text },
});
