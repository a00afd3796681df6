import type { GraphLayout } from '#/wallet/networkTree';
import type { Box } from './window';

export const nodeSize = { width: 128, height: 56 };

/** A strip begins and ends at one of these, so that most moves of the frame leave it as it is. */
const stretch = 300;

/** The lines between two rows of the graph, as far as they are seen. */
export type Lines = { top: number; left: number; width: number; height: number; path: string };

/**
 * The curves from the parents to their children, a strip for each row: the phone paints a picture as large as what
 * it is given, and the whole graph would be a picture of hundreds of thousands of points.
 */
export function graphLines({ positions, width }: GraphLayout, seen: Box): Lines[] {
  const { top: above, bottom } = seen;
  const left = Math.max(0, Math.floor(seen.left / stretch) * stretch);
  const right = Math.min(width, Math.ceil(seen.right / stretch) * stretch);
  const byId = new Map(positions.map((position) => [position.node.id, position]));
  const rows = new Map<number, Lines>();
  for (const { x, y, parent } of positions) {
    const over = parent === null ? undefined : byId.get(parent);
    if (!over) continue;
    const top = over.y + nodeSize.height;
    const isSeen = Math.max(x, over.x) > left && Math.min(x, over.x) < right && y > above && top < bottom;
    if (!isSeen) continue;
    const height = y - top;
    const row = rows.get(top) ?? { top, left, width: right - left, height, path: '' };
    const [from, to, middle] = [over.x - left, x - left, height / 2];
    row.path += `M${from} 0C${from} ${middle} ${to} ${middle} ${to} ${height}`;
    rows.set(top, row);
  }
  return [...rows.values()];
}
