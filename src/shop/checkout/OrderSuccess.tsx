import { localParts } from '#/core/formats/storeTime';
import { Dialog } from '#/ui/Dialog';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShopButton } from '../look/ShopButton';
import { InkIcon } from '../look/ShopIcon';
import { shopColors } from '../look/shopColors';
import { shopStyles } from '../look/shopStyles';
import { orderCode } from '../orders/stages';
import type { ShopOrder } from '../service/shopOrder';

type Props = {
  /** Shown while there is one. */
  order?: ShopOrder;
  onClose(): void;
  onView(): void;
  onPayOnline?(): void;
};

/** Tells that the shop has created the order. */
export function OrderSuccess({ order, onClose, ...actions }: Props) {
  return (
    <Dialog look={shopStyles.success} onClose={onClose} shade={0.67} visible={!!order}>
      {order ? <Success {...actions} order={order} /> : null}
    </Dialog>
  );
}

type SuccessProps = Omit<Props, 'onClose'> & { order: ShopOrder };

function Success({ order, onView, onPayOnline }: SuccessProps) {
  const { id, pickupAt, earningsPreview, cashQuote } = order;
  const points = earningsPreview?.totalCustomerPoints ?? cashQuote?.cashbackPoints;
  return (
    <>
      <View style={shopStyles.successIcon}>
        <InkIcon color={shopColors.red} name="check" size={38} />
      </View>
      <View>
        <Text
          accessibilityRole="header"
          message={pickupAt ? 'Pre-ordine\nConfermato!' : 'Ordine\nConfermato!'}
          style={shopStyles.successTitle}
        />
        <Text style={shopStyles.successCode}>{['#', orderCode(id)]}</Text>
      </View>
      <View style={shopStyles.successTime}>
        <InkIcon color={shopColors.muted} name="clock" />
        <Text style={styles.time}>{waiting(pickupAt)}</Text>
      </View>
      {points === undefined ? null : (
        <View>
          <Text style={shopStyles.successPoints}>{['+', points, ' Nubix']}</Text>
          <Text
            message="Previsti · saranno accreditati dopo la conferma dell’incasso"
            style={[shopStyles.muted, styles.centred]}
          />
        </View>
      )}
      {onPayOnline ? <ShopButton label="Paga ora" onPress={onPayOnline} tone="red" /> : null}
      <ShopButton label="Vedi il tuo Ordine" onPress={onView} tone={onPayOnline ? 'outline' : 'red'} />
    </>
  );
}

function waiting(pickupAt: string | null): string[] {
  const { time } = localParts(new Date(pickupAt ?? Number.NaN));
  return time ? ['Il negozio preparerà il tuo ordine per le ', time] : ['In attesa di conferma dal negozio'];
}

const styles = StyleSheet.create({
  time: { color: shopColors.text, flexShrink: 1, fontSize: 15, lineHeight: 21, textAlign: 'center' },
  centred: { textAlign: 'center' },
});
