import type { Circuit } from '../../machine/call';
import { type Command, nextKey } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { isOpen, type Run, runView } from '../../town/deliveries';
import { activeDriver, activeDrivers, drivenStores } from '../../town/drivers';
import { operatedStores } from '../../town/staff';
import type { Store } from '../../town/stores';
import { isFor, operates, runsAt } from './runs';

const month = 30 * 24 * 60 * 60_000;

/** Where somebody works deliveries, and what the service offers there. */
export function context({ person, circuit }: Command) {
  const operated = operatedStores(person, circuit);
  const served = [...operated, ...drivenStores(person, circuit)];
  return {
    actorId: person.userId,
    requestKey: nextKey(circuit, `delivery ${person.userId}`),
    merchants: named(served, circuit),
    operationsMerchants: named(operated, circuit),
    ticketAI: true,
    deliveryProof: true,
  };
}

function named(stores: Store[], circuit: Circuit) {
  return circuit.stores.filter((store) => stores.includes(store)).map(({ id, name }) => ({ id, name }));
}

/** The runs of a store: all for who works there; for a driver the free ones, and their own. */
export function queue({ person, body, circuit }: Command<{ merchantId: string }>) {
  const { merchantId } = body;
  const driver = activeDriver(person.userId, merchantId, circuit);
  const canManage = operates(person, merchantId, circuit);
  need(driver || canManage, 'FORBIDDEN');
  if (driver) driver.lookedAt = circuit.now();

  const since = circuit.now() - month;
  const isListed = (run: Run) =>
    (isOpen(run) || (run.deliveredAt ?? 0) > since) && (canManage || isFor(person.userId, run));
  return {
    isDriver: driver !== undefined,
    canManage,
    drivers: activeDrivers(merchantId, circuit).flatMap(({ userId, name }) =>
      userId ? { user_id: userId, display_name: name } : [],
    ),
    deliveries: runsAt(merchantId, circuit).filter(isListed).map(runView),
  };
}
