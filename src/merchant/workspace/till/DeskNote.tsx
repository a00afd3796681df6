import { Notice } from '#/ui/Notice';
import type { Note } from './cashDesk';

/** Above the button that it answers: below, a small phone would hide it. */
export function DeskNote({ note }: { note?: Note }) {
  return <Notice kind={note?.kind} message={note?.message ?? ''} />;
}
