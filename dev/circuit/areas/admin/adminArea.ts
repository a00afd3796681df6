import type { Resource } from '../../machine/call';
import { type Command, commandArea } from '../../machine/commandArea';
import { need } from '../../machine/refusal';

// biome-ignore lint/suspicious/noExplicitAny: each action reads what its own client sends
type Actions = Record<string, (command: Command<any>) => unknown>;

/** An address of the administrators' console: anyone else is refused with `forbidden`. */
export function adminArea(name: string, forbidden: string, actions: Actions): Resource {
  const guarded = Object.entries(actions).map(([action, perform]) => [
    action,
    (command: Command) => {
      need(
        command.person.roles.some(({ kind }) => kind === 'administrator'),
        forbidden,
      );
      return perform(command);
    },
  ]);
  return commandArea(name, {
    context: ({ person }) => ({ actorId: person.userId }),
    ...Object.fromEntries(guarded),
  });
}
