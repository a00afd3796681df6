import { useState } from 'react';
import { shareTable } from '#/platform/shareTable';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { colours, font, smallPrint, space } from '#/ui/theme';
import type { ClockAction } from './clockCommand';
import { operationalHours } from './operationalHours';
import type { ClockDesk } from './useClockCommand';
import type { OperationsDesk } from './useOperations';

type Props = { desk: OperationsDesk; onPayroll?(): void };

/** Who is at work, the clock for whoever comes and goes, and the hours for whoever pays them. */
export function TeamTools({ desk, onPayroll }: Props) {
  const { work, isCurrent, busy, clock } = desk;
  const [scanning, setScanning] = useState<ClockAction>();
  const open = work.attendance.filter(({ clock_out }) => !clock_out).length;
  return (
    <>
      {isCurrent ? (
        <Text message="Presenze aperte: {count}" style={styles.open} values={{ count: open }} />
      ) : null}
      {onPayroll ? <Button disabled={busy} message="Gestione compensi" onPress={onPayroll} /> : null}
      <View style={styles.clock}>
        {(['clockIn', 'clockOut'] as const).map((action) => (
          <View key={action} style={styles.half}>
            <Button disabled={busy} message={clockTexts[action].button} onPress={() => setScanning(action)} />
          </View>
        ))}
      </View>
      {scanning ? (
        <CustomerQRScanner
          onClose={() => setScanning(undefined)}
          onScan={(qr) => {
            setScanning(undefined);
            void clock.scanned(scanning, qr);
          }}
          title={clockTexts[scanning].title}
        />
      ) : null}
      <SharedHours desk={desk} />
    </>
  );
}

const clockTexts: Record<ClockAction, { button: string; title: string }> = {
  clockIn: { button: 'Entrata QR', title: 'QR del lavoratore · entrata' },
  clockOut: { button: 'Uscita QR', title: 'QR del lavoratore · uscita' },
};

function SharedHours({ desk }: Pick<Props, 'desk'>) {
  const { value, work, busy, look, forms, write } = desk;
  const { from, to } = forms;

  const share = () =>
    look(() => {
      const { text } = operationalHours(work, from, to);
      return shareTable('Ore Nowjob', text);
    });

  return (
    <Card>
      <Text message="Periodo Nowjob · AAAA-MM-GG (vuoto: tutto lo storico)" style={smallPrint} />
      <Field
        onChangeText={(typed) => write({ from: typed })}
        placeholderMessage="Dal AAAA-MM-GG"
        value={from}
      />
      <Field onChangeText={(typed) => write({ to: typed })} placeholderMessage="Al AAAA-MM-GG" value={to} />
      <Button
        disabled={busy || !value}
        message="Condividi riepilogo ore Nowjob"
        onPress={() => void share()}
      />
    </Card>
  );
}

/**
 * What became of the last clocking, whatever stands below. As long as its outcome is not known, nobody else is clocked.
 */
export function ClockRecovery({ clock, disabled }: { clock: ClockDesk; disabled: boolean }) {
  const { isKept, isUnreadable, isRefused, problem, done, resume, dismiss, discard } = clock;
  return (
    <>
      <Notice message={problem} />
      <Notice kind="good" message={done} />
      {isKept ? (
        <Button
          disabled={disabled}
          message="Riprendi timbratura non confermata"
          onPress={() => void resume()}
        />
      ) : null}
      {isKept && isRefused ? (
        <Button
          disabled={disabled}
          kind="quiet"
          message="Ho verificato: chiudi invio rifiutato"
          onPress={() => void dismiss()}
        />
      ) : null}
      {isUnreadable ? (
        <>
          <Notice message="Una timbratura conservata su questo telefono non è leggibile." />
          <Button
            disabled={disabled}
            kind="quiet"
            message="Elimina timbratura non leggibile"
            onPress={() => void discard()}
          />
        </>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  open: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  clock: { flexDirection: 'row', gap: space.s },
  half: { flex: 1 },
});
