import { useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import { Card } from '#/ui/Card';
import { useNativeBack } from '#/ui/NativeBack';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { Tabs } from '#/ui/Tabs';
import { TextLink } from '#/ui/TextLink';
import { WalletEarningsPanel } from './earnings/WalletEarningsPanel';
import { useWalletScreen, type WalletSubject } from './hub/useWalletScreen';
import { WalletSending } from './hub/WalletSending';
import { pageAbove, tabOf, type WalletPlace } from './hub/walletPlace';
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
  const { screen, failure, loading, readAnew } = wallet;
  const [place, go] = useState<WalletPlace>({ page: 'history' });
  const [isWhole, setWhole] = useState(false);
  const { page } = place;
  const isHistory = page === 'history';
  const closeWhole = () => setWhole(false);

  useNativeBack(isHistory && isWhole, closeWhole, 11);
  useNativeBack(isHistory && onBackToOrder !== undefined, () => onBackToOrder?.(), 10);
  useNativeBack(!isHistory, () => go({ page: pageAbove[page] }), 10);

  return (
    <>
      {onBackToOrder ? <TextLink message="‹ Torna all’ordine" onPress={onBackToOrder} /> : null}
      {loading && !screen ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? (
        <Card>
          <Failure message={apiMessage(failure)} onRetry={readAnew} />
        </Card>
      ) : null}
      <Tabs
        accessibilityMessage="Sezioni Wallet"
        chosen={tabOf(page)}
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
        </>
      ) : null}
      {page === 'earnings' ? <WalletEarningsPanel getToken={getToken} origin={origin} /> : null}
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
