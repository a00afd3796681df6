import { addDay, localParts, weekdayOf } from '#/core/formats/storeTime';
import type {
  AnalyticsBucket,
  AnalyticsKpis,
  AnalyticsSplitRow,
  PVAnalytics,
} from '#/merchant/workspace/analytics/analytics';
import type { AnalyticsPeriod } from '#/merchant/workspace/analytics/analyticsFormat';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { customerOf } from '../shop/order';
import { managedShop, type Shop } from '../shop/shops';
import { isSold, type Sale, type Trade, takings, tradeOf } from './trade';

type Unit = PVAnalytics['bucketUnit'];

/** How many days each period has, today included, and how finely they are shown. */
const periods: Record<AnalyticsPeriod, { days: number; unit: Unit }> = {
  day: { days: 1, unit: 'hour' },
  week: { days: 7, unit: 'day' },
  month: { days: 30, unit: 'day' },
  year: { days: 365, unit: 'month' },
  all: { days: Number.POSITIVE_INFINITY, unit: 'month' },
};

/** What a store sold in a period, and how that compares with the one before. */
export function pvAnalytics({
  person,
  body,
  circuit,
}: Command<{ storeId: string; period: AnalyticsPeriod }>): PVAnalytics {
  const shop = managedShop(person, body.storeId, circuit);
  need(Object.hasOwn(periods, body.period), 'INVALID_PERIOD');
  const { days, unit } = periods[body.period];
  const now = localParts(new Date(circuit.now()));
  const whole = tradeOf(shop, circuit);
  const firstDay = whole.sales.map(({ day }) => day).sort()[0] ?? now.day;
  const from = days === Number.POSITIVE_INFINITY ? firstDay : addDay(now.day, 1 - days);
  const trade = within(whole, from, now.day);
  const kpis = kpisOf(trade, whole, shop, circuit);
  const sold = trade.sales.filter(isSold);
  return {
    state: 'ready',
    period: body.period,
    asOf: new Date(circuit.now()).toISOString(),
    kpis,
    previous:
      from > firstDay
        ? kpisOf(within(whole, addDay(from, -days), addDay(from, -1)), whole, shop, circuit)
        : null,
    cancellationRate: kpis.totalOrders && (kpis.cancelledOrders / kpis.totalOrders) * 100,
    bucketUnit: unit,
    timeSeries: bucketsOf(trade, { from, unit, now }),
    byWeekday: split(trade.sales, weekdays, ({ day }) => (weekdayOf(day) + 6) % 7),
    bySlot: split(trade.sales, ['Mattina', 'Pranzo', 'Pomeriggio', 'Sera'], ({ time }) => {
      return ['11:30', '15:00', '18:00'].filter((end) => time >= end).length;
    }),
    byChannel: split(trade.sales, ['Ritiro', 'Consegna', 'Telefono', 'Cassa'], ({ order, atTill }) => {
      if (atTill) return 3;
      return order.phonedTo ? 2 : order.address ? 1 : 0;
    }),
    topProducts: ranked(
      sold.flatMap(({ order }) => order.lines),
      ({ name }) => name,
      ({ quantity, totalMinor }) => [quantity, totalMinor],
    ).map(([name, quantity, revenueMinor]) => ({ name, quantity, revenueMinor })),
    topCustomers: ranked(
      sold.map(({ order }) => order),
      (order) => customerOf(order, circuit).name,
      ({ money }) => [1, money.amountMinor],
    ).map(([name, orders, spentMinor]) => ({ name, orders, spentMinor })),
  };
}

const weekdays = ['Lun', 'Mar', 'Mer', 'Gio', 'Ven', 'Sab', 'Dom'];

/** How many of each product the members have paid for since a day. */
export function unitsSold(shop: Shop, from: string, circuit: Circuit): Record<string, string> {
  const { sales } = tradeOf(shop, circuit);
  const ordered = sales.filter((sale) => sale.day >= from && !sale.atTill && isSold(sale));
  const lines = grouped(
    ordered.flatMap(({ order }) => order.lines),
    ({ itemId }) => itemId,
  );
  return Object.fromEntries(
    [...lines].map(([id, group]) => [id, String(sum(group.map(({ quantity }) => quantity)))]),
  );
}

function within({ sales, points }: Trade, from: string, to: string): Trade {
  const isIn = ({ day }: { day: string }) => day >= from && day <= to;
  return { sales: sales.filter(isIn), points: points.filter(isIn) };
}

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

function kpisOf({ sales, points }: Trade, whole: Trade, shop: Shop, circuit: Circuit): AnalyticsKpis {
  const sold = sales.filter(isSold);
  const completed = sales.filter(({ order }) => order.status === 'completed');
  const revenueMinor = takings(sales);
  const customers = new Set(sales.map(({ order }) => order.memberId));
  const from = sales.reduce((first, { order }) => Math.min(first, order.createdAt), circuit.now());
  const regulars = new Set(
    whole.sales.flatMap(({ order }) => (order.createdAt < from ? order.memberId : [])),
  );
  const issued = sum(points.map((movement) => movement.issued));
  const recovered = sum(points.map((movement) => movement.recovered));
  return {
    totalOrders: sales.length,
    completedOrders: completed.length,
    cancelledOrders: sales.filter(({ order }) => order.status === 'cancelled').length,
    revenueMinor,
    averageOrderMinor: sold.length && Math.round(revenueMinor / sold.length),
    newCustomers: [...customers].filter((id) => !regulars.has(id)).length,
    totalCustomers: customers.size,
    completedDeliveries: shop.delivery ? completed.filter(({ order }) => order.address).length : null,
    nbDistributed: issued,
    nbRecovered: recovered,
    nbNetCost: issued - recovered,
    nbCommissions: sum(points.map(({ commissions }) => commissions)),
    nbPurchased: sum(points.map(({ purchased }) => purchased)),
  };
}

type Course = { from: string; unit: Unit; now: { day: string; time: string } };

/** Every hour, day or month of the period, also those in which nothing happened. */
function bucketsOf({ sales, points }: Trade, { from, unit, now }: Course): AnalyticsBucket[] {
  const keyOf = ({ day, time }: { day: string; time: string }) => {
    if (unit === 'hour') return `${day}T${time.slice(0, 2)}:00`;
    return unit === 'day' ? day : `${day.slice(0, 7)}-01`;
  };
  const moments: { day: string; time: string }[] = [];
  if (unit === 'hour') {
    for (let hour = 0; hour <= Number(now.time.slice(0, 2)); hour++) {
      moments.push({ day: now.day, time: String(hour).padStart(2, '0') });
    }
  } else {
    for (let day = from; day <= now.day; day = addDay(day, 1)) moments.push({ day, time: '' });
  }
  const salesIn = grouped(sales, keyOf);
  const pointsIn = grouped(points, keyOf);
  return [...new Set(moments.map(keyOf))].map((bucket) => {
    const sold = salesIn.get(bucket) ?? [];
    const moved = pointsIn.get(bucket) ?? [];
    return {
      bucket,
      orders: sold.length,
      revenueMinor: takings(sold),
      nbDistributed: sum(moved.map(({ issued }) => issued)),
      nbRecovered: sum(moved.map(({ recovered }) => recovered)),
    };
  });
}

function split(sales: Sale[], labels: string[], placeOf: (sale: Sale) => number): AnalyticsSplitRow[] {
  const parts = grouped(sales, placeOf);
  return labels.map((label, place) => {
    const part = parts.get(place) ?? [];
    return { label, orders: part.length, revenueMinor: takings(part) };
  });
}

/** The ten that count most: by how many, then by how much. */
function ranked<T>(things: T[], nameOf: (thing: T) => string, countOf: (thing: T) => [number, number]) {
  return [...grouped(things, nameOf)]
    .map(([name, group]): [string, number, number] => {
      const counts = group.map(countOf);
      return [name, sum(counts.map(([count]) => count)), sum(counts.map(([, amount]) => amount))];
    })
    .sort((one, other) => other[1] - one[1] || other[2] - one[2])
    .slice(0, 10);
}

function grouped<T, K>(things: T[], keyOf: (thing: T) => K): Map<K, T[]> {
  const groups = new Map<K, T[]>();
  for (const thing of things) {
    const key = keyOf(thing);
    const group = groups.get(key);
    if (group) group.push(thing);
    else groups.set(key, [thing]);
  }
  return groups;
}
