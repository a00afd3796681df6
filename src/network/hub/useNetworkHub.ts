import { useEffect, useEffectEvent, useState } from 'react';
import { ApiError } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { type NetworkReading, useNetworkDashboard } from '../useNetworkDashboard';
import { back, type NetworkHubKind, pageOf, toPerson, toPersonInMatrix } from './networkPlace';
import { networkPersonDetail } from './personDetail';

type Options = {
  origin: string;
  getToken: GetToken;
  mode: 'network' | 'chat';
  startWallet: boolean;
  referralCode?: string;
  onReferralConsumed?(code: string): Promise<void>;
};

/** The member's network, and where in it they are. */
export function useNetworkHub(options: Options) {
  const { origin, getToken, mode, startWallet, referralCode, onReferralConsumed } = options;
  const home: NetworkHubKind = mode === 'chat' ? 'chat' : 'stats';
  const network = useNetworkDashboard(origin, getToken);
  const { dashboard } = network;
  const [isWalletOpen, setWalletOpen] = useState(startWallet && mode === 'network');
  const [place, go] = useState(() => pageOf(home));
  const { kind, person } = place;

  // Without the network there is nobody to show.
  if (person && !network.loading && dashboard?.state !== 'ready') go(pageOf(kind));

  // Each reason to enrol leads there once.
  const isOutside = isLeftOutside(network) && !isWalletOpen;
  const outside = isOutside ? 'outside' : undefined;
  const reason = mode === 'network' ? referralCode || outside : undefined;
  const [ledBy, setLedBy] = useState<string>();
  if (reason !== ledBy) {
    setLedBy(reason);
    if (reason) go(pageOf('referral'));
  }

  const toggleWallet = () => setWalletOpen(!isWalletOpen);
  const goBack = () => go(back(place, home));
  useNativeBack(isWalletOpen, toggleWallet, backLevel.hub);
  useNativeBack(!isWalletOpen && (person !== null || kind !== home), goBack, backLevel.area);

  useUsedInvitation(dashboard?.state === 'ready' ? referralCode : undefined, onReferralConsumed);

  const isKnown = (id: string) => dashboard !== undefined && networkPersonDetail(dashboard, id) !== null;
  return {
    network,
    place,
    isWalletOpen,
    toggleWallet,
    goBack,
    toPage: (next: NetworkHubKind) => go(pageOf(next)),
    openPerson: (id: string) => isKnown(id) && go(toPerson(place, id)),
    openInMatrix: (id: string) => go(isKnown(id) ? toPersonInMatrix(place, id) : pageOf('matrix')),
    isOutside,
    isEnrolling: useEnrolment(kind === 'referral', network, referralCode),
  };
}

export type NetworkHub = ReturnType<typeof useNetworkHub>;

/** Somebody whom the service does not let in yet may lack the profile that the enrolment makes. */
function isLeftOutside({ dashboard, failure }: NetworkReading): boolean {
  return dashboard?.state === 'not_provisioned' || (failure instanceof ApiError && failure.status === 403);
}

/** Once there, the enrolment stays as long as its page: it tells the new member how it ended. */
function useEnrolment(isOnPage: boolean, { dashboard, loading }: NetworkReading, code?: string): boolean {
  const isDue = !!code || (dashboard ? dashboard.state !== 'ready' : !loading);
  const [wasDue, setWasDue] = useState(false);
  const isShown = isOnPage && (isDue || wasDue);
  if (isShown !== wasDue) setWasDue(isShown);
  return isShown;
}

/** An invitation leads here at every start until it is forgotten: to a member it has nothing more to say. */
function useUsedInvitation(code: string | undefined, onReferralConsumed: Options['onReferralConsumed']) {
  const forget = useEffectEvent((used: string) => {
    onReferralConsumed?.(used).catch(() => {}); // The next start tries again.
  });
  useEffect(() => {
    if (code) forget(code);
  }, [code]);
}
