import { ActivityIndicator } from '#/ui/kit';
import { SectionHead } from '#/ui/SectionHead';

type Props = { title: string; busy: boolean; onBack(): void; onRead?(): void };

/** Names a page, and tells beside the name that it is at work: nothing below moves for that. */
export function DeskHead(head: Props) {
  return (
    <SectionHead {...head}>
      {head.busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
    </SectionHead>
  );
}
