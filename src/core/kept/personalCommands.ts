import { CommandFailure } from '../requests/confirmedCommand';
import { codeOf } from '../requests/errorText';
import { isTurnedAway } from '../requests/mayBeDone';
import type { CommandRules } from './commandRun';
import { type CommandStore, keptCommand } from './keptCommand';
import { keptValue } from './keptValue';
import { personalKey } from './personalKey';

/** The service itself refused it: neither was a token missing, nor may the same be taken the next time. */
export const isRefusedForGood = (failure: unknown): boolean =>
  failure instanceof CommandFailure && !failure.retryable && codeOf(failure) !== 'UNAUTHENTICATED';

/**
 * How a member's commands about themselves are kept. The service's own refusal lets one go, and so does a first
 * sending that never left the phone: nothing was done. What was sent before may have been carried out, whatever the
 * service says now of the person or of the moment.
 */
export const personalRules = {
  record: <Command>(command: Command) => command,
  isFinal(failure: unknown, again: boolean) {
    if (failure instanceof CommandFailure && failure.retryable) return false;
    return !again || (isRefusedForGood(failure) && !isTurnedAway(failure));
  },
  refused: 'goes',
  closing: 'any time',
  texts: {
    done: '',
    closed: '',
    unsaved: 'Impossibile salvare l’operazione sul telefono. Riprova.',
  },
} satisfies Partial<CommandRules<never, never, never>>;

/** Said where the phone kept another change than the one that was written since. */
export const partlySaved = {
  text: 'La modifica in attesa è stata salvata. Quello che hai scritto dopo è ancora da salvare.',
  kind: 'info',
} as const;

const areas = [
  'personal-address',
  'personal-meetup',
  'personal-profile',
  'personal-social',
  'personal-support',
] as const;

/** The keys of every command that an account may have left waiting on the phone. */
export const personalCommandKeys = (origin: string, accountId: string) =>
  areas.map((area) => personalKey(area, origin, accountId));

/** Where the phone keeps an account's command of one area until the service has answered. */
export function personalCommandStore<Command>(
  area: (typeof areas)[number],
  check: (value: unknown) => Command,
  most = 2000,
): (origin: string, accountId: string) => CommandStore<Command> {
  return (origin, accountId) => {
    const kept = keptValue<Command>(personalKey(area, origin, accountId), {
      parse: (text) => check(JSON.parse(text)),
      most,
      unreadable: 'goes',
    });
    return keptCommand(kept, 'OTHER_COMMAND_KEPT');
  };
}
