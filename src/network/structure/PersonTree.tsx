import type { RefObject } from 'react';
import { StyleSheet, View } from '#/ui/kit';
import { colours, space } from '#/ui/theme';
import { PersonCard } from './PersonCard';
import { rowGap, type TreeRow, treeRows } from './treeRows';
import type { People } from './useStructure';
import { type DrawingHandle, WideDrawing } from './WideDrawing';
import type { Point, Size } from './window';

export type DrawingProps = {
  people: People;
  onPerson(id: string): void;
  view: {
    scale: number;
    frame: Size;
    onFrame(frame: Size): void;
    /** Takes all the room there is. */
    fills: boolean;
    /** How high it is otherwise. */
    height?: number;
    /** Where the drawing begins, unless at the member. */
    start?: Point;
    handle: RefObject<DrawingHandle | null>;
  };
};

const indent = 14;
/** The frame reaches the screen's edges, and the cards stand below the rest of the page. */
const edge = space.l;
const corner = { x: 0, y: 0 };

/** The network as cards, everybody's people indented under them. */
export function PersonTree({ people, onPerson, view }: DrawingProps) {
  const { tree, memberId, expanded, filter, toggle } = people;
  const { rows, height } = treeRows(tree, memberId, expanded, filter === null);
  const { start = corner, frame } = view;
  const size = { width: frame.width, height };
  return (
    <WideDrawing {...view} grip={0} message="Albero della rete scorrevole" size={size} start={start}>
      {({ top, bottom }) =>
        rows
          .filter((row) => row.top < bottom && row.top + row.height > top)
          .map((row) => (
            <Row
              isOpen={expanded.has(row.node.id)}
              key={row.node.id}
              onPerson={onPerson}
              onToggle={toggle}
              row={row}
              width={frame.width}
            />
          ))
      }
    </WideDrawing>
  );
}

type RowProps = {
  row: TreeRow;
  width: number;
  isOpen: boolean;
  onPerson(id: string): void;
  onToggle(id: string): void;
};

function Row({ row: { node, depth, top, height, note }, width, ...card }: RowProps) {
  return (
    <View style={[styles.row, { height, paddingLeft: edge + depth * indent, top, width }]}>
      {Array.from({ length: depth }, (_, line) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place
        <View key={line} style={[styles.line, { left: edge + line * indent + indent / 2 }]} />
      ))}
      <PersonCard {...card} node={node} note={note} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { left: 0, paddingRight: edge, position: 'absolute' },
  line: { borderColor: colours.line, borderLeftWidth: 1, bottom: 0, position: 'absolute', top: -rowGap },
});
