import { useState } from 'react';
import { GraphDrawing } from '#/network/structure/GraphDrawing';
import { qualificationColours } from '#/network/structure/qualifications';
import { Scale, Tool } from '#/network/structure/StructureTools';
import type { Point } from '#/network/structure/window';
import { zooming } from '#/network/structure/zooming';
import { Chip } from '#/ui/Chip';
import { StyleSheet, Text, View } from '#/ui/kit';
import { SideRow } from '#/ui/SideRow';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, quietGround, radius, smallPrint, solid, space } from '#/ui/theme';
import { useLowScreen } from '#/ui/useLowScreen';
import { MemberBox } from './MemberBox';
import { type GraphFilter, graphQualifications, noQualification } from './networkGraph';
import type { NetworkGraph } from './useNetworkGraph';

type Props = {
  graph: NetworkGraph;
  scale: number;
  onScale(scale: number): void;
  isFull: boolean;
  onResize(): void;
  /** Where the drawing begins, unless at the top. */
  start?: Point;
};

const height = 480;

const filters: { key: GraphFilter; label: string; colour?: string }[] = [
  { key: 'all', label: 'Tutte le qualifiche' },
  ...graphQualifications.map((name) => ({ key: name, label: name, colour: qualificationColours[name] })),
];

/** The drawing, with what chooses whom it shows and how large. */
export function MatrixGraph({ graph, scale, onScale, isFull, onResize, start }: Props) {
  const { roots, rootId, isolatedId, filter, open, loading, layout, drawing, view } = graph;
  const { zoomIn, zoomOut } = zooming(scale, onScale);
  const [frame, setFrame] = useState({ width: 320, height });
  const isEmpty = layout.positions.length === 0;
  return (
    <>
      <SideRow>
        {roots.value?.map((root) => (
          <Chip
            key={root.memberId}
            look={rootLook}
            name={root.name}
            onPress={() => graph.pick(root)}
            role="radio"
            selected={root.memberId === rootId}
          />
        ))}
      </SideRow>
      <View style={styles.tools}>
        <Tool message="Riduci zoom" onPress={zoomOut} sign="−" />
        <Scale scale={scale} />
        <Tool message="Aumenta zoom" onPress={zoomIn} sign="+" />
        <Tool
          message={isFull ? 'Riduci rete' : 'Schermo intero rete'}
          onPress={onResize}
          sign={isFull ? '↙' : '↗'}
        />
        {isolatedId ? <TextLink message="Torna a root" onPress={() => graph.isolate()} /> : null}
      </View>
      <SideRow>
        {filters.map(({ key, label, colour }) => (
          <Chip
            key={key}
            look={tabLook(colour)}
            message={label}
            onPress={() => graph.choose(key)}
            role="radio"
            selected={key === filter}
          />
        ))}
      </SideRow>
      {isEmpty && !roots.loading ? (
        <Text
          message={
            filter === 'all' ? 'Nessun dato disponibile.' : 'Nessun dato disponibile per questa qualifica.'
          }
          style={prose}
        />
      ) : null}
      <GraphDrawing
        key={view}
        layout={layout}
        topId={isolatedId ?? rootId}
        view={{ scale, frame, onFrame: setFrame, fills: isFull, height, start, handle: drawing }}
      >
        {({ node, x, y }) => (
          <MemberBox
            isLoading={loading.has(node.id)}
            isOpen={open.has(node.id)}
            key={node.id}
            member={node}
            onIsolate={() => graph.isolate(node.id)}
            onToggle={() => graph.toggle(node.id)}
            x={x}
            y={y}
          />
        )}
      </GraphDrawing>
      <Legend isFull={isFull} />
    </>
  );
}

function Legend({ isFull }: { isFull: boolean }) {
  // There is no room then for more than the network itself.
  const isShort = useLowScreen() && isFull;
  return (
    <>
      <View style={styles.legend}>
        {graphQualifications.map((name) => (
          <Text key={name} style={[styles.mark, { color: qualificationColours[name] }]}>
            {['● ', name]}
          </Text>
        ))}
        <Text style={[styles.mark, { color: noQualification }]}>{['● ', 'Nessuna']}</Text>
      </View>
      {isShort ? null : (
        <Text
          message="Tocca un nodo per espandere il ramo, tieni premuto per isolarlo. Contorno oro: Player con punto vendita."
          style={smallPrint}
        />
      )}
    </>
  );
}

const tabLook = (colour?: string) => ({
  chip: {
    ...quietGround,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.l,
  } as const,
  text: { color: colour ?? colours.text, fontSize: font.small, fontWeight: '700' } as const,
  chosen: { chip: solid(colour ?? colours.accent), text: { color: '#fff' } },
  pressed: 0.8,
  off: 0.5,
});

/** Names of any length. */
const rootLook = { ...tabLook(), chip: { ...tabLook().chip, maxWidth: 180 } };

const styles = StyleSheet.create({
  tools: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap' },
  legend: { columnGap: space.m, flexDirection: 'row', flexWrap: 'wrap' },
  mark: { fontSize: 12, fontWeight: '700', lineHeight: 18 },
});
