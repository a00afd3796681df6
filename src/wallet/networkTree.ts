import type { NetworkDashboard, NetworkMatrixEntry } from '#/member/networkFormat';

type Person = Pick<NetworkMatrixEntry, 'id' | 'name' | 'status' | 'childCount' | 'branchCount'>;
type Qualification = NonNullable<NetworkMatrixEntry['qualification']>;

/** Somebody in a network drawn from the top: the member at level 0, or whoever else is its root. */
export type NetworkTreeNode = Omit<Person, 'status'> & {
  status?: Person['status'];
  level: number;
  qualification?: Qualification;
  avatarUrl?: string;
  /** By their places, whoever has none last. */
  children: string[];
};

type Tree<Node> = ReadonlyMap<string, Node>;

const known = new WeakMap<NetworkDashboard, Tree<NetworkTreeNode>>();

/** The member and everybody in the five levels below; empty for somebody outside the circuit. */
export function networkTree(dashboard: NetworkDashboard): Tree<NetworkTreeNode> {
  // Several parts of a screen stand on it, and it can hold thousands of people.
  const tree = known.get(dashboard) ?? treeOf(dashboard);
  known.set(dashboard, tree);
  return tree;
}

function treeOf(dashboard: NetworkDashboard): Tree<NetworkTreeNode> {
  const tree = new Map<string, NetworkTreeNode>();
  if (dashboard.state !== 'ready') return tree;
  const { memberId, name, memberStatus, career, matrix } = dashboard;
  const member = { ...dashboard, id: memberId, name, status: memberStatus, level: 0 };
  tree.set(memberId, node({ ...member, qualification: dashboard.qualification ?? career.level }));
  for (const person of matrix) tree.set(person.id, node(person));

  const below = new Map<NetworkTreeNode, NetworkMatrixEntry[]>();
  for (const person of matrix) {
    const parent = tree.get(person.parentId);
    if (parent?.level !== person.level - 1) continue;
    const siblings = below.get(parent);
    if (siblings) siblings.push(person);
    else below.set(parent, [person]);
  }
  for (const [parent, people] of below) parent.children = people.sort(byPlace).map(({ id }) => id);
  return tree;
}

type Source = Omit<NetworkTreeNode, 'qualification' | 'avatarUrl' | 'children'> &
  Pick<NetworkMatrixEntry, 'qualification' | 'avatarUrl'>;

function node(source: Source): NetworkTreeNode {
  const { id, name, level, qualification, avatarUrl, status, childCount, branchCount } = source;
  return {
    id,
    name,
    level,
    qualification: qualification ?? undefined,
    avatarUrl: avatarUrl ?? undefined,
    status,
    childCount,
    branchCount,
    children: [],
  };
}

function byPlace(one: NetworkMatrixEntry, other: NetworkMatrixEntry): number {
  return (one.slot ?? 6) - (other.slot ?? 6) || byId(one, other);
}

/** Ids are hexadecimal, which every language sorts alike: the phone's own comparison by language is slow. */
export function byId(one: { id: string }, other: { id: string }): number {
  return one.id < other.id ? -1 : one.id > other.id ? 1 : 0;
}

/** What hangs together with the root through people of one qualification; "all" gives the tree itself. */
export function qualificationTree<Node extends NetworkTreeNode>(
  tree: Tree<Node>,
  rootId: string,
  qualification: 'all' | Qualification,
): Tree<Node> {
  if (qualification === 'all') return tree;
  const kept = new Map<string, Node>();
  const isKept = (id: string) => tree.get(id)?.qualification === qualification;

  function keep(id: string) {
    const found = tree.get(id);
    if (!found || !isKept(id)) return;
    const children = found.children.filter(isKept);
    kept.set(id, { ...found, children });
    children.forEach(keep);
  }
  keep(rootId);
  return kept;
}

/** Where a person is drawn: the middle of its width and its top, in points at scale 1. */
export type GraphPosition<Node = NetworkTreeNode> = {
  node: Node;
  x: number;
  y: number;
  /** Who is drawn above, or null for the root. */
  parent: string | null;
};

export type GraphLayout<Node = NetworkTreeNode> = {
  positions: GraphPosition<Node>[];
  width: number;
  height: number;
};

const leaf = { first: 80, apart: 148 };
const row = { first: 20, apart: 105, last: 85 };
const least = { width: 240, height: 180 };

/** Everybody below those who are `expanded`, each over the middle of their own children. */
export function graphLayout<Node extends NetworkTreeNode>(
  tree: Tree<Node>,
  rootId: string,
  expanded: ReadonlySet<string>,
): GraphLayout<Node> {
  const positions: GraphPosition<Node>[] = [];
  let leaves = 0;
  let { height } = least;

  function place(id: string, parent: string | null): number[] {
    const found = tree.get(id);
    if (!found) return [];
    const below = expanded.has(id) ? found.children.flatMap((child) => place(child, id)) : [];
    const x = below.length > 0 ? mean(below) : leaf.first + leaf.apart * leaves++;
    const y = row.first + row.apart * found.level;
    height = Math.max(height, y + row.last);
    positions.push({ node: found, x, y, parent });
    return [x];
  }
  place(rootId, null);
  return { positions, width: Math.max(least.width, leaf.apart * leaves), height };
}

function mean(numbers: number[]): number {
  return numbers.reduce((sum, number) => sum + number, 0) / numbers.length;
}
