import type { ReactNode } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { NetworkEnrollmentPanel } from '#/onboarding/NetworkEnrollmentPanel';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { PageRoom } from '#/ui/PageRoom';
import { PageTabs } from '#/ui/PageTabs';
import { usePageTop } from '#/ui/pageTop';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose } from '#/ui/theme';
import { HubPage } from './hub/HubPage';
import { PageCard } from './hub/PageCard';
import { useMemberId } from './hub/useMemberId';
import { useNetworkHub } from './hub/useNetworkHub';
import { useShareCode } from './hub/useShareCode';
import { NetworkControlPanel } from './NetworkControlPanel';
import { NetworkOverviewPanel, WalletTile } from './NetworkOverviewPanel';
import { NetworkSectionsPanel } from './NetworkSectionsPanel';
import { HeadTiles } from './overview/HeadTiles';

export type NetworkHubPanelProps = {
  origin: string;
  getToken: GetToken;
  mode?: 'network' | 'chat';
  /** What the wallet's drawer holds. */
  walletNode?: ReactNode;
  /** Opens with the drawer open. */
  startWallet?: boolean;
  openConversation?: string;
  /** Takes its reader back from that conversation. */
  onLeaveConversation?(): void;
  subject?: string;
  enrollmentEnabled?: boolean;
  referralCode?: string;
  referralReady?: boolean;
  onReferralConsumed?(code: string): Promise<void>;
  /** To the network's own tab, where somebody enrols. */
  onNetwork?(): void;
  onShop?(): void;
  onWallet?(): void;
};

/** The host of the tabs "Rete", "Wallet" and "Chat". Another person, or another tab, starts it afresh. */
export function NetworkHubPanel(props: NetworkHubPanelProps) {
  const { origin, subject, mode } = props;
  return <Hub key={`${origin} ${subject} ${mode}`} {...props} />;
}

const tabs = [
  { key: 'stats', label: 'Stats', icon: 'Stats' },
  { key: 'matrix', label: 'Rete', icon: 'NetworkGraph' },
  { key: 'topPV', label: 'Top PV', icon: 'Trophy' },
  { key: 'referral', label: 'AI Link', icon: 'Magic' },
] as const;

function Hub(props: NetworkHubPanelProps) {
  const { origin, getToken, mode = 'network', walletNode, startWallet = false, subject = '' } = props;
  const { enrollmentEnabled = false, referralCode, onNetwork } = props;
  const hub = useNetworkHub({ ...props, mode, startWallet });
  const { network, place, isWalletOpen, toggleWallet, toPage } = hub;
  const { dashboard, failure, loading, read } = network;
  const share = useShareCode(dashboard, { origin, getToken, enrollmentEnabled });
  const ready = dashboard?.state === 'ready' ? dashboard : undefined;
  const { kind } = place;
  const isNetwork = mode === 'network';
  const memberId = useMemberId(`${origin} ${subject}`, ready?.memberId);
  const hasChats = kind === 'chat' && memberId !== undefined && (!dashboard || ready !== undefined);
  // The member's head comes in above it, once there is a member.
  const enrolment = usePageTop(ready !== undefined);

  return (
    <>
      {isNetwork && !dashboard && walletNode ? (
        <HeadTiles>
          <WalletTile isOpen={isWalletOpen} onPress={toggleWallet} />
        </HeadTiles>
      ) : null}
      {isNetwork && ready && kind !== 'leaderboard' && kind !== 'recognitions' ? (
        <NetworkOverviewPanel
          {...share}
          data={ready}
          key={ready.memberId}
          onPerson={hub.openInMatrix}
          onPersonal={() => toPage('personal')}
          onStats={() => toPage('stats')}
          onWallet={walletNode ? toggleWallet : undefined}
          showOverview={!isWalletOpen}
          walletOpen={isWalletOpen}
        />
      ) : null}
      {isWalletOpen ? walletNode : null}
      {isNetwork && !isWalletOpen ? (
        <PageTabs
          accessibilityMessage="Sezioni Rete"
          chosen={tabs.find(({ key }) => key === kind)?.key}
          of={place}
          onChoose={toPage}
          tabs={tabs}
        />
      ) : null}
      {loading && !dashboard && !hasChats ? <Spinner accessibilityMessage="Caricamento rete" /> : null}
      {failure && !hasChats ? (
        <Card>
          <Failure message={apiMessage(failure)} onRetry={read} />
        </Card>
      ) : null}
      {dashboard?.state === 'not_provisioned' && !loading ? (
        <>
          <Text message="Il tuo profilo nel circuito non è ancora attivo." style={prose} />
          {!isNetwork && enrollmentEnabled && onNetwork ? (
            <Button message="Vai all’iscrizione" onPress={onNetwork} />
          ) : null}
        </>
      ) : null}
      {isNetwork && enrollmentEnabled && hub.isOutside && !hub.isEnrolling ? (
        <Button message="Vai all’iscrizione" onPress={() => toPage('referral')} />
      ) : null}
      {!enrollmentEnabled && referralCode ? <KeptInvitation code={referralCode} /> : null}
      {enrollmentEnabled && subject && hub.isEnrolling ? (
        <View ref={enrolment}>
          <NetworkEnrollmentPanel {...props} onEnrolled={read} subject={subject} />
        </View>
      ) : null}
      {ready?.roles?.admin && kind === 'stats' ? (
        <PageCard
          onPress={() => toPage('control')}
          text="Sponsor, commissioni, ordini e scadenze. Accesso riservato agli amministratori."
          title="Controllo amministrativo"
        />
      ) : null}
      {ready?.roles?.admin && kind === 'control' ? (
        <NetworkControlPanel getToken={getToken} origin={origin} />
      ) : null}
      {hasChats ? (
        <NetworkSectionsPanel
          getToken={getToken}
          kind="chat"
          memberId={memberId}
          onBack={props.onLeaveConversation}
          openConversation={props.openConversation}
          origin={origin}
        />
      ) : null}
      {ready && !isWalletOpen ? (
        <PageRoom>
          <HubPage {...props} hub={hub} network={ready} share={share} />
        </PageRoom>
      ) : null}
    </>
  );
}

/** While nobody can enrol, an invitation waits on the phone. */
function KeptInvitation({ code }: { code: string }) {
  return (
    <Card title="Invito ricevuto">
      <Text selectable style={styles.code}>
        {code}
      </Text>
      <Text message="Invito conservato. La registrazione al circuito non è ancora attivata." style={prose} />
    </Card>
  );
}

const styles = StyleSheet.create({
  code: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
