import { type ReactNode, useDeferredValue, useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CartDock, type CartDockData } from '#/shop/cart/CartDock';
import { ShopPanel } from '#/shop/ShopPanel';
import { ContentPage } from '#/ui/ContentPage';
import { KeyboardAvoidingView, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Logo } from '#/ui/Logo';
import { useLeaving } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { SectionBoundary } from '#/ui/SectionBoundary';
import { colours, font, space } from '#/ui/theme';
import { unspoken } from '#/ui/unspoken';
import { AppInfoRow } from '../AppInfoRow';
import { runningBuild } from '../buildSummary';
import { DeliveryNotifications } from '../pushes/DeliveryNotifications';
import type { Navigation } from './navigation';
import { QuickToolsSheet } from './QuickToolsSheet';
import { ShellPanel } from './ShellPanel';
import { SignInCard } from './SignInCard';
import { TabBar } from './TabBar';
import type { ShellState } from './useShell';

/** Header, the one panel of the current place, the sheet of quick tools, and the tab bar. */
export function TabShell({ shell }: { shell: ShellState }) {
  const { signedIn, getToken, origin, identity, operations, capabilities, quickTools, isSheetOpen } = shell;
  const place = useShownPlace(shell.place);
  const { tab, overlay } = place;
  const [bareHub, setBareHub] = useState(false);
  const [deliveryHeader, setDeliveryHeader] = useState<ReactNode>(null);
  const [dock, setDock] = useState<CartDockData | null>(null);
  const [barHeight, setBarHeight] = useState(80);
  const { top } = useSafeAreaInsets();
  const leaving = useLeaving();

  const account = signedIn && getToken && origin ? { getToken, origin } : null;
  const atShop = account !== null && !shell.loading && tab === 'Ordina' && !overlay;
  // The order desk has lists of its own, and takes all the room there is.
  const atWork = account !== null && !shell.loading && tab === 'Gestione' && !overlay;
  const hosted = { onBare: setBareHub, onDeliveryHeader: setDeliveryHeader };
  const panel = account && <ShellPanel view={{ ...shell, ...account, ...hosted, place }} />;
  // Another person or place begins with fresh panels, at the top.
  const here = `${identity} ${tab} ${overlay}`;
  const ownHeader = overlay === 'delivery' && deliveryHeader;
  const hidesHeader =
    tab === 'Ordina' ||
    tab === 'Gestione' ||
    (!overlay && (tab === 'Home' || (tab === 'Altro' && bareHub))) ||
    !!ownHeader;

  return (
    <View style={styles.whole}>
      {/* What stands behind the quick tools is out of a screen reader's reach too. */}
      <View collapsable={false} style={styles.whole} {...(isSheetOpen && unspoken)}>
        {signedIn && hidesHeader ? null : <Header />}
        {account ? (
          <DeliveryNotifications
            {...account}
            key={identity}
            onDestination={shell.openDestination}
            onOpenInbox={operations.openInbox}
            place={shell.place}
            showStatus={false}
          />
        ) : null}
        {ownHeader ? <ScrollView style={styles.strip}>{ownHeader}</ScrollView> : null}
        {/* The phone draws its keyboard over the app: the panels end where it begins. */}
        <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={top} style={styles.whole}>
          {shell.referral.error ? (
            <View style={styles.notice}>
              <Notice message={shell.referral.error} />
            </View>
          ) : null}
          {atWork ? panel : null}
          {atShop || atWork ? null : (
            // The account tab begins anew at each press on it.
            <ContentPage key={`${here} ${place.hubOpenings} ${place.profileAsked}`} style={styles.content}>
              {!signedIn || shell.loading ? (
                <SignInCard {...shell} invite={shell.referral.entry?.code} />
              ) : (
                panel
              )}
              {signedIn && tab === 'Altro' && !overlay ? <AppInfoRow summary={runningBuild} /> : null}
            </ContentPage>
          )}
          {account && identity && (tab === 'Ordina' || place.shopOpenedFor === identity) ? (
            <View key={`shop ${here}`} style={atShop ? styles.whole : styles.hidden}>
              <SectionBoundary label="Errore" onClose={operations.back}>
                <ShopPanel
                  {...account}
                  active={atShop}
                  identity={identity}
                  onDockChange={setDock}
                  onWalletOrder={operations.openOrderWallet}
                  openStore={place.shop}
                />
              </SectionBoundary>
            </View>
          ) : null}
        </KeyboardAvoidingView>
      </View>
      {atShop && !isSheetOpen && dock ? <CartDock {...dock} /> : null}
      {isSheetOpen ? (
        <QuickToolsSheet
          above={barHeight}
          error={quickTools.error}
          onClose={operations.closeSheet}
          onOpen={(key) => leaving(() => shell.openQuickTool(key))}
          onProbeAgain={shell.probeAgain}
          onReadAgain={quickTools.retry}
          probeFailed={capabilities.error}
          probing={capabilities.loading}
          ready={quickTools.ready}
          tools={shell.selectedTools}
        />
      ) : null}
      <TabBar
        badges={shell.badges}
        onHeight={setBarHeight}
        onPress={(pressed) => {
          const open = () => operations.pressTab(pressed);
          // An address that is being written in the shop stays there.
          if (atShop && pressed === 'Ordina') open();
          else leaving(open);
        }}
        onToggleSheet={operations.toggleSheet}
        quickTools={shell.hasQuickToolsTab}
        sheetOpen={isSheetOpen}
        tab={shell.place.tab}
      />
    </View>
  );
}

/**
 * The place that the panels show. It follows a press a moment later: the tab bar answers at once, and a large
 * panel is drawn in pieces without holding up anything else. Another person's place is never waited for.
 */
function useShownPlace(place: Navigation): Navigation {
  const shown = useDeferredValue(place);
  return shown.identity === place.identity ? shown : place;
}

function Header() {
  return (
    <View style={styles.header}>
      <Logo />
      <Text style={styles.build}>{runningBuild}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  header: {
    borderBottomColor: colours.line,
    borderBottomWidth: 1,
    gap: 2,
    paddingBottom: space.s,
    paddingHorizontal: space.l,
    paddingTop: space.m,
  },
  build: { color: colours.muted, fontSize: font.tiny },
  /** On a small phone it may need more room than there is, and scrolls. */
  strip: { flexGrow: 0, width: '100%' },
  notice: { paddingHorizontal: space.l, paddingTop: space.m },
  content: { flexGrow: 1, gap: space.l, padding: space.l },
  hidden: { display: 'none' },
});
