import type { CommandRules } from '#/core/kept/commandRun';
import { keptCommand } from '#/core/kept/keptCommand';
import { keptValue } from '#/core/kept/keptValue';
import { personalKey } from '#/core/kept/personalKey';
import { CommandFailure } from '#/core/requests/confirmedCommand';
import { codeOf } from '#/core/requests/errorText';
import { meetupCommand } from './meetupCommands';
import { keptFriendCommand } from './socialCommands';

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

/** Where the phone keeps an account's command until the service has answered: one to a friend, one about a meet-up. */
export const friendCommandStore = storeOf('personal-social', keptFriendCommand);
export const meetupCommandStore = storeOf('personal-meetup', meetupCommand);

function storeOf<Command>(area: string, check: (value: unknown) => Command) {
  return (origin: string, accountId: string) => {
    const kept = keptValue<Command>(personalKey(area, origin, accountId), {
      parse: (text) => check(JSON.parse(text)),
      most: 2000,
      unreadable: 'goes',
    });
    return keptCommand(kept, 'OTHER_COMMAND_KEPT');
  };
}
