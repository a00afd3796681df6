import type { NetworkDashboard, NetworkMatrixEntry, NetworkPerson } from '#/member/networkFormat';

const places = [1, 2, 3, 4, 5];

export type NetworkPersonDetail = {
  person: NetworkPerson;
  /** Null for somebody outside the five levels. */
  matrix: NetworkMatrixEntry | null;
  /** The member invited them, as far as those were read. */
  personal: boolean;
  parent: NetworkMatrixEntry | null;
  parentIsSelf: boolean;
  /** Who stands below; null where the reading doesn't tell. */
  positions: { slot: number; person: NetworkMatrixEntry | null }[] | null;
};

/** What the member's network says of somebody; null when they are not in it. */
export function networkPersonDetail(dashboard: NetworkDashboard, id: string): NetworkPersonDetail | null {
  if (dashboard.state !== 'ready') return null;
  const { matrix: people, personal, memberId } = dashboard;
  const matrix = people.find((entry) => entry.id === id) ?? null;
  const invited = personal.find((entry) => entry.id === id);
  const person = matrix ?? invited;
  if (!person) return null;
  const below = people.filter(({ parentId }) => parentId === id);
  return {
    person,
    matrix,
    personal: invited !== undefined,
    parent: people.find((entry) => entry.id === matrix?.parentId) ?? null,
    parentIsSelf: matrix?.parentId === memberId,
    positions:
      matrix && matrix.level < 5
        ? places.map((slot) => ({ slot, person: below.find((entry) => entry.slot === slot) ?? null }))
        : null,
  };
}
