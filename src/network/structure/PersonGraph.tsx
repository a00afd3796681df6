import { useLatest } from '#/core/screen/useLatest';
import { graphLayout } from '#/wallet/networkTree';
import { GraphDrawing, xOf } from './GraphDrawing';
import { GraphNode } from './GraphNode';
import type { DrawingProps } from './PersonTree';
import { toggled } from './useStructure';

/** The network from the top down, everybody over the middle of their people. */
export function PersonGraph({ people, onPerson, view }: DrawingProps) {
  const { tree, memberId, expanded, toggle } = people;
  const latest = useLatest(expanded);
  const layout = graphLayout(tree, memberId, expanded);

  /** Whoever is pressed stays under the finger, while others make room for their people. */
  function toggleInPlace(id: string) {
    const xWith = (ids: ReadonlySet<string>) => xOf(graphLayout(tree, memberId, ids), id);
    const now = latest.current;
    view.handle.current?.follow({ x: xWith(toggled(now, id)) - xWith(now), y: 0 });
    toggle(id);
  }

  return (
    <GraphDrawing layout={layout} topId={memberId} view={view}>
      {({ node, x, y }) => (
        <GraphNode
          isOpen={expanded.has(node.id)}
          key={node.id}
          node={node}
          onPerson={onPerson}
          onToggle={toggleInPlace}
          x={x}
          y={y}
        />
      )}
    </GraphDrawing>
  );
}
