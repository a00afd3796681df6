import { type DriverDecision, driverLifecycleCommand } from '#/roles/driverCommands';
import { type Call, type Circuit, type Reply, type Resource, refuse } from '../machine/call';
import { mistaken, nextKey, once } from '../machine/commands';
import { bindingOf, changed, type Driver, drivenStores, driversOf, driverView } from '../town/drivers';
import type { Person } from '../town/people';
import { managedStores, workplaces } from '../town/staff';
import type { Store } from '../town/stores';

/** The stores whose deliveries somebody works, and their drivers for whoever runs the store. */
export const delivery: Resource = {
  paths: ['/api/mobile/v1/delivery'],
  answer(call: Call, circuit: Circuit): Reply | null {
    const { person, body } = call;
    if (!person) return null;
    if (body.action === 'context') return { body: context(person, circuit) };
    if (body.action !== 'driverRoster' && body.action !== 'driverLifecycle') return null;

    const refusal = mistaken(call);
    if (refusal) return refusal;
    if (!managedStores(person, circuit).some((store) => store.id === body.merchantId)) {
      return refuse(403, 'FORBIDDEN');
    }
    if (body.action === 'driverRoster') return roster(person, body, circuit);
    try {
      driverLifecycleCommand(body, true);
    } catch (error) {
      return refuse(400, (error as Error).message);
    }
    return once(call, circuit, () => decide(call.body, circuit));
  },
};

function context(person: Person, circuit: Circuit) {
  const operations = [...managedStores(person, circuit), ...workplaces(person, circuit)];
  const served = [...operations, ...drivenStores(person, circuit)];
  return {
    actorId: person.userId,
    requestKey: nextKey(circuit, `delivery ${person.userId}`),
    merchants: named(served, circuit),
    operationsMerchants: named(operations, circuit),
    ticketAI: true,
    deliveryProof: true,
  };
}

function named(stores: Store[], circuit: Circuit) {
  return circuit.stores.filter((store) => stores.includes(store)).map(({ id, name }) => ({ id, name }));
}

function roster(
  person: Person,
  { merchantId, limit, cursor }: { merchantId: string; limit: number; cursor?: string },
  circuit: Circuit,
): Reply {
  const drivers = driversOf(circuit).filter((driver) => driver.merchantId === merchantId);
  const from = Number(cursor ?? 0);
  const to = from + limit;
  const complete = to >= drivers.length;
  return {
    body: {
      actorId: person.userId,
      merchantId,
      enabled: true,
      drivers: drivers.slice(from, to).map((driver) => driverView(driver, decisions(driver))),
      complete,
      nextCursor: complete ? null : String(to),
    },
  };
}

function decisions({ status, userId }: Driver): string[] {
  if (!userId) return [];
  if (status === 'pending') return ['approve', 'reject'];
  return status === 'approved' ? ['remove'] : [];
}

const outcomes = { approve: 'approved', reject: 'rejected', remove: 'removed' } as const;

function decide(command: DriverDecision, circuit: Circuit): Reply {
  const { merchantId, driverUserId, decision } = command;
  const driver = driversOf(circuit).find(
    (candidate) => candidate.merchantId === merchantId && candidate.userId === driverUserId,
  );
  if (!driver) return refuse(404, 'DRIVER_ROSTER_CHANGED');
  if (command.expectedBinding !== bindingOf(driver)) return refuse(409, 'DRIVER_BINDING_CHANGED');
  if (command.expectedRevision !== driver.revision) return refuse(409, 'DRIVER_LIFECYCLE_CHANGED');
  if (!decisions(driver).includes(decision)) return refuse(409, 'DRIVER_STATE_CONFLICT');

  changed(driver, { status: outcomes[decision], declaredOnline: false });
  return {
    body: {
      merchantId,
      userId: driverUserId,
      requestKey: command.requestKey,
      action: decision,
      revision: driver.revision,
      declaredOnline: false,
      applicationSubmitted: false,
      status: driver.status,
    },
  };
}
