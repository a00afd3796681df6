import type { ShellDestination } from '#/core/destination';
import type { GetToken } from '#/core/requests/exchange';
import { useComplaint } from '#/core/screen/useComplaint';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, smallPrint, space } from '#/ui/theme';
import { HomeAdsReels } from './ads/HomeAdsReels';
import { HomeFooter } from './HomeFooter';
import { NewMembers } from './NewMembers';
import { PositionPrompt } from './PositionPrompt';
import { StoreMap } from './StoreMap';
import { HomeStorefront } from './storefront/HomeStorefront';
import { useStorefront } from './storefront/useStorefront';
import { NativeHomeStories } from './stories/NativeHomeStories';
import { useStoryOrder } from './stories/useStoryOrder';
import { HomeSummaryPanel } from './summary/HomeSummaryPanel';
import { useHome, useInTurn } from './useHome';
import { useHomePosition } from './useHomePosition';

type Props = {
  origin: string;
  getToken: GetToken;
  /** Who the person is to the sign-in provider, or the empty text: no account's id, whatever its name says. */
  actorId: string;
  shopActorId?: string;
  onOpenStore(store: string): void;
  onAllStores(): void;
  onCategory?: (category: string) => void;
  onOrders?: () => void;
  onNotifications?: () => void;
  onOpenDestination?: (destination: ShellDestination) => void;
  onWallet?: () => void;
  onNetwork?: () => void;
};

/** How high the summary was the last time: so much room it gets while it is read again. */
let summaryHeight = 620;

const notRead = 'Aggiornamento non completato. Riprova.';

export function NativeHomePanel(props: Props) {
  const {
    origin,
    getToken,
    actorId: identity,
    shopActorId,
    onOpenStore,
    onAllStores,
    onWallet,
    onNetwork,
  } = props;
  const home = useHome(origin, getToken, identity);
  const { content, screen, failure } = home.value ?? {};
  const settings = content?.settings;
  const storefront = useStorefront({ origin, getToken, actorId: identity }, settings);
  const position = useHomePosition();
  const stories = useStoryOrder(content?.stories ?? [], position.location);
  /** Why the last press below the blocks came to nothing. */
  const [problem, complain] = useComplaint(home.loading);

  async function readAgain() {
    const [sections, { value }] = await Promise.all([home.read(), storefront.refresh()]);
    // The sections have words of their own.
    if (value?.isUnread && !sections.value?.failure) complain(notRead);
  }
  // The home also reads again by itself.
  if (problem === notRead && !storefront.isUnread) complain('');

  // The blocks come in their order, so that none moves when another one is read.
  const isRead = home.value !== undefined;
  const hasStorefront = useInTurn(isRead && storefront.shop !== undefined);
  const isWhole = hasStorefront && isRead;
  // Once the phone knows where it is, or that it doesn't, the ads can be read while the stores still are.
  const hasAds = settings?.show_ads && (isWhole || !position.isLooking);

  return (
    <>
      {isRead ? (
        <View
          onLayout={({ nativeEvent }) => {
            summaryHeight = nativeEvent.layout.height;
          }}
          style={styles.blocks}
        >
          <HomeSummaryPanel
            getToken={getToken}
            initial={screen}
            onNetwork={onNetwork}
            onShop={onAllStores}
            onWallet={onWallet}
            origin={origin}
            settings={settings}
          />
        </View>
      ) : (
        <View style={[styles.place, { height: summaryHeight }]}>
          <Spinner accessibilityMessage="Caricamento Home" />
        </View>
      )}
      {hasStorefront ? (
        <HomeStorefront
          {...props}
          promos={settings?.show_daily_feed ? content?.promos : null}
          storefront={storefront}
        />
      ) : null}
      {isWhole ? (
        <>
          {settings?.show_stories && stories.length > 0 ? (
            <NativeHomeStories
              groups={stories}
              media={shopActorId ? { origin, getToken, actorId: shopActorId } : undefined}
            />
          ) : null}
          {position.isAsking ? (
            <PositionPrompt
              locating={position.locating}
              onDismiss={position.dismiss}
              onLocate={position.locate}
            />
          ) : null}
          {position.message ? <Text message={position.message} style={smallPrint} /> : null}
          {settings?.show_new_signups && content?.community?.length ? (
            <NewMembers members={content.community} onNetwork={onNetwork} />
          ) : null}
          {settings?.show_stores_map ? (
            <StoreMap
              location={position.location}
              onAllStores={onAllStores}
              onOpenStore={onOpenStore}
              stores={content?.stores ?? null}
            />
          ) : null}
        </>
      ) : null}
      {hasAds && shopActorId ? (
        <HomeAdsReels
          actorId={shopActorId}
          getToken={getToken}
          inTurn={isWhole}
          location={position.location}
          onOpenStore={onOpenStore}
          origin={origin}
        />
      ) : null}
      {isWhole ? (
        <>
          {settings?.show_footer ? <HomeFooter onProblem={complain} /> : null}
          {home.loading || settings ? null : (
            <Text message="Sezioni Home aggiuntive non ancora disponibili." style={smallPrint} />
          )}
          {failure && !home.loading ? (
            <Text
              accessibilityRole="alert"
              message="Sezioni aggiuntive non disponibili ({code}). Riprova."
              style={styles.failure}
              values={{ code: failure }}
            />
          ) : null}
          <Notice message={problem} style={styles.failure} />
          <Button busy={home.loading} kind="quiet" message="Aggiorna sezioni Home" onPress={readAgain} />
        </>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  blocks: { gap: space.l },
  place: { justifyContent: 'center' },
  failure: { color: colours.danger, fontSize: 13, lineHeight: 18 },
});
