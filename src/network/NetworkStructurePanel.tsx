import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import type { NetworkDashboard, ReadyNetwork } from '#/member/networkFormat';
import { FullPage } from '#/ui/FullPage';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Tabs } from '#/ui/Tabs';
import { TextLink } from '#/ui/TextLink';
import { prose, space } from '#/ui/theme';
import { NetworkSectionsPanel } from './NetworkSectionsPanel';
import { Legend } from './structure/Legend';
import { PersonGraph } from './structure/PersonGraph';
import { PersonTree } from './structure/PersonTree';
import { StructureTools } from './structure/StructureTools';
import { type Structure, useStructure } from './structure/useStructure';

type Props = {
  data: NetworkDashboard;
  onPerson(id: string): void;
  /** Where the map is read; without them there is none. */
  origin?: string;
  getToken?: GetToken;
  /** Whose map it is. */
  subject?: string;
};

/** The member's matrix, five wide and five deep. */
export function NetworkStructurePanel({ data, ...props }: Props) {
  if (data.state !== 'ready') return null;
  return <Matrix {...props} network={data} />;
}

const views = [
  { key: 'tree', label: 'Albero' },
  { key: 'graph', label: 'Grafo' },
  { key: 'map', label: 'Mappa' },
] as const;

type MatrixProps = Omit<Props, 'data'> & { network: ReadyNetwork };

function Matrix({ network, onPerson, ...map }: MatrixProps) {
  const structure = useStructure(network);
  const { view, show, isFull, resize } = structure;
  const panel = (
    <View style={[styles.panel, isFull && styles.full]}>
      <Tabs chosen={view} onChoose={show} tabs={views} />
      {view === 'map' ? <NetworkMap {...map} /> : <People onPerson={onPerson} structure={structure} />}
      {isFull ? <TextLink message="Chiudi schermo intero" onPress={resize} /> : null}
    </View>
  );
  if (!isFull) return panel;
  return (
    <FullPage appears="fade" onClose={resize}>
      {panel}
    </FullPage>
  );
}

function People({ structure, onPerson }: { structure: Structure } & Pick<Props, 'onPerson'>) {
  const { view, people, scale, start, drawing, isFull } = structure;
  const [frame, setFrame] = useState({ width: 320, height: 460 });
  const Drawing = view === 'tree' ? PersonTree : PersonGraph;
  return (
    <>
      <StructureTools structure={structure} />
      {people.tree.size === 0 ? (
        <Text message="Nessun dato disponibile per questa qualifica." style={prose} />
      ) : null}
      <Drawing
        key={`${view} of ${people.filter}`}
        onPerson={onPerson}
        people={people}
        view={{ scale, frame, onFrame: setFrame, fills: isFull, start, handle: drawing }}
      />
      <Legend isFull={isFull} />
    </>
  );
}

function NetworkMap({ origin, getToken, subject = '' }: Omit<Props, 'data' | 'onPerson'>) {
  if (!origin || !getToken) return <Text message="Mappa non disponibile." style={prose} />;
  return <NetworkSectionsPanel getToken={getToken} key={`${origin} ${subject}`} kind="map" origin={origin} />;
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  full: { flex: 1, padding: space.l },
});
