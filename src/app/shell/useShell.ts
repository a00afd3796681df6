import { useEffect, useState } from 'react';
import type { ShellDestination } from '#/core/destination';
import type { GetToken } from '#/core/requests/exchange';
import { useLatest } from '#/core/screen/useLatest';
import { settings } from '#/core/settings';
import { onOpenPvPanel } from '#/merchant/application/applicationChanges';
import { useNetworkReferralEntry } from '#/network/referralEntry';
import { useUnsentOrder } from '#/shop/cart/useUnsentOrder';
import { useOnlineReturn } from '#/shop/service/onlineReturn';
import { usePresenceSharing } from '#/social/presence';
import { type EmployeeStanding, serviceNeedsShift } from '#/staff/attendance/employeeStanding';
import { avatarReset, setAvatarContext } from '#/ui/avatars/photoCache';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { useUnverifiedTransfer } from '#/wallet/transfers/useUnverifiedTransfer';
import { selectedQuickTools } from '../quickTools/catalogue';
import { useQuickTools } from '../quickTools/useQuickTools';
import * as routing from './routing';
import { type Account, type ShellCapabilities, useCapabilities } from './useCapabilities';
import { useEmployeeStanding } from './useEmployeeStanding';
import { useNavigation } from './useNavigation';
import { useTabBadges } from './useTabBadges';

export type Session = {
  signedIn: boolean;
  /** The sign-in state is being read, or a sign-in or sign-out runs. */
  loading: boolean;
  error?: string;
  /** The sign-out left the provider's page in the browser signed in. */
  canLeaveAgain?: boolean;
  getToken?: GetToken;
  /** The signed-in person's subject. */
  identity?: string;
  onLogin?(): void;
  onLogout?(): void;
  /** The person’s account exists no more. */
  onErased?(): void;
};

/** Everything that runs while the shell lives, whatever fills the screen. */
export function useShell(session: Session) {
  const { signedIn, getToken, identity } = session;
  const origin = settings.origin ?? undefined;
  const account = { origin, getToken, identity, signedIn };

  const { place, operations } = useNavigation(identity);
  const referral = useNetworkReferralEntry(origin);
  const badges = useTabBadges(origin, getToken, signedIn && !!getToken, identity, place.tab);
  const { capabilities, shopActor, assigned, probeAgain } = useCapabilities(account, place.hubOpenings);
  const { standing, refreshStanding } = useEmployeeStanding(account);
  const quickTools = useAllowedQuickTools(account, capabilities, standing);
  const selectedTools = quickTools.ready
    ? selectedQuickTools(quickTools.saved, quickTools.allowed, assigned)
    : [];

  useOnlineReturn(signedIn ? identity : undefined, operations.openOrders);
  useUnsentOrder(signedIn ? identity : undefined, place.tab === 'Ordina', operations.toShop);
  useUnverifiedTransfer(
    signedIn && settings.transfer ? { origin, getToken } : {},
    place.overlay === 'transfer',
    () => operations.openOverlay('transfer'),
  );
  usePresenceSharing(origin, signedIn ? identity : undefined, getToken);
  useMemberPhotos(account);

  // An open sheet waits while the person's choice is read again.
  const isSheetWaiting = place.sheet && !quickTools.ready;
  const hasQuickToolsTab =
    signedIn && (selectedTools.length > 0 || capabilities.error || quickTools.error !== '' || isSheetWaiting);
  const isSheetOpen = useSheet(place.sheet, hasQuickToolsTab, operations.closeSheet);

  useNativeBack(place.overlay !== undefined || place.tab !== 'Home', operations.back, backLevel.shell);

  // One function for the shell's whole life; it acts on what holds at the call.
  const router = useLatest({ operations, capabilities, probeAgain });
  const [openDestination] = useState(() => (to: ShellDestination) => {
    routing.openDestination(router.current, to);
  });
  useEffect(() => onOpenPvPanel((store) => routing.openNewWorkspace(router.current, store)), [router]);

  const invite = referral.entry?.code;
  // biome-ignore lint/correctness/useExhaustiveDependencies: looked at again for each person
  useEffect(() => {
    if (invite && signedIn) operations.toNetwork();
  }, [invite, signedIn, identity]);

  return {
    ...session,
    origin,
    place,
    operations,
    referral,
    badges,
    capabilities,
    shopActor,
    assigned,
    probeAgain,
    standing,
    refreshStanding,
    quickTools,
    selectedTools,
    hasQuickToolsTab,
    isSheetOpen,
    openDestination,
    openQuickTool(key: string) {
      const allowed = quickTools.allowed.find((tool) => tool.key === key);
      if (allowed) routing.openQuickTool({ operations, capabilities, probeAgain }, allowed.key);
    },
  };
}

export type ShellState = ReturnType<typeof useShell>;

/** The till and the deliveries are for people in their shift, unless they manage a store. */
function useAllowedQuickTools(
  { origin = '', identity = '' }: Account,
  capabilities: ShellCapabilities,
  standing: EmployeeStanding,
) {
  const offShift = serviceNeedsShift(standing, capabilities.workspace);
  return useQuickTools(origin, identity, {
    ...capabilities,
    cash: capabilities.cash && !offShift,
    delivery: capabilities.delivery && !offShift,
    transfer: settings.transfer,
  });
}

/** The sheet of quick tools is open only as long as its tab can be seen: it goes with it, and stays away. */
function useSheet(isWanted: boolean, hasTab: boolean, close: () => void): boolean {
  const isOpen = isWanted && hasTab;
  const isLost = isWanted && !hasTab;
  useEffect(() => {
    if (isLost) close();
  }, [isLost, close]);
  useNativeBack(isOpen, close, backLevel.quickTools);
  return isOpen;
}

function useMemberPhotos({ origin, getToken, identity, signedIn }: Account) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: nobody sees the photos of the one before
  useEffect(() => avatarReset(), [identity]);
  useEffect(() => {
    if (signedIn && getToken && origin) setAvatarContext(origin, getToken);
  }, [signedIn, getToken, origin]);
}
