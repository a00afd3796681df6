import Svg, { Path } from 'react-native-svg';
import { useLatest } from '#/core/screen/useLatest';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, View } from '#/ui/kit';
import { unspoken } from '#/ui/unspoken';
import { type GraphLayout, graphLayout } from '#/wallet/networkTree';
import { GraphNode } from './GraphNode';
import { graphLines, type Lines, nodeSize } from './graphLines';
import type { DrawingProps } from './PersonTree';
import { toggled } from './useStructure';
import { WideDrawing } from './WideDrawing';
import type { Box } from './window';

const xOf = ({ positions }: GraphLayout, id: string) => positions.find(({ node }) => node.id === id)?.x ?? 0;

/** The network from the top down, everybody over the middle of their people. */
export function PersonGraph({ people, onPerson, view }: DrawingProps) {
  const { tree, memberId, expanded, toggle } = people;
  const latest = useLatest(expanded);
  const layout = graphLayout(tree, memberId, expanded);
  const { handle, start = { x: xOf(layout, memberId), y: 0 } } = view;

  /** Whoever is pressed stays under the finger, while others make room for their people. */
  function toggleInPlace(id: string) {
    const xWith = (ids: ReadonlySet<string>) => xOf(graphLayout(tree, memberId, ids), id);
    const now = latest.current;
    handle.current?.follow({ x: xWith(toggled(now, id)) - xWith(now), y: 0 });
    toggle(id);
  }

  return (
    <WideDrawing {...view} grip={0.5} message="Grafo della rete scorrevole" size={layout} start={start}>
      {(seen) => (
        <>
          {graphLines(layout, seen).map((lines) => (
            <Connections {...lines} key={lines.top} />
          ))}
          {layout.positions.filter(isIn(seen)).map(({ node, x, y }) => (
            <GraphNode
              isOpen={expanded.has(node.id)}
              key={node.id}
              node={node}
              onPerson={onPerson}
              onToggle={toggleInPlace}
              x={x}
              y={y}
            />
          ))}
        </>
      )}
    </WideDrawing>
  );
}

function isIn({ left, right, top, bottom }: Box) {
  const half = nodeSize.width / 2;
  return ({ x, y }: { x: number; y: number }) =>
    x + half > left && x - half < right && y + nodeSize.height > top && y < bottom;
}

function Connections({ path, top, left, width, height }: Lines) {
  const { scheme } = useAppPreferences();
  const colour = scheme === 'light' ? '#b3bac7' : '#30343e';
  return (
    <View style={[styles.lines, { height, left, top, width }]}>
      <Svg {...unspoken} height={height} width={width}>
        <Path d={path} fill="none" stroke={colour} strokeWidth={1.25} />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({ lines: { pointerEvents: 'none', position: 'absolute' } });
