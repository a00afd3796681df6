/*
 * Answers the commands of the stock area: seeing a store's points, ordering more, deciding on
 * manual orders and reading forecasts. Each command first settles who is asking: `shopFor` admits
 * those who may see a store, `shopToBuyFor` only those who manage it, and the commands across all
 * stores want an administrator. The work on recharges and statistics is then left to the
 * neighbouring modules, and the results are shaped into views here. Manual orders go from
 * `request` to `decide`, while card orders are settled by their payment.
 */
import type { Circuit } from '../../machine/call';
import { type Command, commandArea, nextKey } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { isAdministrator, type Person } from '../../town/people';
import { managedStores, workplaces } from '../../town/staff';
import { record } from '../admin/register';
import { notify } from '../notifications';
import { ordersOf } from '../shop/orders';
import { type Shop, shopsOf } from '../shop/shops';
import { stockMovements, stockOf } from '../shop/stock';
import { autonomyRanking, autonomyReport, monthlyStatement } from './forecasts';
import { cardPaymentOf, credit, orderRecharge, priceOf, type Recharge, rechargesOf } from './recharges';

type OfStore = { merchantId: string };
type Decision = { purchaseId: string; reason: string };

/** The points that stores give to their customers: what is left of them, how long it lasts, and buying more. */
export const stock = commandArea('stock', {
  context,
  overview: (command: Command<OfStore>) => overview(shopFor(command), command),
  request,
  // Can be sent repeatedly: the same request key finds the same recharge, so a later call only
  // reports how its payment stands, or moves it on if it was processing.
  card: (command: Command) =>
    cardPaymentOf(orderRecharge(command, shopToBuyFor(command), 'card'), command.circuit),
  approve: (command: Command<Decision>) => decide(command, 'approved'),
  reject: (command: Command<Decision>) => decide(command, 'rejected'),
  admin_requests: adminRequests,
  autonomy: (command: Command<OfStore>) => autonomyReport(shopFor(command), command.circuit),
  autonomy_statement: (command: Command<OfStore & { month: string }>) =>
    monthlyStatement(shopFor(command), command.body.month, command.circuit),
  autonomy_admin: ({ person, body, circuit }: Command<{ days: number }>) => {
    // The ranking shows the figures of all stores, so no single store's staff may have it.
    need(isAdministrator(person), 'STOCK_FORBIDDEN');
    return autonomyRanking(body.days, circuit);
  },
});

/** Whoever works in a store sees its points, and who runs it buys them. */
function shopsSeenBy(person: Person, circuit: Circuit): Shop[] {
  if (isAdministrator(person)) return shopsOf(circuit);
  // Somebody may both manage a store and work in it. Filtering the shops by these ids, instead of
  // mapping the ids to shops, lists such a store once.
  const stores = [...managedStores(person, circuit), ...workplaces(person, circuit)].map(({ id }) => id);
  return shopsOf(circuit).filter(({ merchantId }) => stores.includes(merchantId));
}

function shopFor({ person, body, circuit }: Command<OfStore>): Shop {
  const shop = shopsSeenBy(person, circuit).find(({ merchantId }) => merchantId === body.merchantId);
  // An unknown store and one that the person may not see give the same answer.
  need(shop, 'STOCK_FORBIDDEN');
  return shop;
}

/**
 * Being an administrator isn't enough: they see all stores, but can buy only for those they
 * manage.
 */
const mayBuy = (person: Person, { merchantId }: Shop, circuit: Circuit) =>
  managedStores(person, circuit).some(({ id }) => id === merchantId);

function shopToBuyFor(command: Command<OfStore>): Shop {
  const shop = shopFor(command);
  need(mayBuy(command.person, shop, command.circuit), 'STOCK_FORBIDDEN');
  return shop;
}

function context({ person, circuit }: Command) {
  const shops = shopsSeenBy(person, circuit);
  return {
    actorId: person.userId,
    merchants: shops.slice(0, 100).map(({ merchantId, name }) => ({ id: merchantId, name })),
    merchantsTruncated: shops.length > 100,
    isAdmin: isAdministrator(person),
    cardPaymentEnabled: true,
    requestKey: nextKey(circuit, `stock ${person.userId}`),
  };
}

function overview(shop: Shop, { person, circuit }: Command) {
  const recharges = rechargesOf(shop, circuit);
  // Looking at them settles what a bank was still checking.
  for (const recharge of recharges) if (recharge.status === 'pending') cardPaymentOf(recharge, circuit);
  const isOpen = ({ status }: Recharge) => status === 'pending';
  // Has to come after the loop above, which can turn a pending recharge into a paid one. Both
  // filters keep the newest-first order within their group.
  const sorted = [...recharges.filter(isOpen), ...recharges.filter((recharge) => !isOpen(recharge))];
  // The opening stock is taken off so that it shows as a source of its own and not among purchases
  // or recoveries.
  const [opening, ...movements] = stockMovements(shop, circuit);
  const sum = (amount: 'purchased' | 'recovered') =>
    String(movements.reduce((total, movement) => total + movement[amount], 0));
  const orders = ordersOf(circuit).filter(({ storeId }) => storeId === shop.id);
  return {
    merchant: { id: shop.merchantId, name: shop.name },
    stockPoints: String(stockOf(shop, circuit)),
    canRequest: mayBuy(person, shop, circuit),
    canReview: isAdministrator(person),
    stockReconciled: true,
    openOrders: orders.filter(({ status }) => !['completed', 'cancelled'].includes(status)).length,
    decay: { debitedPoints: '0' },
    manualPurchaseEnabled: true,
    stockDecayEnabled: false,
    requests: sorted.slice(0, 100).map((recharge) => requestView(recharge, shop, person)),
    requestsTruncated: sorted.length > 100,
    sourceGroups: [
      { origin: 'stock_purchased', policy: 'ordinary', creditedPoints: sum('purchased') },
      { origin: 'stock_recovery', policy: 'none', creditedPoints: sum('recovered') },
      { origin: 'legacy_opening', policy: 'review', creditedPoints: String(opening?.points ?? 0) },
    ].filter(({ creditedPoints }) => creditedPoints !== '0'),
  };
}

/**
 * Shapes a recharge for both the store's overview and the administrators' list. Recharges from
 * before the circuit began have no `userId`, so they are nobody's own request, and a null decision
 * adds no receipt.
 */
function requestView(recharge: Recharge, { name }: Shop, { userId }: Person) {
  const { id, status, points, method, createdAt, decision, requestKey } = recharge;
  const { netMinor, totalMinor } = priceOf(points);
  return {
    id,
    merchantName: name,
    createdAt: new Date(createdAt).toISOString(),
    status,
    points: String(points),
    netMinor,
    totalMinor,
    providerBound: method === 'card',
    providerPaymentStatus: status === 'paid_card' ? 'succeeded' : 'pending',
    ...(decision && { decisionReceipt: decision }),
    isOwnRequest: recharge.userId === userId,
    requestKey,
  };
}

/** Asks for points against a payment outside the app: the administrators hear of it, and check that payment. */
function request(command: Command) {
  const { circuit } = command;
  const shop = shopToBuyFor(command);
  const before = rechargesOf(shop, circuit).length;
  const { id, status, points } = orderRecharge(command, shop, 'manual');
  // `orderRecharge` returns a known recharge just like a new one, so only the grown list tells
  // them apart. Without this, each repeated request would notify the administrators again.
  const isNew = rechargesOf(shop, circuit).length > before;
  for (const person of isNew ? circuit.people.filter(isAdministrator) : []) {
    notify(circuit, person, {
      type: 'pv_autonomy',
      title: 'Ricarica da verificare',
      message: `${shop.name} chiede ${points} punti.`,
      payload: { merchantId: shop.merchantId },
    });
  }
  return { state: status, purchaseId: id };
}

/** What all stores want to buy or have bought, open requests first. */
function adminRequests({ person, circuit }: Command) {
  need(isAdministrator(person), 'STOCK_FORBIDDEN');
  // Each store's list is in order by itself, but joined together they need sorting by time again.
  const all = shopsOf(circuit)
    .flatMap((shop) => rechargesOf(shop, circuit).map((recharge) => ({ shop, recharge })))
    .sort((one, other) => other.recharge.createdAt - one.recharge.createdAt);
  const open = all.filter(({ recharge }) => recharge.status === 'pending');
  const closed = all.filter(({ recharge }) => recharge.status !== 'pending');
  // Closed recharges are approved, paid by card or rejected, and the rejected ones brought no
  // sale.
  const sold = closed.filter(({ recharge }) => recharge.status !== 'rejected');
  const soldPoints = sold.reduce((total, { recharge }) => total + recharge.points, 0);
  const sorted = [...open, ...closed];
  // The price is worked out on the sum: sales of 1000 and 500 points give 1500 net, 315 tax and
  // 1815 in total.
  return {
    stats: { pending: String(open.length), soldPoints: String(soldPoints), ...priceOf(soldPoints) },
    manualPurchaseEnabled: true,
    requests: sorted.slice(0, 100).map(({ shop, recharge }) => requestView(recharge, shop, person)),
    requestsTruncated: sorted.length > 100,
  };
}

/** An administrator's word on a payment outside the app. The same word twice changes nothing. */
function decide({ person, body, circuit }: Command<Decision>, status: 'approved' | 'rejected') {
  need(isAdministrator(person), 'STOCK_FORBIDDEN');
  // Trimmed before it is measured, so spaces can't fill up the five characters; a missing reason
  // counts as empty and is refused.
  const reason = String(body.reason ?? '').trim();
  need(reason.length >= 5, 'INVALID_STOCK_REASON');
  const found = shopsOf(circuit).flatMap((shop) =>
    rechargesOf(shop, circuit).map((recharge) => ({ shop, recharge })),
  );
  const { shop, recharge } = found.find((one) => one.recharge.id === body.purchaseId) ?? {};
  need(shop && recharge, 'STOCK_REQUEST_NOT_FOUND');
  // Card recharges are settled by their payment alone. Deciding on one here as well could credit
  // its points twice.
  need(recharge.method === 'manual', 'STOCK_PROVIDER_PAYMENT_CONFLICT');
  // Lets through an open recharge or one that already has this very status; approving what was
  // rejected, or the reverse, is a conflict.
  need(['pending', status].includes(recharge.status), 'STOCK_DECISION_CONFLICT');
  // Crediting, receipt and register entry happen only on the first decision. A repetition skips
  // them and just returns the state.
  if (recharge.status === 'pending') {
    // Approval adds the points and notes the balance after them. A rejection leaves the stock
    // alone, so its receipt has no balance.
    const stockAfter = status === 'approved' ? credit(recharge, shop, status, circuit) : null;
    recharge.status = status;
    recharge.decision = { reason, offlinePaymentVerified: status === 'approved', stockAfter };
    const action = `manual_stock_${status}`;
    record(
      person,
      { action, category: 'finance', entityType: 'merchant', entityId: shop.merchantId, reason },
      circuit,
    );
  }
  return { state: recharge.status };
}
