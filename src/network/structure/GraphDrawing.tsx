import type { ReactNode } from 'react';
import Svg, { Path } from 'react-native-svg';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, View } from '#/ui/kit';
import { unspoken } from '#/ui/unspoken';
import type { GraphLayout, GraphPosition, NetworkTreeNode } from '#/wallet/networkTree';
import { graphLines, type Lines, nodeSize } from './graphLines';
import type { DrawingProps } from './PersonTree';
import { WideDrawing } from './WideDrawing';
import type { Box } from './window';

type Props<Node extends NetworkTreeNode> = {
  layout: GraphLayout<Node>;
  /** Who stands at the top: the drawing begins there. */
  topId: string;
  view: DrawingProps['view'];
  /** Draws somebody. */
  children(position: GraphPosition<Node>): ReactNode;
};

/** People in a tree from the top down, joined by curves. */
export function GraphDrawing<Node extends NetworkTreeNode>({ layout, topId, view, children }: Props<Node>) {
  const { start = { x: xOf(layout, topId), y: 0 } } = view;
  return (
    <WideDrawing {...view} grip={0.5} message="Grafo della rete scorrevole" size={layout} start={start}>
      {(seen) => (
        <>
          {graphLines(layout, seen).map((lines) => (
            <Connections {...lines} key={lines.top} />
          ))}
          {layout.positions.filter(isIn(seen)).map(children)}
        </>
      )}
    </WideDrawing>
  );
}

export const xOf = ({ positions }: GraphLayout, id: string) =>
  positions.find(({ node }) => node.id === id)?.x ?? 0;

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
