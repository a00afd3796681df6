import { useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import { Card } from '#/ui/Card';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Failure } from '#/ui/Notice';
import { PageRoom } from '#/ui/PageRoom';
import { PageTabs } from '#/ui/PageTabs';
import { PointsNotice } from '#/ui/PointsNotice';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { WalletLiveCard } from './balance/WalletLiveCard';
import { WalletSparkline } from './balance/WalletSparkline';
import { WalletEarningsPanel } from './earnings/WalletEarningsPanel';
import { type ShownWallet, useWalletScreen, type WalletSubject } from './hub/useWalletScreen';
import { WalletSending } from './hub/WalletSending';
import { pageAbove, tabOf, type WalletPlace } from './hub/walletPlace';
import { WalletSourcePanel } from './source/WalletSourcePanel';
import { WalletTransactionsPanel } from './WalletTransactionsPanel';

type Props = WalletSubject & {
  transfersEnabled: boolean;
  onClearOrder(): void;
  /** Back to the order whose movements are shown. */
  onBackToOrder?(): void;
};

const tabs = [
  { key: 'history', label: 'Storico', icon: 'History' },
  { key: 'contacts', label: 'Invia', icon: 'Send' },
  { key: 'earnings', label: 'Ricarica', icon: 'TrendingUp' },
] as const;

/** The member's points: what there is, where it came from, and the ways to send, receive and earn them. */
export function WalletHubPanel({ transfersEnabled, onClearOrder, onBackToOrder, ...subject }: Props) {
  const { origin, getToken, orderId } = subject;
  const wallet = useWalletScreen(subject);
  const { screen, edition, failure, loading, readAnew } = wallet;
  const [place, go] = useState<WalletPlace>({ page: 'history' });
  const [isWhole, setWhole] = useState(false);
  const { page } = place;
  const isHistory = page === 'history';
  const closeWhole = () => setWhole(false);

  useNativeBack(isHistory && isWhole, closeWhole, backLevel.area + 1);
  useNativeBack(isHistory && onBackToOrder !== undefined, () => onBackToOrder?.(), backLevel.area);
  useNativeBack(!isHistory, () => go({ page: pageAbove[page] }), backLevel.area);

  return (
    <>
      {onBackToOrder ? <TextLink message="‹ Torna all’ordine" onPress={onBackToOrder} /> : null}
      {loading && !screen ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? (
        <Card>
          <Failure message={apiMessage(failure)} onRetry={readAnew} />
        </Card>
      ) : null}
      {screen && !failure ? (
        <>
          <Balance subject={subject} wallet={wallet} />
          {orderId || (isHistory && isWhole) ? null : (
            <WalletSourcePanel
              getToken={getToken}
              initial={screen.source}
              key={edition}
              mode="tiles"
              origin={origin}
            />
          )}
        </>
      ) : null}
      <PageTabs
        accessibilityMessage="Sezioni Wallet"
        chosen={tabOf(page)}
        of={`${page} ${isWhole}`}
        onChoose={(chosen) => go({ page: chosen })}
        tabs={tabs}
      />

      {isHistory && screen ? (
        <>
          {isWhole ? <TextLink message="‹ Wallet" onPress={closeWhole} /> : null}
          <WalletTransactionsPanel
            {...subject}
            compact={!isWhole && !orderId}
            initial={screen.wallet}
            key={`${wallet.historyEdition} ${isWhole}`}
            onAll={() => setWhole(true)}
            onClearOrder={onClearOrder}
            onUse={wallet.onHistoryUse}
          />
          {isWhole ? (
            <WalletSourcePanel getToken={getToken} initial={screen.source} key={edition} origin={origin} />
          ) : null}
        </>
      ) : null}
      {page === 'earnings' ? (
        <PageRoom>
          <WalletEarningsPanel getToken={getToken} origin={origin} />
        </PageRoom>
      ) : null}
      <WalletSending
        getToken={getToken}
        go={go}
        origin={origin}
        place={place}
        transfersEnabled={transfersEnabled}
        wallet={wallet}
      />
    </>
  );
}

/** The balance with what it has earned of late. An order's page doesn't tell that, so the bars read their own. */
function Balance({ subject, wallet }: { subject: WalletSubject; wallet: ShownWallet }) {
  const { origin, getToken, orderId } = subject;
  const { screen, edition, loading, readAnew, ready, balance, held, available } = wallet;
  return (
    <WalletLiveCard
      actor={screen?.me.memberId ?? 'me'}
      available={available}
      balance={balance}
      busy={loading}
      held={held}
      onRefresh={readAnew}
      ready={ready}
    >
      {ready ? (
        <WalletSparkline
          getToken={getToken}
          initial={orderId ? undefined : screen?.wallet}
          key={edition}
          origin={origin}
        />
      ) : null}
      <PointsNotice />
    </WalletLiveCard>
  );
}
