import { createCircuit } from '../../machine/circuit';
import { balanceOf, bookEntry, movementsOf } from '../../town/ledger';
import { type Member, memberOf } from '../../town/members';
import { expirePromotions } from './promotions';

test('what was given on top of cashback leaves the wallet after sixty days, once', () => {
  const clock = { now: Date.parse('2027-03-30T12:00:00Z') };
  const circuit = createCircuit({ now: () => clock.now });
  const karim = memberOf(circuit.person('Karim Benali'), circuit) as Member;
  const before = balanceOf(karim, circuit);
  const gift = { kind: 'cashback', points: 100n, description: 'Bonus' };
  expirePromotions(circuit);
  bookEntry(karim, gift, circuit);
  for (const [days, left] of [
    [59, 100n],
    [2, 0n],
    [1, 0n],
  ] as const) {
    clock.now += days * 24 * 60 * 60_000;
    expirePromotions(circuit);
    expect(balanceOf(karim, circuit)).toBe(before + left);
  }
  expect(movementsOf(karim, circuit)[0]).toMatchObject({
    kind: 'expiry',
    createdAt: '2027-05-30T01:00:00.000Z',
  });
});
