import type { NetworkTreeNode } from '#/wallet/networkTree';

type Tree = ReadonlyMap<string, NetworkTreeNode>;

export type TreeRow = {
  node: NetworkTreeNode;
  /** How many stand above it in the drawing. */
  depth: number;
  top: number;
  height: number;
  /** Why nobody is drawn below somebody who has people there. */
  note?: string;
};

/** Cards have heights of their own, so that those out of sight need not be drawn to know where the others stand. */
const card = 108;
const foot = 20;
export const rowGap = 8;

/** The cards one below the other: each person, then, if `expanded`, everybody below them. */
export function treeRows(tree: Tree, rootId: string, expanded: ReadonlySet<string>, isWhole: boolean) {
  const rows: TreeRow[] = [];
  let top = 0;
  function add(id: string, depth: number) {
    const node = tree.get(id);
    if (!node) return;
    const note = missingNote(node, isWhole);
    const height = card + (note ? foot : 0);
    rows.push({ node, depth, top, height, note });
    top += height + rowGap;
    if (expanded.has(id)) for (const child of node.children) add(child, depth + 1);
  }
  add(rootId, 0);
  return { rows, height: Math.max(0, top - rowGap) };
}

function missingNote({ children, childCount = 0, level }: NetworkTreeNode, isWhole: boolean) {
  if (children.length > 0 || childCount === 0) return undefined;
  if (level >= 5) return 'Figli oltre i cinque livelli visualizzati';
  return isWhole ? undefined : 'Figli esclusi dal filtro';
}
