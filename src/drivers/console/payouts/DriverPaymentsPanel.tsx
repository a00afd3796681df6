import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { driverEuro } from '../../driverEuro';
import { RetryBox } from '../RetryBox';
import { DriverPayCard, type PaidDriver } from './DriverPayCard';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  /** Absent as long as nobody knows. */
  drivers?: readonly PaidDriver[];
  /** Reads them again, once that has failed. */
  onRetry?(): void;
  /** The only one that shows, if one was chosen. */
  selectedUserId?: string;
  onSelect(userId?: string): void;
  onClose(): void;
};

/** What a store owes its drivers, run by run. */
export function DriverPaymentsPanel(props: Props) {
  const { drivers, onRetry, selectedUserId, onSelect, onClose, ...account } = props;
  useNativeBack(true, onClose, backLevel.panel);
  const [unpaid, setUnpaid] = useState<Record<string, string>>({});
  const note = (userId: string, amount: string) =>
    setUnpaid((known) => (known[userId] === amount ? known : { ...known, [userId]: amount }));
  const shown = selectedUserId ? drivers?.filter(({ userId }) => userId === selectedUserId) : drivers;
  const total = shown && sumOf(shown.map(({ userId }) => unpaid[userId]));
  return (
    <View style={styles.screen}>
      <SectionHead icon="Euro" onBack={onClose} title="Pagamenti Driver" />
      {selectedUserId ? <TextLink message="Tutti i driver" onPress={() => onSelect()} /> : null}
      <Text
        message="Il pagamento vero avviene fuori dall'app (contanti/bonifico) — qui tieni traccia di cosa hai già saldato."
        style={prose}
      />
      {onRetry ? <RetryBox message="Elenco driver non disponibile. Riprova." onRetry={onRetry} /> : null}
      {shown || onRetry ? null : <Spinner accessibilityMessage="Caricamento" />}
      {shown?.length === 0 ? <Text message="Nessun driver approvato" style={prose} /> : null}
      {shown?.map((driver) => (
        <DriverPayCard
          {...account}
          driver={driver}
          key={driver.userId}
          onTotal={(amount) => note(driver.userId, String(amount))}
        />
      ))}
      <View style={styles.total}>
        <Text
          message={selectedUserId ? 'Totale driver da pagare:' : 'Totale da pagare ora:'}
          style={styles.label}
        />
        <Text style={styles.amount}>{driverEuro(total)}</Text>
      </View>
    </View>
  );
}

/** Nothing as long as one of them is unknown: the store would seem to owe less than it does. */
function sumOf(amounts: (string | undefined)[]): bigint | undefined {
  const known = amounts.filter((amount) => amount !== undefined);
  return known.length < amounts.length ? undefined : known.reduce((sum, amount) => sum + BigInt(amount), 0n);
}

const styles = StyleSheet.create({
  screen: { gap: space.m },
  total: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    justifyContent: 'space-between',
    padding: space.l,
  },
  label: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  amount: { color: colours.danger, fontSize: 24, fontWeight: '900' },
});
