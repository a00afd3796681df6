import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { memberOf } from '../../town/members';
import type { Person } from '../../town/people';
import { shopOf, shopsOf } from './shops';

const most = 200;
const day = 24 * 60 * 60_000;

/** The stores that somebody keeps at the top of the directory. */
export function followsOf({ person, circuit }: Command) {
  return { enabled: true, storeIds: [...followedBy(person, circuit)] };
}

export function follow(command: Command<{ storeId: string; follow: boolean }>) {
  const { person, body, circuit } = command;
  const followed = followedBy(person, circuit);
  const { id } = shopOf(circuit, body.storeId);
  need(!body.follow || followed.size < most, 'FOLLOW_LIMIT');
  if (body.follow) followed.add(id);
  else followed.delete(id);
  return followsOf(command);
}

/** Whoever has been a member for a while has a favourite already. */
function followedBy(person: Person, circuit: Circuit): Set<string> {
  return circuit.state(`follows ${person.userId}`, () => {
    const member = memberOf(person, circuit);
    const isSettled = member && circuit.now() - Date.parse(member.joinedAt) > day;
    return new Set(
      isSettled
        ? shopsOf(circuit)
            .slice(0, 1)
            .map(({ id }) => id)
        : [],
    );
  });
}
