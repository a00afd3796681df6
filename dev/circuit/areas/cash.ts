/*
 * Tells the till where somebody may sell, with the spending limits and the next request key.
 */
import { commandArea, nextKey } from '../machine/commandArea';
import { managedStores, workplaces } from '../town/staff';

/** The tills: who may sell where. */
export const cash = commandArea('cash', {
  context: ({ person, circuit }) => {
    const open = [...managedStores(person, circuit), ...workplaces(person, circuit)];
    // Filtering the town's stores lists one once, even if somebody both manages and works there.
    const merchants = circuit.stores
      .filter((store) => open.includes(store))
      .map(({ id, name }) => ({ id, name, minimumSpendMinor: 1_000, maximumSpendBps: 5_000 }));
    return { actorId: person.userId, requestKey: nextKey(circuit, `cash ${person.userId}`), merchants };
  },
});
