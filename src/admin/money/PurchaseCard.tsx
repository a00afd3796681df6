import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { Badge } from '../Badge';
import { coinDate, coinMoney, coinPoints } from '../consoleFormats';
import type { StockPurchaseRequest } from './coinPurchases';
import { DecisionPanel } from './DecisionPanel';
import type { CoinPurchases } from './useCoinPurchases';

type Props = {
  request: StockPurchaseRequest;
  /** Administrators may credit by hand. */
  mayCredit: boolean;
  purchases: CoinPurchases;
};

/** What a store wants to buy, and what an administrator makes of it. */
export function PurchaseCard({ request, mayCredit, purchases }: Props) {
  const { merchantName, createdAt, status, points, netMinor, totalMinor, decisionReceipt } = request;
  const isPending = status === 'pending';
  const { decision } = purchases;
  return (
    <View style={styles.entry}>
      <View style={isPending && styles.pending}>
        <Card>
          <View style={styles.line}>
            <View style={styles.words}>
              <Written style={styles.name}>{merchantName}</Written>
              <Written style={smallPrint}>{coinDate(createdAt)}</Written>
            </View>
            <Badge {...(statuses[status] ?? refused)} />
          </View>
          <Figures
            figures={[
              { caption: 'NB richiesti', value: coinPoints(points), colour: colours.accentText },
              { caption: 'Netto', value: coinMoney(netMinor) },
              { caption: '+IVA', value: coinMoney(totalMinor), colour: colours.good },
            ]}
            ground="none"
            inRow={3}
            size="strong"
          />
          {isPending ? <Actions mayCredit={mayCredit} purchases={purchases} request={request} /> : null}
          {decision?.request.id === request.id ? (
            <DecisionPanel kind={decision.kind} purchases={purchases} request={request} />
          ) : null}
          {decisionReceipt?.reason ? (
            <Text message="Note: {reason}" style={styles.note} values={{ reason: decisionReceipt.reason }} />
          ) : null}
        </Card>
      </View>
    </View>
  );
}

const refused = { message: 'NO', kind: 'bad' } as const;
const statuses: Partial<Record<string, { message: string; kind: 'good' | 'bad' | 'plain' }>> = {
  pending: { message: 'Attesa', kind: 'plain' },
  approved: { message: 'OK', kind: 'good' },
};

function Actions({ request, mayCredit, purchases: { busy, begin } }: Props) {
  const { providerBound, providerPaymentStatus } = request;
  return (
    <>
      {providerBound ? (
        <Text message="Collegata a un pagamento online: gestione manuale esclusa" style={smallPrint} />
      ) : null}
      <View style={styles.buttons}>
        {providerBound ? null : (
          <View style={styles.button}>
            <Button
              disabled={busy || !mayCredit}
              message="Accredito manuale"
              onPress={() => begin('approve', request)}
            />
          </View>
        )}
        <View style={styles.button}>
          <Button
            disabled={busy || providerPaymentStatus === 'succeeded'}
            kind="quietDanger"
            message="Rifiuta"
            onPress={() => begin('reject', request)}
          />
        </View>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  entry: { paddingBottom: space.m },
  pending: { borderColor: colours.accent, borderRadius: radius.large, borderWidth: 1 },
  line: { alignItems: 'flex-start', flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: { flexGrow: 1 },
  note: { ...smallPrint, fontStyle: 'italic' },
});
