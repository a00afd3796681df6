import type { CommandRules } from '#/core/kept/commandRun';
import { CommandFailure } from '#/core/requests/confirmedCommand';
import { codeOf } from '#/core/requests/errorText';

/**
 * How the commands of friends and meet-ups are kept. Only the service's own refusal lets one go by itself: without
 * a token nothing was sent, and what was sent before may have been carried out.
 */
export const keptRules = {
  record: <Command>(command: Command) => command,
  isFinal: (failure) =>
    failure instanceof CommandFailure && !failure.retryable && codeOf(failure) !== 'UNAUTHENTICATED',
  refused: 'goes',
  closing: 'any time',
  texts: {
    done: '',
    unread: '',
    closed: '',
    unsaved: 'Impossibile salvare l’operazione sul telefono. Riprova.',
  },
} satisfies Partial<CommandRules<never, never, never>>;
