import type { Circuit } from '../../../machine/call';
import { movementsSince } from '../../../town/ledger';
import { type Member, membersOf } from '../../../town/members';
import { shopOf, shopsOf } from '../../shop/shops';
import { storiesOf } from '../../shop/stories';
import { isSold, salesSince } from '../../store/trade';
import { lastDays, perDay } from './days';
import { ranked } from './ranked';

const day = 24 * 60 * 60_000;

/** A month of the circuit, and who its members are. */
export function charts(circuit: Circuit) {
  const members = membersOf(circuit);
  const days = lastDays(30, circuit);
  const start = circuit.now() - (days.length + 1) * day;
  const movements = movementsSince(start, circuit).map((movement) => ({
    ...movement,
    at: movement.createdAt,
  }));
  const sales = salesSince(start, circuit).filter((sale) => days.includes(sale.day));
  const movementsOn = perDay(movements);
  const ordersOn = perDay(sales);
  const commissionsOn = perDay(movements, ({ kind, points }) => (kind === 'commission' ? Number(points) : 0));
  const joinedOn = perDay(members.map(({ joinedAt }) => ({ at: joinedAt })));
  let joined = 0;
  const stories = shopsOf(circuit).flatMap(({ id }) => storiesOf(id, circuit));
  const films = stories.filter(({ contentType }) => contentType === 'video').length;
  return {
    users: {
      age: ages.map((label) => ({
        label,
        value: members.filter((one) => trait(one, ages) === label).length,
      })),
      cities: ranked(members, (one) => trait(one, cities)),
    },
    network: {
      growth: days.map((date) => {
        joined += joinedOn(date);
        return { date, cumulative: joined };
      }),
      status: ranked(members, ({ status }) => statuses[status]),
    },
    finance: {
      flow: days.map((date) => ({
        date,
        movements: movementsOn(date),
        commissions: commissionsOn(date),
        orders: ordersOn(date),
      })),
      volumeByPv: ranked(
        sales.filter(isSold),
        ({ order }) => shopOf(circuit, order.storeId).name,
        ({ order }) => order.money.amountMinor / 100,
      ),
    },
    content: {
      stories: [
        { label: 'Visualizzazioni', value: stories.reduce((sum, { views }) => sum + views.size, 0) },
        { label: 'Reazioni', value: stories.reduce((sum, { reactions }) => sum + reactions.size, 0) },
      ],
      types: [
        { label: 'Foto', value: stories.length - films },
        { label: 'Video', value: films },
      ],
    },
  };
}

const statuses: Record<Member['status'], string> = {
  pending: 'In attesa',
  active: 'Attivi',
  inactive: 'Inattivi',
  suspended: 'Sospesi',
};

/** Whoever stands more often in these has more members. */
const ages = ['18-24', '25-34', '35-44', '45-54', '55+'];
const cities = [
  'Liège',
  'Liège',
  'Liège',
  'Liège',
  'Seraing',
  'Seraing',
  'Herstal',
  'Ans',
  'Verviers',
  'Huy',
];

/** What no profile of the town tells: always the same for a member. */
function trait({ id }: Member, values: string[]): string {
  return values[Number.parseInt(id.slice(0, 8), 16) % values.length] as string;
}
