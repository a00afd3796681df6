import { cashRequestMessage } from '#/core/requests/commands';
import { Button } from '#/ui/Button';
import { Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { prose } from '#/ui/theme';
import { StoreChoice } from './StoreChoice';
import type { WorkStore } from './useWorkStore';

type Props = { work: WorkStore; onActivation(): void; onClose(): void };

/** Stands in for the workspace as long as there is nothing to show in it. */
export function WorkspaceWaiting({ work, onActivation, onClose }: Props) {
  const { busy, context, store, load } = work;
  return (
    <>
      <SectionHead onBack={onClose} title="Turni" />
      {work.hasSeveral ? <StoreChoice onChoose={load} work={work} /> : null}
      <WorkStoreState work={work} />
      {!busy && context?.operationsMerchants.length === 0 ? (
        // Whoever has asked to join a team sees there how the request stands.
        <Button message="Attivazione Team" onPress={onActivation} />
      ) : null}
      {busy ? null : <TextLink message="Riprova" onPress={() => load(store?.id)} />}
    </>
  );
}

/** How the reading of somebody's stores goes, in words. */
export function WorkStoreState({ work: { busy, context, failure } }: { work: WorkStore }) {
  return (
    <>
      {busy ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? <Notice message={cashRequestMessage(failure)} /> : null}
      {!busy && context?.operationsMerchants.length === 0 ? (
        <Text message="Nessun punto vendita operativo collegato a questo account." style={prose} />
      ) : null}
    </>
  );
}
