import { grouped } from '#/core/formats/money';
import { Card } from '#/ui/Card';
import { StyleSheet, Text } from '#/ui/kit';
import { colours, font, smallPrint } from '#/ui/theme';
import { PointsTo } from './PointsTo';
import type { PendingTransfer, TransferReceipt } from './transfers';

type Props = { pending: PendingTransfer; reply: TransferReceipt };

export function TransferReceiptCard({ pending, reply }: Props) {
  return (
    <Card>
      <PointsTo name={pending.displayName} points={reply.points} />
      <Text style={styles.balance}>
        Saldo dopo questo invio: {grouped(BigInt(reply.senderBalanceAfter))} punti
      </Text>
      <Text selectable style={smallPrint}>
        Ricevuta: {reply.transferId}
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  balance: { color: colours.text, fontSize: font.body, fontWeight: '600', lineHeight: 22 },
});
