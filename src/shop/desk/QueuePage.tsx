import { createContext, useContext, useLayoutEffect, useRef, useState } from 'react';
import type { ScrollViewProps } from 'react-native';
import { useStore } from '#/core/screen/store';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { FlatList, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { PageScroll } from '#/ui/LongList';
import { colours, font, radius, space } from '#/ui/theme';
import { ShopButton } from '../look/ShopButton';
import { isCollected, isOnline, isSettled } from '../orders/orderFacts';
import { periodMoment } from '../orders/orderGroups';
import { ordersUnread } from '../orders/orderReader';
import { isFinished, merchantOrderGroups } from '../orders/stages';
import { PageHead } from '../panel/PageHead';
import { isBusy, type PanelState } from '../panel/panel';
import { useShop } from '../panel/useShop';
import type { ShopOrder } from '../service/shopOrder';
import { MerchantOrderCard } from './MerchantOrderCard';
import { MerchantOrderHistory } from './MerchantOrderHistory';
import { PVOrderAlert } from './PVOrderAlert';
import { PVOrderSummary } from './PVOrderSummary';

/** A store's order desk: what waits, what is under way, and what was. */
export function QueuePage() {
  const { panel } = useShop();
  const orders = useStore(panel, (now) => now.orders);
  const period = useStore(panel, (now) => now.merchantPeriod);
  const isKnown = useStore(panel, (now) => now.areOrdersKnown);
  const nothing = useStore(panel, whyNothing);
  const moment = useStore(panel, periodMoment);
  const groups = merchantOrderGroups(orders, period, new Date(moment));
  const list = useRef<FlatList<ShopOrder>>(null);
  const headHeight = useRef(0);
  const [isPastHead, setPastHead] = useState(false);
  const [titleEnd, setTitleEnd] = useState(0);
  const [isPastTitle, setPastTitle] = useState(false);
  // Errors ask for "Aggiorna": as long as it is on the page, they begin below it. In the shop it stands far down.
  const toastTop = isPastTitle || panel.mode !== 'queue' ? 0 : titleEnd;
  useLayoutEffect(() => panel.change({ toastTop }), [panel, toastTop]);
  const leadToOrders = () => list.current?.scrollToOffset({ offset: headHeight.current });
  const hasMoved = useHasMoved();

  return (
    <HasMoved value={hasMoved}>
      <View style={styles.desk}>
        <FlatList
          contentContainerStyle={styles.page}
          data={groups.active}
          keyboardShouldPersistTaps="handled"
          keyExtractor={({ id }) => id}
          ListEmptyComponent={nothing ? <Text message={nothing} style={styles.empty} /> : null}
          ListFooterComponent={
            <View style={styles.foot}>
              <Day />
              {/* Without an answer there is no telling what was completed. */}
              {isKnown ? <History groups={groups} /> : null}
            </View>
          }
          ListHeaderComponent={
            <View
              onLayout={({ nativeEvent }) => {
                headHeight.current = nativeEvent.layout.height;
              }}
            >
              <DeskHead newCount={groups.newCount} onOrders={leadToOrders} onTitleEnd={setTitleEnd} />
            </View>
          }
          // A new order comes in above the others: whoever is at work on one of them keeps it under the finger.
          maintainVisibleContentPosition={isPastHead ? { minIndexForVisible: 0 } : undefined}
          onScroll={({ nativeEvent: { contentOffset } }) => {
            setPastHead(contentOffset.y > headHeight.current);
            setPastTitle(contentOffset.y > titleEnd);
          }}
          ref={list}
          renderItem={renderOrder}
          // The history below is long too, and draws only what comes near the screen.
          renderScrollComponent={renderPage}
        />
      </View>
    </HasMoved>
  );
}

/** Why no order shows, once that is known and nothing else is being said. */
function whyNothing(now: PanelState): string {
  if (isBusy(now) || now.error) return '';
  return now.areOrdersKnown ? 'Nessun ordine attivo.' : ordersUnread;
}

type Groups = ReturnType<typeof merchantOrderGroups>;

type HeadProps = { newCount: number; onOrders(): void; onTitleEnd(y: number): void };

function DeskHead({ newCount, onOrders, onTitleEnd }: HeadProps) {
  const { panel, loads } = useShop();
  const busy = useStore(panel, isBusy);
  return (
    <View style={styles.head}>
      <PageHead />
      <View
        onLayout={({ nativeEvent: { layout } }) => onTitleEnd(space.l + layout.y + layout.height)}
        style={styles.title}
      >
        <Text accessibilityRole="header" message="Ordini del negozio" style={styles.titleText} />
        <ShopButton disabled={busy} label="Aggiorna" onPress={() => loads.load(true)} small />
        <Alert />
      </View>
      <OtherStores />
      {newCount > 0 ? <NewOrders count={newCount} onPress={onOrders} /> : null}
    </View>
  );
}

function NewOrders({ count, onPress }: { count: number; onPress(): void }) {
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.banner, pressed && styles.pressed]}
    >
      <Text
        message={count === 1 ? '🔔 1 NUOVO ORDINE DA CONFERMARE!' : '🔔 {count} NUOVI ORDINI DA CONFERMARE!'}
        style={styles.bannerTitle}
        values={{ count }}
      />
      <Text message="Scorri in basso per confermare gli ordini" style={styles.bannerText} />
    </Pressable>
  );
}

/** The desk of one store, for whoever may run it. */
function useDesk() {
  const { panel } = useShop();
  const actorId = useStore(panel, ({ context }) => context?.actorId);
  const storeId = useStore(panel, (now) => now.queueStore);
  if (!actorId || !storeId) return null;
  return { actorId, getToken: panel.getToken, origin: panel.origin, storeId };
}

/** Below the orders: at a busy counter these are what is read from two steps away. */
function Day() {
  const { panel } = useShop();
  const desk = useDesk();
  const busy = useStore(panel, isBusy);
  const orders = useStore(panel, (now) => now.orders);
  const today = useStore(panel, (now) => now.today);
  const links = useStore(panel, ({ context }) => context?.managedStoreLinks);
  const { onStock, onSwitchPV, pvPosition } = useStore(panel, (now) => now.dayTools);
  if (!desk) return null;
  const isOwn = desk.storeId === panel.managedStore;
  return (
    <PVOrderSummary
      {...desk}
      key={`${desk.actorId} ${desk.storeId}`}
      merchantId={links?.find(({ storeId }) => storeId === desk.storeId)?.merchantId}
      onStock={isOwn ? onStock : undefined}
      onSwitchPV={isOwn ? onSwitchPV : undefined}
      paused={busy}
      pvPosition={pvPosition}
      refreshKey={JSON.stringify([today, orders.map(({ id, status, cashState }) => [id, status, cashState])])}
    />
  );
}

function Alert() {
  const { panel } = useShop();
  const desk = useDesk();
  const orders = useStore(panel, (now) => now.orders);
  // A list that could not be read says nothing of the orders that were waiting.
  const paused = useStore(panel, (now) => isBusy(now) || !now.active || !now.areOrdersKnown);
  return desk ? (
    <PVOrderAlert {...desk} key={`${desk.actorId} ${desk.storeId}`} orders={orders} paused={paused} />
  ) : null;
}

function OtherStores() {
  const { panel, loads } = useShop();
  const chosen = useStore(panel, (now) => now.queueStore);
  const context = useStore(panel, (now) => now.context);
  if (panel.managedStore || !context) return null;
  return (
    <View style={styles.stores}>
      {context.managedStores.map((id) => (
        <ShopButton
          key={id}
          label={context.stores.find((store) => store.id === id)?.name ?? id}
          onPress={() => loads.load(true, id)}
          selected={id === chosen}
          small
          tone={id === chosen ? 'red' : 'outline'}
        />
      ))}
    </View>
  );
}

const renderPage = (props: ScrollViewProps) => <PageScroll {...props} />;

const renderOrder = ({ item }: { item: ShopOrder }) => <DeskOrder order={item} />;

/**
 * Whether an order has just come, left the queue or lost its buttons, and others moved. Known to the whole desk, since
 * the one that came stands where a finger was on its way to another. A first list moves nothing.
 */
function useHasMoved(): boolean {
  const { panel } = useShop();
  const moves = useStore(
    panel,
    ({ orders }) => orders.length + orders.filter(isFinished).length + orders.filter(isSettled).length,
  );
  const hasMoved = useJustChanged(moves);
  const isFirst = useJustChanged(useStore(panel, (now) => now.areOrdersKnown));
  return hasMoved && !isFirst;
}

const HasMoved = createContext(false);

function useDeskBusy(): boolean {
  const { panel } = useShop();
  const busy = useStore(panel, isBusy);
  return useContext(HasMoved) || busy;
}

function DeskOrder({ order }: { order: ShopOrder }) {
  const { panel } = useShop();
  const busy = useDeskBusy();
  const note = useStore(panel, ({ notes }) => notes[order.id]);
  return (
    <View style={styles.order}>
      <MerchantOrderCard {...useDeskActions(order)} busy={busy} note={note} order={order} />
    </View>
  );
}

/** What the store may do with an order; an absent action has no button. */
function useDeskActions(order: ShopOrder) {
  const { panel, orders } = useShop();
  const takesCard = useStore(panel, ({ context }) => context?.posCollectionEnabled);
  const { status, cashState, collectionMethod, onlineState, deliveryState, deliveryId } = order;
  const online = isOnline(order);
  const isDelivery = order.fulfilment === 'delivery';
  const isReadyDelivery = isDelivery && status === 'ready';
  const isTaken = cashState === 'paid' || cashState === 'processing';
  const isClosed = cashState === 'completed' || cashState === 'cancelled';
  const method = isCollected(order) && collectionMethod === 'pos' ? 'pos' : 'cash';

  const offered = <T,>(isOffered: boolean | undefined, action: T) => (isOffered ? action : undefined);
  return {
    onCollect: offered(
      status !== 'cancelled' && !isClosed && (!online || isTaken),
      () => void orders.collect(order, method),
    ),
    onCollectPos: offered(
      takesCard && !isDelivery && status !== 'cancelled' && !isClosed && !isTaken,
      () => void orders.collect(order, 'pos'),
    ),
    onPayOnline: offered(
      online && onlineState !== 'processing' && !isClosed && !isTaken,
      () => void orders.payment(order, 'startOnline'),
    ),
    onOnline: offered(online && !isClosed, () => void orders.payment(order, 'refreshOnline')),
    onTransition: offered(
      !isReadyDelivery || deliveryState === 'delivered',
      (next: Parameters<typeof orders.transition>[1]) => void orders.transition(order, next),
    ),
    onCancel: () => orders.cancel(order),
    onDispatch: offered(isReadyDelivery && !deliveryId, () => void orders.dispatch(order)),
  };
}

function History({ groups }: { groups: Groups }) {
  const { panel, orders } = useShop();
  const notes = useStore(panel, (now) => now.notes);
  const period = useStore(panel, (now) => now.merchantPeriod);
  const busy = useDeskBusy();
  const takesCard = useStore(panel, ({ context }) => context?.posCollectionEnabled === true);
  return (
    <MerchantOrderHistory
      busy={busy}
      canCollectPos={takesCard}
      count={groups.finishedCount}
      notes={notes}
      onCollect={(order, method) => void orders.collect(order, method)}
      onPayOnline={(order) => void orders.payment(order, 'startOnline')}
      onPeriod={(chosen) => panel.change({ merchantPeriod: chosen })}
      orders={groups.finished}
      period={period}
      reviewCount={groups.reviewCount}
    />
  );
}

const styles = StyleSheet.create({
  desk: { flex: 1 },
  page: { padding: space.l, paddingBottom: space.xl },
  head: { gap: space.m, paddingBottom: space.m },
  title: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  titleText: { color: colours.text, flex: 1, fontSize: font.title, fontWeight: '800' },
  stores: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  banner: { backgroundColor: colours.accent, borderRadius: radius.large, gap: space.xs, padding: space.l },
  pressed: { opacity: 0.8 },
  bannerTitle: { color: '#fff', fontSize: font.strong, fontWeight: '800' },
  bannerText: { color: '#fff', fontSize: font.small },
  empty: { color: colours.muted, fontSize: font.body, paddingVertical: space.xl, textAlign: 'center' },
  order: { paddingBottom: space.m },
  foot: { gap: space.m },
});
