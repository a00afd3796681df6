/*
 * Invents the purchases, transfers and point entries that a circuit starts with. Purchases are
 * generated once per process from the founders and kept with their dates as functions of the
 * present; each circuit then gets its own copies, dated and tied to its stores. Transfers and
 * entries are short tables, dated afresh at each call. Random draws come from fixed seeds, so
 * adding or reordering a draw changes whatever is drawn after it.
 */
import { pick, type Random, seeded, uuid } from '../../testing/random';
import { activeDays, type Founder, founders } from './firstMembers';
import type { Purchase, Side, Transfer } from './ledger';
import { people } from './people';
import type { Store } from './stores';

// What the circuit's two years brought before it began. It is thought up once, and dated when a circuit starts.

const minute = 60_000;
const day = 24 * 60 * minute;

/**
 * A purchase not yet tied to a circuit: the store is an index into the list of stores, and the
 * date is worked out from the circuit's present.
 */
type PastPurchase = Omit<Purchase, 'at' | 'merchantId' | 'merchantName'> & {
  store: number;
  at: (now: number) => number;
};

/**
 * Shared by the circuits of one process, so its items must not be changed; pastPurchases hands out
 * new objects.
 */
let known: PastPurchase[] | undefined;

/** Newest first. */
export function pastPurchases(stores: Store[], now: number): Purchase[] {
  known ??= thoughtUp(seeded(11));
  return known
    .map(({ store, at, ...purchase }) => {
      // Indexes run from 0 to 2, so at least three stores have to be passed in.
      const { id: merchantId, name: merchantName } = stores[store] as Store;
      return { ...purchase, merchantId, merchantName, at: at(now) };
    })
    .sort((one, other) => other.at - one.at);
}

function thoughtUp(random: Random): PastPurchase[] {
  const members = founders();
  const accounts = people.flatMap(({ memberId }) => memberId ?? []);
  const byId = new Map(members.map((member) => [member.id, member]));
  // Climbs parent by parent until it meets the top or runs out at the root. Nobody counts as below
  // themselves.
  const isBelow = ({ parentId }: Founder, top: string): boolean =>
    parentId === top || (parentId !== null && isBelow(byId.get(parentId) as Founder, top));
  const sophie = people.find(({ name }) => name === 'Sophie Lambert')?.memberId as string;
  const giulia = people.find(({ name }) => name === 'Giulia Ferrari')?.memberId as string;

  /** How many days go by between somebody's orders, more or less. */
  function pause(member: Founder): number {
    // Checked first, so an account in Sophie's branch still orders often. The others there pause
    // about 400 days, against 26 elsewhere.
    if (accounts.includes(member.id)) return 6;
    return isBelow(member, sophie) ? 400 : 26;
  }

  const buyers = members.filter(({ purchased }) => purchased);
  // Minutes ago, not days: three recent orders from each of the two branches, by active buyers.
  // Each branch needs at least one of those to pick from.
  const ofToday = [giulia, sophie].flatMap((top) => {
    const below = buyers.filter((member) => member.status === 'active' && isBelow(member, top));
    return [78, 41, 14].map((ago) => ({ ago, buyer: pick(random, below).id }));
  });
  for (const { id: buyer, status } of buyers) {
    if (accounts.includes(buyer) && status === 'active') ofToday.push({ ago: 95, buyer });
  }

  const purchases = buyers.flatMap((member) => {
    const times: PastPurchase['at'][] = [];
    // Somebody inactive gets no order once the countdown reaches activeDays; for the others it
    // runs on to yesterday.
    const last = member.status === 'inactive' ? activeDays : 1;
    let days = member.daysAgo * (0.9 + random() * 0.1);
    while (days > last) {
      const whole = Math.floor(days);
      // Drawn outside the function below, so that dating the same purchase again gives the same
      // hour. A draw of 0.5 makes 15.25 hours, which is 15:15 UTC on that day.
      const inOpeningHours = (10 + random() * 10.5) * 60 * minute;
      times.push((now) => Math.floor(now / day - whole) * day + inOpeningHours);
      // A draw of 0.5 moves on by exactly the pause; others by anything from nothing to nearly
      // twice as much.
      const next = days - pause(member) * 2 * random();
      // Nobody is active who has bought nothing for so long.
      const lapses = member.status === 'active' && days > activeDays && next <= last;
      // An active member whose next step would jump over the whole active period is set down in
      // the middle of it, for one more order.
      days = lapses ? activeDays / 2 : next;
    }
    for (const { ago, buyer } of ofToday) if (buyer === member.id) times.push((now) => now - ago * minute);
    return withPoints(member.id, times, random);
  });
  // In order already, each circuit has little to sort.
  return purchases.sort((one, other) => other.at(Date.now()) - one.at(Date.now()));
}

/** Whoever orders saves up the cashback, and now and then pays with it. */
function withPoints(buyerId: string, times: PastPurchase['at'][], random: Random): PastPurchase[] {
  let saved = 0;
  return times.map((at) => {
    const grossMinor = Math.round(1_000 + random() * 4_600);
    // The second draw happens only with 300 points or more, so changing that limit also shifts the
    // draws that follow.
    const spends = saved >= 300 && random() < 0.4;
    // At most half the price and never more than is saved, so the balance cannot go negative. With
    // 500 saved and a price of 3,000, all 500 are spent, 2,500 is paid, cashback is 125 and 125
    // remain saved.
    const pointsSpent = spends ? Math.min(saved, Math.floor(grossMinor / 2)) : 0;
    const amountMinor = grossMinor - pointsSpent;
    const cashback = Math.round(amountMinor * 0.05);
    saved += cashback - pointsSpent;
    const id = uuid(random);
    const store = Math.floor(random() * 3);
    const number = id.slice(0, 8).toUpperCase();
    return { id, number, buyerId, store, at, amountMinor, pointsSpent, cashback, bonus: 0 };
  });
}

/**
 * The cast hides a miss: names in the tables below must match those in people exactly.
 */
const memberId = (name: string) => people.find((person) => person.name === name)?.memberId as string;

/** Friends who square up over a pizza, newest first. */
const transfers: [sender: string, recipient: string, points: number, daysAgo: number][] = [
  ['Luca Moretti', 'Giulia Ferrari', 450, 2],
  ['Giulia Ferrari', 'Marco Esposito', 1_200, 9],
  ['Giulia Ferrari', 'Luca Moretti', 300, 23],
  ['Sophie Lambert', 'Giulia Ferrari', 2_000, 41],
  ['Giulia Ferrari', 'Karim Benali', 500, 66],
  ['Giulia Ferrari', 'Luca Moretti', 750, 118],
  ['Marco Esposito', 'Giulia Ferrari', 1_000, 205],
  ['Giulia Ferrari', 'Sophie Lambert', 640, 372],
];

export function pastTransfers(now: number): Transfer[] {
  const random = seeded(17);
  return transfers.map(([sender, recipient, points, daysAgo]) => ({
    id: uuid(random),
    senderId: memberId(sender),
    recipientId: memberId(recipient),
    points: BigInt(points),
    at: now - daysAgo * day - 47 * minute,
  }));
}

type Row = [
  name: string,
  direction: 'credit' | 'debit',
  kind: string,
  points: number,
  days: number,
  why: string,
];

/**
 * Points are positive throughout; the direction says whether they come or go. Days may be
 * fractions, and the rows need not be in order of date.
 */
const entries: Row[] = [
  ['Giulia Ferrari', 'credit', 'cashback', 50, 16, 'Recensione'],
  ['Giulia Ferrari', 'debit', 'expiry', 180, 31, 'Punti promozionali scaduti'],
  ['Giulia Ferrari', 'credit', 'cashback', 180, 91.2, 'Premio di stagione'],
  ['Giulia Ferrari', 'credit', 'reversal', 600, 74, 'Ordine annullato dal negozio'],
  ['Giulia Ferrari', 'credit', 'point_purchase', 10_000, 160, 'Pacchetto da 100 euro'],
  ['Giulia Ferrari', 'credit', 'admin_adjustment', 250, 290, 'Premio del primo anno'],
];

/** Everybody with an account once bought a packet of points. */
export function pastEntries(now: number): Side[] {
  const random = seeded(19);
  // Matched by id here but looked up by name below, so a founder with an account must bear the
  // same name in both places. The packet is dated half a day after joining.
  const packets = founders()
    .filter(({ id }) => people.some((person) => person.memberId === id))
    .map(({ name, daysAgo }): Row => {
      return [name, 'credit', 'point_purchase', 5_000, daysAgo - 0.5, 'Pacchetto da 50 euro'];
    });
  return [...entries, ...packets].map(([name, direction, kind, points, days, description]) => ({
    id: uuid(random),
    memberId: memberId(name),
    direction,
    kind,
    points: BigInt(points),
    description,
    at: now - days * day,
  }));
}
