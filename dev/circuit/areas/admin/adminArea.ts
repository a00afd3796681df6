import type { Resource } from '../../machine/call';
import { type Command, commandArea } from '../../machine/commandArea';
import { need } from '../../machine/refusal';

// biome-ignore lint/suspicious/noExplicitAny: each action reads what its own client sends
type Actions = Record<string, (command: Command<any>) => unknown>;

/**
 * What an address of the administrators' console does for one tool or several: anyone else is refused with
 * `forbidden`. Several of these may share an address.
 */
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
  const known = {
    context: ({ person }: Command) => ({ actorId: person.userId }),
    ...Object.fromEntries(guarded),
  };
  const area = commandArea(name, known);
  return {
    ...area,
    answer: (call, circuit) => (Object.hasOwn(known, call.body?.action) ? area.answer(call, circuit) : null),
  };
}
