import type { Circuit } from '../../machine/call';
import type { Person } from '../../town/people';
import { need } from './refusal';
import { shopOf, shopsOf } from './shops';

const most = 200;

/** The stores that somebody keeps at the top of the directory; at first, the first. */
export function followsOf({ userId }: Person, circuit: Circuit) {
  const followed = circuit.state(`follows ${userId}`, () => new Set([shopsOf(circuit)[0]?.id]));
  return { enabled: true, storeIds: [...followed] };
}

export function follow(person: Person, storeId: string, wanted: boolean, circuit: Circuit) {
  const { storeIds } = followsOf(person, circuit);
  const { id } = shopOf(circuit, storeId);
  need(!wanted || storeIds.length < most, 'FOLLOW_LIMIT');
  const followed = circuit.state(`follows ${person.userId}`, () => new Set<string>());
  if (wanted) followed.add(id);
  else followed.delete(id);
  return followsOf(person, circuit);
}
