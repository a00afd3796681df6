/*
 * Shows a prepared order and takes it to its end, by confirming the cash or by cancelling. The
 * figures come from the order's quote and not from what was typed, so the cashier asks for what
 * the service worked out. The desk's state decides which buttons are there, and its note stands
 * right above them.
 */
import { decimalEuros } from '#/core/formats/money';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { CashSaleOrder } from './cashSale';
import { DeskNote } from './DeskNote';
import { tillButtons } from './tillButtons';
import type { CashDesk } from './useCashDesk';

/**
 * The order is passed beside the desk because the parent has already checked that there is one.
 */
type Props = { desk: CashDesk; order: CashSaleOrder; busy: boolean };

/** What the customer pays and earns, and the money's way into the till. */
export function OrderView({ desk, order, busy }: Props) {
  const { customer, state, note } = desk;
  // The amount is in cents and already reduced by the points: 2050 less 300 points is 1750, shown
  // as "17,50 €".
  const { amountMinor, pointsSpent, cashbackPoints, bonusReason } = order.quote;
  // A finished order offers neither button here, so it cannot be paid or cancelled twice.
  const isOver = state === 'completed' || state === 'cancelled';
  // Cancelling is possible only in the state "open". In "paid_pending" the first button stays but
  // repeats the booking instead of asking for cash again. A customer without a name is shown by
  // code, so the cashier can still compare.
  return (
    <>
      <View style={styles.due}>
        <Text adjustsFontSizeToFit numberOfLines={1} style={styles.amount}>
          {`${decimalEuros(amountMinor, ',')} €`}
        </Text>
        <Text
          message="Cliente: {name}"
          style={styles.customer}
          values={{ name: customer?.name ?? customer?.id ?? '' }}
        />
        {bonusReason ? <Written style={styles.bonus}>{bonusReason}</Written> : null}
        <Text
          message="Punti utilizzati: {points}"
          style={styles.points}
          values={{ points: pointsSpent ?? 0 }}
        />
        <Text message="Punti cliente: {points}" style={styles.points} values={{ points: cashbackPoints }} />
        <Text message="Ordine: {id}" selectable style={styles.code} values={{ id: order.orderId }} />
      </View>
      <DeskNote note={note} />
      {isOver ? null : (
        <Button
          disabled={busy}
          kind="cash"
          look={tillButtons}
          message={state === 'paid_pending' ? 'Riprova contabilizzazione' : 'Confermo: contanti ricevuti'}
          onPress={desk.confirm}
        />
      )}
      {state === 'open' ? (
        <Button
          disabled={busy}
          kind="quiet"
          look={tillButtons}
          message="Annulla ordine e libera punti"
          onPress={desk.cancel}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  due: { backgroundColor: colours.ground, borderRadius: radius.large, gap: space.xs, padding: space.l },
  amount: { color: colours.text, fontSize: 46, fontWeight: '800', textAlign: 'center' },
  customer: { color: colours.text, fontSize: font.strong, fontWeight: '700', marginTop: space.s },
  bonus: { color: colours.gold, fontSize: font.body, fontWeight: '700' },
  points: { color: colours.text, fontSize: font.body },
  code: { ...smallPrint, marginTop: space.xs },
});
