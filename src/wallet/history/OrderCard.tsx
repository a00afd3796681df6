import { appLocale } from '#/core/formats/locale';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, Text } from '#/ui/kit';
import { colours, font, smallPrint } from '#/ui/theme';
import { walletTotalBeforeNb } from '../movementSums';
import { shortOrderId } from '../movements';
import { networkPoints } from '../networkPoints';
import { nbValue } from '../points';
import type { OrderBehind } from '../walletRecords';
import { Fact } from './Fact';
import { Fold } from './Fold';

const isSome = (points: string | null): points is string => points !== null && BigInt(points) > 0n;

/** As the shop names them. The codes of what has ended have words of their own. */
const underWay = new Map([
  ['received', 'In Attesa'],
  ['accepted', 'Confermato'],
  ['preparing', 'In Preparazione'],
  ['ready', 'Pronto'],
]);

/** What was bought, paid and earned; whoever only earned by it sees less. */
export function OrderCard({ order }: { order: OrderBehind }) {
  const { id, limited, amountMinor, pointsSpent, cashbackPoints, customerName } = order;
  const { t } = useAppPreferences();
  const status = t(underWay.get(order.status) ?? order.status);
  const euros = (cents: string) => nbValue(cents, appLocale());
  return (
    <Card>
      <Fact label="Ordine" value={`#${shortOrderId(id)}`} />
      {limited ? null : (
        <Fact label="Totale prima degli NB" value={euros(walletTotalBeforeNb(amountMinor, pointsSpent))} />
      )}
      {isSome(pointsSpent) ? (
        <Fact
          color="#f43f5e"
          label="NB usati"
          value={`-${networkPoints(pointsSpent)} NB (${euros(pointsSpent)})`}
        />
      ) : null}
      <Fact color="#34d399" label="Totale pagato" value={euros(amountMinor)} />
      {isSome(cashbackPoints) ? (
        <Fact color="#34d399" label="NB ricaricati" value={`+${networkPoints(cashbackPoints)} NB`} />
      ) : null}
      <Fold caption={[customerName, status].filter(Boolean).join(' · ')} title="Dettagli ordine">
        <Fact label="Cliente" value={customerName || t('Non disponibile')} />
        <Fact label="Stato" value={status} />
        {limited ? (
          <Text message="Riepilogo dell’ordine che ha generato la commissione." style={smallPrint} />
        ) : null}
        {order.lines ? <Text message="Articoli" style={styles.heading} /> : null}
        {order.lines?.map(({ name, quantity, totalMinor }, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines of an order never change
          <Fact key={place} label={`${quantity}× ${name}`} value={euros(totalMinor)} />
        ))}
      </Fold>
    </Card>
  );
}

const styles = StyleSheet.create({
  heading: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
