/*
 * Keeps the matrix as a flat map from id to member, where each member lists the ids directly
 * below, and derives the drawing from it. Readings enter through `withChildren`, which doesn't
 * alter the map it is given; `graphOf` then cuts out one branch, applies the qualification and
 * hands the rest to the layout.
 */
import { type Qualification, qualificationColours } from '#/network/structure/qualifications';
import { type GraphLayout, graphLayout, type NetworkTreeNode, qualificationTree } from '#/wallet/networkTree';
import type { GenealogyNode } from './genealogy';

/** Somebody in the drawing. */
export type GraphMember = NetworkTreeNode & {
  /** Has a store. */
  owner: boolean;
};

export type GraphMembers = ReadonlyMap<string, GraphMember>;

export function graphMember(member: GenealogyNode, level: number): GraphMember {
  const { memberId, name, active, children, qualification, isOwner } = member;
  return {
    id: memberId,
    name,
    level,
    status: active ? 'active' : 'inactive',
    childCount: children,
    qualification: (qualification ?? undefined) as Qualification | undefined,
    children: [],
    owner: isOwner,
  };
}

/** Enters who stands directly below somebody. */
export function withChildren(members: GraphMembers, id: string, children: GenealogyNode[]): GraphMembers {
  const parent = members.get(id);
  if (!parent) return members;
  const next = new Map(members);
  // Each child comes in with an empty list of its own, so entering the same people twice would cut
  // off whoever was already known below them.
  for (const child of children) next.set(child.memberId, graphMember(child, parent.level + 1));
  return next.set(id, { ...parent, children: children.map(({ memberId }) => memberId) });
}

/** Somebody and everybody below, with the levels counted from there. */
export function focusNodes<Node extends NetworkTreeNode>(
  nodes: ReadonlyMap<string, Node>,
  topId: string,
): Map<string, Node> {
  const focused = new Map<string, Node>();
  function add(id: string, level: number) {
    const node = nodes.get(id);
    // An unknown id adds nothing, so an unknown top gives an empty map. An id met twice is entered
    // once, which also ends a loop.
    if (!node || focused.has(id)) return;
    // The copy takes the new level; the node in `nodes` keeps the one counted from the root.
    focused.set(id, { ...node, level });
    for (const child of node.children) add(child, level + 1);
  }
  add(topId, 0);
  return focused;
}

export const graphQualifications = ['Direttore', 'Manager', 'Leader', 'Promotore'] as const;
export type GraphFilter = 'all' | (typeof graphQualifications)[number];

export const noQualification = '#7f8796';

export function graphColour({ qualification }: NetworkTreeNode): string {
  // Looking the name up in the list also covers a missing or unlisted qualification, which gets
  // `noQualification`.
  const known = graphQualifications.find((name) => name === qualification);
  return known ? qualificationColours[known] : noQualification;
}

export type Shown = {
  members: GraphMembers;
  /** Whose matrix it is, and whose branch alone is drawn. */
  rootId: string;
  isolatedId?: string;
  filter: GraphFilter;
  open: ReadonlySet<string>;
};

/** Where everybody stands who is to be drawn. */
export function graphOf({ members, rootId, isolatedId, filter, open }: Shown): GraphLayout<GraphMember> {
  const topId = isolatedId ?? rootId;
  return graphLayout(qualificationTree(focusNodes(members, topId), topId, filter), topId, open);
}
