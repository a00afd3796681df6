/*
 * Lists the member's own orders, current or past, under a header that switches view and period.
 * The shop panel's store holds the orders and these choices; handlers change the store, and the
 * page derives its groups again from what it reads there. Each row is a component of its own that
 * reads the panel itself and decides which actions its card offers. An action passed as undefined
 * is one the customer may not take, so the rules on cancelling, paying and reordering live here
 * and not in the cards.
 */
import { useStore } from '#/core/screen/store';
import { FlatList, StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';
import { PageHead } from '../panel/PageHead';
import { isBusy } from '../panel/panel';
import { useShop } from '../panel/useShop';
import type { ShopOrder } from '../service/shopOrder';
import { CustomerOrderCard, CustomerPastOrderCard } from './OrderCards';
import { CustomerOrdersChrome, CustomerOrdersEmpty, CustomerOrdersUnread } from './OrderList';
import { isCollected, isOnline } from './orderFacts';
import { customerOrdersEmptyKind, periodMoment, personalOrderGroups } from './orderGroups';
import { PreparationEstimate } from './PreparationEstimate';

/** The member's own orders. */
export function OrdersPage() {
  const { panel, loads } = useShop();
  const orders = useStore(panel, (now) => now.orders);
  // No view chosen yet means the active orders. The same value picks both the items and the row
  // renderer, so the two cannot disagree.
  const view = useStore(panel, (now) => now.view ?? 'active');
  const period = useStore(panel, (now) => now.period);
  const busy = useStore(panel, isBusy);
  // Tells an empty list that was read from one that was not: the first gets the empty message, the
  // second the notice that the orders are unread.
  const isKnown = useStore(panel, (now) => now.areOrdersKnown);
  // While something is running or an error stands, the empty slot stays blank, so nobody is told
  // there are no orders on the strength of a list still loading or failed.
  const isCalm = useStore(panel, (now) => !isBusy(now) && now.error === '');
  const moment = useStore(panel, periodMoment);
  // Both counts are needed whichever view is open: the header shows them, and they choose the kind
  // of empty message.
  const { activeCount, historyCount, items } = personalOrderGroups(orders, view, period, moment);
  return (
    <FlatList
      contentContainerStyle={styles.page}
      data={items}
      keyboardShouldPersistTaps="handled"
      keyExtractor={({ id }) => id}
      ListEmptyComponent={
        !isCalm ? null : isKnown ? (
          <CustomerOrdersEmpty
            historyCount={historyCount}
            kind={customerOrdersEmptyKind(view, activeCount, historyCount)}
            onAllPeriods={() => panel.change({ period: 'all' })}
            onHistory={() => panel.change({ view: 'history' })}
            period={period}
          />
        ) : (
          <CustomerOrdersUnread />
        )
      }
      ListHeaderComponent={
        <View style={styles.head}>
          <PageHead />
          <CustomerOrdersChrome
            activeCount={activeCount}
            busy={busy}
            historyCount={historyCount}
            isKnown={isKnown}
            onPeriod={(chosen) => panel.change({ period: chosen })}
            onRefresh={() => loads.load()}
            onView={(chosen) => panel.change({ view: chosen })}
            period={period}
            view={view}
          />
        </View>
      }
      renderItem={view === 'active' ? renderActive : renderPast}
    />
  );
}

/**
 * The renderers stand outside the page so that their identity is stable between renders. They only
 * wrap a component, because the hooks a row needs must run inside one.
 */
const renderActive = ({ item }: { item: ShopOrder }) => <ActiveOrder order={item} />;
const renderPast = ({ item }: { item: ShopOrder }) => <PastOrder order={item} />;

/** What a customer may do with an order; an absent action has no button. */
function useOrderActions(order: ShopOrder) {
  const { cart, orders, rate } = useShop();
  const { status, storeId, id } = order;
  // Reordering needs a completed order with at least one line. A receipt can be sent in any status
  // but 'cancelled'.
  const isFinal = status === 'completed';
  return {
    onSendReceipt: status === 'cancelled' ? undefined : () => void orders.sendReceipt(order),
    onReorder: isFinal && order.lines.length > 0 ? () => cart.reorder(order) : undefined,
    onReview: () => rate({ storeId, orderId: id }),
  };
}

function ActiveOrder({ order }: { order: ShopOrder }) {
  const { panel, orders } = useShop();
  const busy = useStore(panel, isBusy);
  // Notes are kept by order id, and one order may have none. Only a note with the tone 'error'
  // reaches the card as a failure.
  const note = useStore(panel, ({ notes }) => notes[order.id]);
  const actions = useOrderActions(order);
  const isOpenOnline = isOnline(order) && order.status !== 'cancelled';
  // While an online payment is 'processing' it can be checked but not started again; a second
  // start is also ruled out once the order is collected.
  const isPayable = isOpenOnline && order.onlineState !== 'processing' && !isCollected(order);
  return (
    <View style={styles.order}>
      <CustomerOrderCard
        {...actions}
        busy={busy}
        failure={note?.tone === 'error' ? note.text : undefined}
        onCancel={mayCancel(order) ? () => orders.cancel(order) : undefined}
        onCheckOnline={isOpenOnline ? () => void orders.payment(order, 'refreshOnline') : undefined}
        onPayOnline={isPayable ? () => void orders.payment(order, 'startOnline') : undefined}
        order={order}
        timeBadge={<TimeLeft order={order} />}
      />
    </View>
  );
}

/** Until the store begins with it, or has begun to take its money. */
function mayCancel(order: ShopOrder): boolean {
  const { deliveryId, status, cashOrderId, cashState, checkout } = order;
  // A delivery already attached, or any status past 'received', ends the matter before the money
  // is looked at.
  if (deliveryId || status !== 'received') return false;
  // An order that has a cashOrderId may still be cancelled when its checkout spends points and the
  // collection is 'pending'. With 200 points spent and 'pending' this holds; with 0 points, or
  // once 'paid', it does not.
  const onlySpendsPoints = (checkout?.pointsSpent ?? 0) > 0 && cashState === 'pending';
  return (isOnline(order) && !isCollected(order)) || !cashOrderId || onlySpendsPoints;
}

function TimeLeft({ order: { id, storeId, status } }: { order: ShopOrder }) {
  const { panel } = useShop();
  const active = useStore(panel, (now) => now.active);
  const actorId = useStore(panel, ({ context }) => context?.actorId);
  // Such orders have no waiting time left to show. The return comes after the hooks, which must
  // run in the same order on every render.
  if (!actorId || status === 'ready' || status === 'completed' || status === 'cancelled') return null;
  return (
    <PreparationEstimate
      actorId={actorId}
      compact
      enabled={active}
      getToken={panel.getToken}
      orderId={id}
      origin={panel.origin}
      storeId={storeId}
    />
  );
}

function PastOrder({ order }: { order: ShopOrder }) {
  const { panel } = useShop();
  const busy = useStore(panel, isBusy);
  // The review action is taken out of the spread, because a past order may be a cancelled one and
  // just a completed one can be reviewed.
  const { onReview, ...actions } = useOrderActions(order);
  const { cashOrderId, pointsReceipt, checkout, status } = order;
  const movedPoints = Boolean(pointsReceipt) || (checkout?.pointsSpent ?? 0) > 0;
  const hasWallet = useStore(panel, (now) => now.hasWallet);
  // The link needs a wallet, a purchase to point to, a collection, and points that moved, earned
  // or spent. Testing cashOrderId within this constant also lets the compiler treat it as present
  // in the handler below.
  const isInWallet = hasWallet && cashOrderId && isCollected(order) && movedPoints;

  function showMovements(purchase: string) {
    // Remembers the order before handing over to the host, so that its card starts open when the
    // list is mounted again.
    panel.change({ inWallet: order.id });
    panel.host.onWalletOrder?.(purchase);
  }

  return (
    <View style={styles.order}>
      <CustomerPastOrderCard
        {...actions}
        busy={busy}
        onReview={status === 'completed' ? onReview : undefined}
        onWallet={isInWallet ? () => showMovements(cashOrderId) : undefined}
        order={order}
        startsOpen={panel.now.inWallet === order.id}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { padding: space.l, paddingBottom: space.xl },
  head: { gap: space.l, paddingBottom: space.l },
  order: { paddingBottom: space.m },
});
