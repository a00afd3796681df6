import { useState } from 'react';
import type { Point } from '#/network/structure/window';
import { Card, Heading } from '#/ui/Card';
import { FullPage } from '#/ui/FullPage';
import { InSight } from '#/ui/InSight';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { prose, space } from '#/ui/theme';
import type { Account } from '../useToolReading';
import { genealogyMessage } from './genealogy';
import { MatrixGraph } from './MatrixGraph';
import { useNetworkGraph } from './useNetworkGraph';

/** The sponsor matrix drawn from the top down, below one of its roots. */
export function NetworkGraphAdmin(account: Account) {
  const graph = useNetworkGraph(account);
  const [scale, setScale] = useState(1);
  const [isFull, setFull] = useState(false);
  /** Where the drawing stood when it changed its frame. */
  const [start, setStart] = useState<{ of: string; at: Point }>();
  const { roots, drawing, view } = graph;
  const failure = graph.failure ?? roots.failure;

  function resize() {
    const at = drawing.current?.held();
    setStart(at && { of: view, at });
    setFull(!isFull);
  }

  const refusal = failure ? <Failure message={message(failure)} onRetry={graph.retry} /> : null;
  const shown = roots.value?.length ? (
    <MatrixGraph
      graph={graph}
      isFull={isFull}
      onResize={resize}
      onScale={setScale}
      scale={scale}
      start={start?.of === view ? start.at : undefined}
    />
  ) : null;
  return (
    <>
      <Heading message="Mappa rete" />
      {roots.loading && !roots.value ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {refusal && !isFull ? <InSight>{refusal}</InSight> : null}
      {roots.value?.length === 0 ? (
        <Card>
          <Text message="Nessuna radice disponibile." style={prose} />
        </Card>
      ) : null}
      {isFull ? (
        <FullPage appears="fade" onClose={resize}>
          <View style={styles.full}>
            {refusal}
            {shown}
            <TextLink message="Chiudi schermo intero" onPress={resize} />
          </View>
        </FullPage>
      ) : (
        shown
      )}
    </>
  );
}

const message = genealogyMessage('Mappa rete non ancora disponibile.');

const styles = StyleSheet.create({
  full: { flex: 1, gap: space.s, paddingHorizontal: space.l, paddingVertical: space.m },
});
