import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { PointsNotice } from '#/ui/PointsNotice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { prose } from '#/ui/theme';
import { useEarnings } from './useEarnings';
import { WalletEarningsContent } from './WalletEarningsContent';

type Props = { origin: string; getToken: GetToken };

/** What the member earns by purchases and by the network, and what each level has brought. */
export function WalletEarningsPanel({ origin, getToken }: Props) {
  const { dashboard, failure, loading, readAnew, readMore } = useEarnings(origin, getToken);
  return (
    <>
      <SectionHead busy={loading} failed={!!failure} onRead={readAnew} title="Ricarica MLM" />
      <PointsNotice />
      {/* A further page shows on its button: what is being read stays where it is. */}
      {loading && !dashboard ? <Spinner accessibilityMessage="Caricamento ricarica" /> : null}
      {failure ? <Notice message={apiMessage(failure)} /> : null}
      {dashboard?.state === 'not_provisioned' ? (
        <Text message="Il tuo profilo nel circuito non è ancora attivo." style={prose} />
      ) : null}
      {dashboard?.state === 'ready' ? (
        <WalletEarningsContent busy={loading} data={dashboard} onMore={readMore} />
      ) : null}
    </>
  );
}
