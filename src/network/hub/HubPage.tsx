import type { GetToken } from '#/core/requests/exchange';
import type { ReadyNetwork } from '#/member/networkFormat';
import { TextLink } from '#/ui/TextLink';
import { WalletSourcePanel } from '#/wallet/source/WalletSourcePanel';
import { NetworkProgressPanel } from '../NetworkProgressPanel';
import { NetworkReferralPanel } from '../NetworkReferralPanel';
import { NetworkSectionsPanel } from '../NetworkSectionsPanel';
import { NetworkStructurePanel } from '../NetworkStructurePanel';
import { PersonalPage } from './PersonalPage';
import { PersonDetail } from './PersonDetail';
import { StatsPage } from './StatsPage';
import type { NetworkHub } from './useNetworkHub';
import type { useShareCode } from './useShareCode';

type Props = {
  origin: string;
  getToken: GetToken;
  subject?: string;
  onShop?(): void;
  hub: NetworkHub;
  network: ReadyNetwork;
  share: ReturnType<typeof useShareCode>;
};

/** What the hub shows below its head. */
export function HubPage({ hub, network, share, ...props }: Props) {
  const { origin, getToken, subject, onShop } = props;
  const { place, toPage, openPerson } = hub;
  const { kind, person } = place;
  const account = { origin, getToken };

  if (person) {
    return (
      <PersonDetail
        id={person}
        network={network}
        onBack={hub.goBack}
        onList={() => toPage(kind)}
        onMatrix={() => toPage('matrix')}
        onPerson={openPerson}
        place={place}
      />
    );
  }
  switch (kind) {
    case 'stats':
      return <StatsPage {...account} network={network} onPage={toPage} onPerson={hub.openInMatrix} />;
    case 'matrix':
      return (
        <NetworkStructurePanel
          {...account}
          data={network}
          key={network.memberId}
          onPerson={openPerson}
          subject={subject}
        />
      );
    case 'personal':
      return (
        <PersonalPage
          {...account}
          busy={hub.network.loading}
          network={network}
          onMore={hub.network.readMoreInvited}
          onNetwork={() => toPage('matrix')}
          onPerson={openPerson}
        />
      );
    case 'referral':
      return (
        <NetworkReferralPanel
          codeState={share.codeState}
          code={share.shareCode}
          memberId={network.memberId}
          onRetryCode={share.onRetryCode}
          origin={origin}
          profileComplete={network.profileComplete !== false}
        />
      );
    case 'leaderboard':
    case 'recognitions':
      return (
        <>
          <TextLink message="‹ Statistiche rete" onPress={() => toPage('stats')} />
          {kind === 'leaderboard' ? (
            <NetworkProgressPanel {...account} kind="leaderboard" />
          ) : (
            <WalletSourcePanel {...account} mode="recognitions" />
          )}
        </>
      );
    case 'topPV':
      return <NetworkSectionsPanel {...account} kind={kind} memberId={network.memberId} onShop={onShop} />;
    // The hub shows these by itself.
    case 'chat':
    case 'control':
      return null;
  }
}
