/*
 * Draws the form for buying stock points, with a manual request and, where the context allows it,
 * payment by card. It holds no state of its own: quantity and actions come from `recharge`, while
 * `stock` tells whether something is running or an earlier request is still unresolved. Both
 * purchase buttons act on the same quantity.
 */
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { Text, View } from '#/ui/kit';
import { usePageTop } from '#/ui/pageTop';
import { TextLink } from '#/ui/TextLink';
import { smallPrint } from '#/ui/theme';
import type { StockOverview } from './stockRecords';
import type { Recharge } from './useRecharge';
import type { Stock } from './useStock';

type Props = { stock: Stock; recharge: Recharge; overview: StockOverview; onAskForPayment(): void };

/** Buys points: credited after a payment outside the app, or at once by card. A recommended quantity shows it. */
export function RechargeForm({ stock, recharge, overview, onAskForPayment }: Props) {
  const { context, pending, busy } = stock;
  const { quantity, prefilled, setQuantity, request, payCard } = recharge;
  // Stops both ways of buying. The link that refreshes the payment's state looks at `busy` alone,
  // so it still works where new requests are not allowed.
  const isOff = busy || !overview.canRequest;
  // Until the context has arrived this is false, and the form shows the manual way alone.
  const card = context?.cardPaymentEnabled === true;
  const form = usePageTop(prefilled);
  // An unresolved request locks the field, so the quantity on screen can't be changed before the
  // retry; the button's text then says that the same request goes out again.
  return (
    <View ref={form}>
      <Card>
        <Text
          message={
            card
              ? 'La ricarica applica il listino Belgio. Puoi pagare con carta: lo stock si accredita appena Stripe conferma il pagamento.'
              : 'La ricarica applica il listino Belgio. Il pagamento con carta non è ancora attivo.'
          }
          style={smallPrint}
        />
        <Field
          accessibilityMessage="Quantità punti stock"
          editable={!busy && !pending}
          keyboardType="number-pad"
          onChangeText={setQuantity}
          placeholderMessage="Quantità punti stock"
          value={quantity}
        />
        <Button
          disabled={isOff}
          kind={card ? 'quiet' : 'main'}
          message={pending ? 'Riprova la stessa richiesta' : 'Richiedi ricarica manuale'}
          onPress={request}
        />
        {card ? (
          <>
            <Button disabled={isOff} message="Paga con carta" onPress={payCard} />
            <TextLink disabled={busy} message="Aggiorna stato pagamento" onPress={onAskForPayment} />
          </>
        ) : null}
      </Card>
    </View>
  );
}
