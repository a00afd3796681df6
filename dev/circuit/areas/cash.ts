import type { Call, Circuit, Reply, Resource } from '../machine/call';
import { nextKey } from '../machine/commands';
import { managedStores, workplaces } from '../town/staff';

/** The tills: who may sell where. */
export const cash: Resource = {
  paths: ['/api/mobile/v1/cash'],
  answer({ person, body }: Call, circuit: Circuit): Reply | null {
    if (!person || body.action !== 'context') return null;
    const open = [...managedStores(person, circuit), ...workplaces(person, circuit)];
    const merchants = circuit.stores
      .filter((store) => open.includes(store))
      .map(({ id, name }) => ({ id, name, minimumSpendMinor: 1_000, maximumSpendBps: 5_000 }));
    return {
      body: { actorId: person.userId, requestKey: nextKey(circuit, `cash ${person.userId}`), merchants },
    };
  },
};
