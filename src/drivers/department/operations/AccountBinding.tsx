import { useState } from 'react';
import { type Checked, object, text } from '#/core/checks/check';
import type { OperationsProfile } from '#/staff/hub/operationsView';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text } from '#/ui/kit';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { colours, font } from '#/ui/theme';
import { scannedAccount } from './clockCommand';
import type { OperationsDesk } from './useOperations';

const account = object({ id: text(), display_name: text() });
type Account = Checked<typeof account>;

type Props = { person: OperationsProfile; desk: OperationsDesk; actorId: string };

/** Ties a profile from the records before to the account of the same person, once somebody has compared the names. */
export function AccountBinding({ person, desk, actorId }: Props) {
  const { busy, look, ask, send } = desk;
  const [found, setFound] = useState<Account>();
  const [isScanning, setScanning] = useState(false);

  const preview = (accountId: string) =>
    look(async () => {
      setFound(undefined);
      const reply = await ask({ action: 'accountPreview', accountId });
      if (!account(reply)) throw new Error('INVALID_RESPONSE');
      setFound(reply);
    });

  const bind = ({ id: accountId }: Account) =>
    send(() => ({ action: 'bindProfile', profileId: person.id, accountId, confirmed: true }));

  return (
    <Card>
      <Button
        disabled={busy}
        kind="quiet"
        message="Questo profilo sono io: collega al mio account"
        onPress={() => void preview(actorId)}
      />
      <Button
        disabled={busy}
        kind="quiet"
        message="Collega account ZEFO: leggi QR operativo"
        onPress={() => setScanning(true)}
      />
      {isScanning ? (
        <CustomerQRScanner
          onClose={() => setScanning(false)}
          onScan={(code) => {
            setScanning(false);
            void preview(scannedAccount(code));
          }}
          title="QR operativo dell’account ZEFO"
        />
      ) : null}
      {found ? (
        <Comparison
          account={found}
          busy={busy}
          key={found.id}
          onConfirm={() => void bind(found)}
          person={person}
        />
      ) : null}
    </Card>
  );
}

type ComparisonProps = { person: OperationsProfile; account: Account; busy: boolean; onConfirm(): void };

function Comparison({ person, account: { display_name: name }, busy, onConfirm }: ComparisonProps) {
  return (
    <>
      <Text
        message="Profilo originale: {profile} · Account autenticato: {account}"
        style={styles.names}
        values={{ profile: person.display_name, account: name }}
      />
      <Button disabled={busy} message="Confermo: è la stessa persona" onPress={onConfirm} />
    </>
  );
}

const styles = StyleSheet.create({
  names: { color: colours.text, fontSize: font.body, fontWeight: '700', lineHeight: 22 },
});
