import type { PointsAllocation } from '#/shop/service/orderPoints';

/** `value` × `parts` ÷ `whole`, rounded half up without a fraction on the way. */
export function portion(value: number, parts: number, whole: number): number {
  return Math.floor((2 * value * parts + whole) / (2 * whole));
}

/** Twentieths of the network's points, from the first level above the customer to the fifth. */
const levelParts = [6, 5, 3, 2, 4];

export type Sponsor = { id: string; status: string };

/** Who gets the network's points of a cashback: four for each of the customer's. */
export function allocate(cashback: number, customerId: string, sponsors: Sponsor[]): PointsAllocation[] {
  return levelParts.map((parts, place) => {
    const reason = reasonFor(sponsors[place], customerId);
    return {
      level: place + 1,
      points: portion(cashback * 4, parts, 20),
      destination: reason === 'active_parent' ? 'member' : 'admin_pool',
      reason,
    };
  });
}

function reasonFor(sponsor: Sponsor | undefined, customerId: string): PointsAllocation['reason'] {
  if (!sponsor) return 'missing_parent';
  if (sponsor.id === customerId) return 'self_commission';
  return sponsor.status === 'active' ? 'active_parent' : 'inactive_parent';
}
