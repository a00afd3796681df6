import { localParts } from '#/core/formats/storeTime';
import type { Circuit } from '../../../machine/call';
import { movementsSince, pointsHeld, purchasesOf } from '../../../town/ledger';
import { membersOf } from '../../../town/members';
import { shopsOf } from '../../shop/shops';
import { stockMovements, stockOf } from '../../shop/stock';
import { isSold, type Sale, salesSince, takings } from '../../store/trade';
import { dayAt, lastDays, perDay } from './days';

const minute = 60_000;
const hour = 60 * minute;
const day = 24 * hour;

const total = (values: number[]) => values.reduce((sum, value) => sum + value, 0);
const revenue = (sales: Sale[]) => takings(sales) / 100;
const average = (sales: Sale[]) => revenue(sales) / Math.max(1, sales.filter(isSold).length);
/** In percent; null where there was nothing before. */
const change = (now: number, before: number) => (before ? ((now - before) / before) * 100 : null);

/** How the circuit does at this moment, against the same moment yesterday. */
export function keyFigures(circuit: Circuit) {
  const now = circuit.now();
  const movements = movementsSince(now - 2 * day, circuit);
  const since = (moment: number) => movements.filter(({ createdAt }) => Date.parse(createdAt) >= moment);
  const sales = salesSince(now - 3 * day, circuit);
  const lastDay = sales.filter(({ at }) => now - at < day);
  const dayBefore = sales.filter(({ at }) => now - at >= day && now - at < 2 * day);
  const members = membersOf(circuit);
  const credited = since(now - day).filter(({ direction }) => direction === 'credit');
  const joined = members.filter(({ joinedAt }) => now - Date.parse(joinedAt) < day).length;
  const recent = sales.filter(({ at }) => now - at < 2 * hour);
  return {
    updatedAt: new Date(now).toISOString(),
    incomplete: false,
    anomaly: false,
    realtime: {
      movements15m: since(now - 15 * minute).length,
      ordersLastHour: sales.filter(({ at }) => now - at < hour).length,
      movements2h: since(now - 2 * hour).length,
    },
    today: { ...today(circuit, sales), trend: lastHours(sales, now) },
    network: {
      activePv: new Set(recent.map(({ order }) => order.storeId)).size,
      walletsToday: new Set(
        movements.filter(({ createdAt }) => dayAt(createdAt) === dayAt(now)).map(({ memberId }) => memberId),
      ).size,
      averageOrder: average(lastDay),
      averageOrderChange: change(average(lastDay), average(dayBefore)),
    },
    trends: {
      nbPerHour: total(credited.map(({ points }) => Number(points))) / 24,
      growth24h: (joined / members.length) * 100,
    },
    lifecycle: lifecycle(circuit),
  };
}

function today(circuit: Circuit, sales: Sale[]) {
  const now = circuit.now();
  const firsts = [...new Map(purchasesOf(circuit).map((purchase) => [purchase.buyerId, purchase])).values()];
  const members = membersOf(circuit);
  const commissions = movementsSince(now - 2 * day, circuit).filter(({ kind }) => kind === 'commission');

  /** What a day had brought by this time of day. */
  function until(moment: number) {
    const isThen = (at: number) => at <= moment && dayAt(at) === dayAt(moment);
    const fresh = members.filter(({ joinedAt }) => moment - Date.parse(joinedAt) < 30 * day);
    return {
      revenue: revenue(sales.filter(({ at }) => isThen(at))),
      registrations: members.filter(({ joinedAt }) => isThen(Date.parse(joinedAt))).length,
      activations: firsts.filter(({ at }) => isThen(at)).length,
      commissions: total(
        commissions
          .filter(({ createdAt }) => isThen(Date.parse(createdAt)))
          .map(({ points }) => Number(points)),
      ),
      conversion: (fresh.filter(({ purchased }) => purchased).length / Math.max(1, fresh.length)) * 100,
    };
  }

  const figures = until(now);
  const before = until(now - day);
  const changes = Object.entries(before).map(([name, value]) => [
    `${name}Change`,
    change(figures[name as keyof typeof figures], value),
  ]);
  return { ...figures, ...Object.fromEntries(changes) };
}

function lastHours(sales: Sale[], now: number) {
  return Array.from({ length: 12 }, (_, place) => {
    const start = Math.floor(now / hour) * hour - (11 - place) * hour;
    const then = sales.filter(({ at }) => at >= start && at < start + hour);
    return { hour: Number(localParts(new Date(start)).time.slice(0, 2)), value: revenue(then) };
  });
}

/** Where the points are: in the stores' stocks, with members, or spent. */
function lifecycle(circuit: Circuit) {
  const purchases = purchasesOf(circuit);
  const shops = shopsOf(circuit);
  const spent = total(purchases.map(({ pointsSpent }) => pointsSpent));
  const held = pointsHeld(circuit);
  const stock = total(shops.map((shop) => stockOf(shop, circuit)));
  const days = lastDays(30, circuit);
  const soldOn = perDay(
    shops.flatMap((shop) => stockMovements(shop, circuit)),
    ({ purchased }) => purchased,
  );
  const spentOn = perDay(purchases, ({ pointsSpent }) => pointsSpent);
  const grownOn = perDay(
    movementsSince(circuit.now() - 31 * day, circuit).map((movement) => ({
      ...movement,
      at: movement.createdAt,
    })),
    ({ direction, points }) => (direction === 'credit' ? Number(points) : -Number(points)),
  );
  let circulation = held;
  const timeline = days
    .toReversed()
    .map((date) => {
      const then = circulation;
      circulation -= grownOn(date);
      return { date, sold: soldOn(date), spent: spentOn(date), circulation: then };
    })
    .reverse();
  return { spent, stock, circulation: held, total: held + spent + stock, timeline };
}
