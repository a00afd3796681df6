import { Card, Heading } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { Outcome } from '#/ui/InSight';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { ReadingView } from '#/ui/ReadingView';
import { SectionHead } from '#/ui/SectionHead';
import { prose, smallPrint, space } from '#/ui/theme';
import { Badge } from '../Badge';
import { coinMoney, coinPoints } from '../consoleFormats';
import type { Account } from '../useToolReading';
import { CoinCycle, CoinPricing } from './CoinFacts';
import { type StockAdminRequests, type StockStats, stockMessage } from './coinPurchases';
import { PurchaseCard } from './PurchaseCard';
import { type CoinPurchases, useCoinPurchases } from './useCoinPurchases';

/** The stores that want to buy points: an administrator credits what was paid outside the app, or refuses. */
export function CoinPurchasesAdmin(account: Account) {
  const purchases = useCoinPurchases(account);
  const { reading, notice, busy, read } = purchases;
  return (
    <View style={styles.tool}>
      <SectionHead busy={busy} onRead={read} title="Acquisti Coin" />
      <ReadingView message={stockMessage} reading={reading}>
        {() => null}
      </ReadingView>
      <Outcome kind="good" message={notice} />
      <CoinPricing />
      {reading.value ? <Purchases answer={reading.value} purchases={purchases} /> : null}
      <CoinCycle />
    </View>
  );
}

type PurchasesProps = { answer: StockAdminRequests; purchases: CoinPurchases };

function Purchases({ answer, purchases }: PurchasesProps) {
  const { stats, manualPurchaseEnabled, requestsTruncated } = answer;
  const { requests } = purchases;
  return (
    <>
      {stats ? <Figures figures={tilesOf(stats)} /> : null}
      {manualPurchaseEnabled ? null : (
        <Text
          message="Ricarica manuale non attiva: le richieste non possono essere approvate."
          style={prose}
        />
      )}
      <View style={styles.head}>
        <Heading isPart message="Richieste acquisto NB" />
        {stats && stats.pending !== '0' ? (
          <Badge kind="warning" message="{count} in attesa" values={{ count: stats.pending }} />
        ) : null}
      </View>
      {requests.length === 0 ? (
        <Card>
          <Text message="Nessuna richiesta" style={prose} />
        </Card>
      ) : null}
      <LongList items={requests} rowHeight={200}>
        {(request) => (
          <PurchaseCard
            key={request.id}
            mayCredit={manualPurchaseEnabled}
            purchases={purchases}
            request={request}
          />
        )}
      </LongList>
      {requestsTruncated ? (
        <Text message="Sono mostrate le prime 100 richieste, prima quelle in attesa." style={smallPrint} />
      ) : null}
    </>
  );
}

const tilesOf = ({ pending, soldPoints, totalMinor, netMinor }: StockStats) => [
  { caption: 'In attesa', value: pending },
  { caption: 'NB venduti', value: coinPoints(soldPoints) },
  { caption: 'Fatturato', value: coinMoney(totalMinor) },
  { caption: 'Ricavi vendita', value: coinMoney(netMinor) },
];

const styles = StyleSheet.create({
  tool: { gap: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
});
