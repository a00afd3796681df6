import { type DriverCommand, driverLifecycleCommand } from '#/roles/driverCommands';
import { type Call, type Circuit, type Reply, type Resource, refuse } from '../machine/call';
import { mistaken, once } from '../machine/commands';
import { changed, type Driver, driverCapabilities, driversOf, driverView, newDriver } from '../town/drivers';
import type { Person } from '../town/people';

/** A driver's own side: where the person drives, and the commands about it. */
export const driverSelf: Resource = {
  paths: ['/api/mobile/v1/driver-self'],
  answer(call: Call, circuit: Circuit): Reply | null {
    const { person, body } = call;
    if (!person) return null;
    const refusal = mistaken(call);
    if (refusal) return refusal;
    if (body.action === 'context') return { body: context(person, circuit) };

    const store = circuit.stores.find(({ id, delivers }) => delivers && id === body.merchantId);
    if (!store) return refuse(404, 'DRIVER_STATE_CONFLICT');
    const driver = registration(person, store.id, circuit);
    if (body.action === 'status') return { body: driverView(driver, allowed(driver, person)) };

    try {
      driverLifecycleCommand(body);
    } catch (error) {
      return refuse(400, (error as Error).message);
    }
    return once(call, circuit, () => perform(body, driver, person, circuit));
  },
};

function context(person: Person, circuit: Circuit) {
  const own = driversOf(circuit).filter((driver) => driver.userId === person.userId);
  return {
    actorId: person.userId,
    enabled: true,
    canApply: person.memberId !== null,
    applyReason: person.memberId ? null : 'NETWORK_PROFILE_REQUIRED',
    capabilities: driverCapabilities,
    stores: circuit.stores
      .filter((store) => store.delivers)
      .map(({ id, name }) => ({ merchantId: id, storeId: id, name })),
    registrations: own.map((driver) => driverView(driver, allowed(driver, person))),
  };
}

/** A person who never applied has a registration too: one without a status, kept only once it says something. */
function registration(person: Person, merchantId: string, circuit: Circuit): Driver {
  const blank = circuit.state(`blank driver ${person.userId} ${merchantId}`, () =>
    newDriver(merchantId, { userId: person.userId, name: person.name }),
  );
  const known = driversOf(circuit).find(
    (driver) => driver.userId === person.userId && driver.merchantId === merchantId,
  );
  return known ?? blank;
}

function allowed({ status }: Driver, { memberId }: Person): string[] {
  if (status === 'approved') return ['preferences', 'setOnline'];
  const free = status === 'none' || status === 'rejected' || status === 'removed';
  return free && memberId ? ['apply'] : [];
}

function perform(command: DriverCommand, driver: Driver, person: Person, circuit: Circuit): Reply {
  if (command.expectedRevision !== driver.revision) return refuse(409, 'DRIVER_LIFECYCLE_CHANGED');
  if (!allowed(driver, person).includes(command.action)) return refuse(409, refusalOf(driver, person));

  switch (command.action) {
    case 'apply':
      if (!driversOf(circuit).includes(driver)) driversOf(circuit).push(driver);
      changed(driver, { status: 'pending', vehicleType: command.vehicleType });
      break;
    case 'preferences':
      changed(driver, { preferences: command.preferences, preferencesReviewRequired: false });
      break;
    case 'setOnline':
      if (command.declaredOnline && driver.preferencesReviewRequired) {
        return refuse(409, 'DRIVER_PREFERENCES_REVIEW_REQUIRED');
      }
      changed(driver, { declaredOnline: command.declaredOnline });
  }
  return {
    body: {
      merchantId: driver.merchantId,
      userId: driver.userId,
      requestKey: command.requestKey,
      action: command.action,
      revision: driver.revision,
      declaredOnline: driver.declaredOnline,
      applicationSubmitted: command.action === 'apply',
      status: driver.status,
    },
  };
}

function refusalOf({ status }: Driver, { memberId }: Person): string {
  if (status === 'blocked') return 'DRIVER_BLOCKED';
  return memberId ? 'DRIVER_STATE_CONFLICT' : 'NETWORK_PROFILE_REQUIRED';
}
