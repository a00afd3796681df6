import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { ApiError, apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import type { ReadyNetwork } from '#/member/networkFormat';
import { NetworkEnrollmentPanel } from '#/onboarding/NetworkEnrollmentPanel';
import { Card } from '#/ui/Card';
import { InPreparation } from '#/ui/InPreparation';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { networkStatus } from './networkStatus';
import { useNetworkDashboard } from './useNetworkDashboard';

export type NetworkHubPanelProps = {
  origin: string;
  getToken: GetToken;
  mode?: 'network' | 'chat';
  walletNode?: ReactNode;
  /** Opens on the wallet. */
  startWallet?: boolean;
  openConversation?: string;
  subject?: string;
  enrollmentEnabled?: boolean;
  referralCode?: string;
  referralReady?: boolean;
  onReferralConsumed(code: string): Promise<void>;
  onShop(): void;
  onWallet(): void;
};

/** The host of the tabs "Rete", "Wallet" and "Chat". */
export function NetworkHubPanel(props: NetworkHubPanelProps) {
  if (props.mode === 'chat') return <InPreparation icon="Chat" title="Chat" />;
  if (props.startWallet) return props.walletNode;
  return <Network {...props} />;
}

function Network(props: NetworkHubPanelProps) {
  const { origin, getToken, subject = '', enrollmentEnabled = false, referralCode } = props;
  const { dashboard, failure, loading, read } = useNetworkDashboard(origin, getToken);

  useUsedInvitation(dashboard?.state === 'ready', props);

  // Somebody whom the service does not let in yet may lack the profile that the enrolment makes.
  const isOutside =
    dashboard?.state === 'not_provisioned' || (failure instanceof ApiError && failure.status === 403);
  const isDue = !!referralCode || isOutside;
  // Once there it stays: it tells the new member how the enrolment ended.
  const [wasDue, setWasDue] = useState(isDue);
  if (isDue && !wasDue) setWasDue(true);

  return (
    <>
      {loading && !dashboard ? <Spinner accessibilityMessage="Caricamento rete" /> : null}
      {failure ? (
        <Card>
          <Failure message={apiMessage(failure)} onRetry={read} />
        </Card>
      ) : null}
      {dashboard?.state === 'not_provisioned' ? (
        <Text message="Il tuo profilo nel circuito non è ancora attivo." style={styles.text} />
      ) : null}
      {dashboard?.state === 'ready' ? <MemberCard member={dashboard} /> : null}
      {!enrollmentEnabled && referralCode ? <KeptInvitation code={referralCode} /> : null}
      {enrollmentEnabled && subject && wasDue ? (
        <NetworkEnrollmentPanel {...props} onEnrolled={read} subject={subject} />
      ) : null}
      {dashboard?.state === 'ready' ? <InPreparation icon="Rete" title="Rete" /> : null}
    </>
  );
}

/** An invitation leads here at every start until it is forgotten: to a member it has nothing more to say. */
function useUsedInvitation(isMember: boolean, { referralCode, onReferralConsumed }: NetworkHubPanelProps) {
  const forget = useEffectEvent((code: string) => {
    onReferralConsumed(code).catch(() => {}); // The next start tries again.
  });
  useEffect(() => {
    if (isMember && referralCode) forget(referralCode);
  }, [isMember, referralCode]);
}

function MemberCard({ member }: { member: ReadyNetwork }) {
  const { name, memberStatus, career, personalTotal, branchCount } = member;
  return (
    <Card>
      <View style={styles.head}>
        <Text accessibilityRole="header" style={styles.name}>
          {name}
        </Text>
        {memberStatus ? (
          <View style={styles.chip}>
            <Text message={networkStatus[memberStatus]} style={styles.chipText} />
          </View>
        ) : null}
      </View>
      <Figure label="Livello raggiunto" value={career.level} />
      <Figure label="Invitati personali" value={personalTotal} />
      {branchCount === undefined ? null : <Figure label="La tua rete" value={branchCount} />}
    </Card>
  );
}

function Figure({ label, value }: { label: string; value: string }) {
  return (
    <View accessible style={styles.figure}>
      <Text message={label} style={styles.text} />
      <Text style={styles.value}>{value}</Text>
    </View>
  );
}

/** While nobody can enrol, an invitation waits on the phone. */
function KeptInvitation({ code }: { code: string }) {
  return (
    <Card title="Invito ricevuto">
      <Text selectable style={styles.value}>
        {code}
      </Text>
      <Text
        message="Invito conservato. La registrazione al circuito non è ancora attivata."
        style={styles.text}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  text: prose,
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m, justifyContent: 'space-between' },
  name: { color: colours.text, flexShrink: 1, fontSize: font.title, fontWeight: '800' },
  chip: {
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
  },
  chipText: { color: colours.text, fontSize: font.tiny, fontWeight: '700' },
  figure: { flexDirection: 'row', gap: space.m, justifyContent: 'space-between' },
  value: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
