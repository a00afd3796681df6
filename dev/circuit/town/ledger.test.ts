import type { Circuit } from '../machine/call';
import { createCircuit } from '../machine/circuit';
import { balanceOf, bookPurchase, movementsOf, purchasesOf, transferPoints } from './ledger';
import { branchBelow, type Member, memberOf, membersOf, sponsorsOf } from './members';

const named = (circuit: Circuit, name: string) => memberOf(circuit.person(name), circuit) as Member;

test('nobody ever spent more than they had, and every movement names a cause that is there', () => {
  const circuit = createCircuit();
  const purchases = new Map(purchasesOf(circuit).map((purchase) => [purchase.id, purchase]));
  for (const person of circuit.people.filter(({ memberId }) => memberId)) {
    const member = named(circuit, person.name);
    const levels = new Map(
      branchBelow(member.id, circuit, 5).map((placed) => [placed.member.id, placed.level]),
    );
    const movements = movementsOf(member, circuit);
    expect(new Set(movements.map(({ id }) => id)).size).toBe(movements.length);
    let balance = 0n;
    const wrong = movements.toReversed().filter(({ direction, points, ...movement }) => {
      balance += direction === 'credit' ? points : -points;
      const buyerId = purchases.get(movement.orderId ?? '')?.buyerId;
      const isCaused =
        movement.kind === 'commission'
          ? movement.level === 0 || levels.get(buyerId as string) === movement.level
          : buyerId === member.id || movement.transferId || movement.description;
      return balance < 0n || !isCaused;
    });
    expect(wrong).toEqual([]);
    expect(balanceOf(member, circuit)).toBe(balance);
  }
});

test('an order pays its buyer and five levels above at once, whoever has looked at their wallet', () => {
  const circuit = createCircuit();
  const buyer = membersOf(circuit).find((member) => {
    const sponsors = sponsorsOf(member, circuit);
    return sponsors.length === 5 && sponsors.every(({ status }) => status === 'active');
  }) as Member;
  const sponsors = sponsorsOf(buyer, circuit);
  const before = sponsors.slice(0, 3).map((sponsor) => balanceOf(sponsor, circuit));
  const order = { number: 'A1B2C3D4', merchantId: 'vesuvio', merchantName: 'Pizzeria Vesuvio' };
  const money = { amountMinor: 2_000, pointsSpent: 0, cashback: 100, bonus: 25 };
  const id = '9f0c1d52-8a0e-4b7f-9c35-51d2e8a4f701';
  bookPurchase({ id, buyerId: buyer.id, at: circuit.now(), ...order, ...money }, circuit);

  expect(
    sponsors.slice(0, 3).map((sponsor, place) => balanceOf(sponsor, circuit) - (before[place] ?? 0n)),
  ).toEqual([120n, 100n, 60n]);
  const newest = [buyer, ...sponsors].map((member) => movementsOf(member, circuit)[0]);
  expect(newest.map((movement) => [movement?.orderId, movement?.points])).toEqual(
    [100n, 120n, 100n, 60n, 40n, 80n].map((points) => [id, points]),
  );
});

test('a transfer of any size moves points from one member to the other', () => {
  const circuit = createCircuit();
  const [giulia, luca] = [named(circuit, 'Giulia Ferrari'), named(circuit, 'Luca Moretti')];
  const before = balanceOf(luca, circuit);
  const points = 10n ** 37n;
  const { id } = transferPoints(giulia, luca, points, circuit);
  expect(balanceOf(luca, circuit) - before).toBe(points);
  expect(movementsOf(giulia, circuit)[0]).toMatchObject({ direction: 'debit', points, transferId: id });
  expect(movementsOf(luca, circuit)[0]).toMatchObject({ sourceName: 'Giulia Ferrari', transferId: id });
});

test('Sophie has as many people below her as five levels hold', () => {
  const circuit = createCircuit();
  const branch = branchBelow(named(circuit, 'Sophie Lambert').id, circuit, 5);
  const levels = [1, 2, 3, 4, 5].map((level) => branch.filter((placed) => placed.level === level).length);
  expect(levels).toEqual([5, 25, 125, 625, 3125]);
});
