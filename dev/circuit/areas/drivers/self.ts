/*
 * Lets a person apply to drive for a store, set preferences, and go online or offline. Each
 * command first finds the person's registration at that store, or a blank one, and derives from
 * its status what may be done next. The same list of actions is shown to the person and checked in
 * perform, so what is offered and what is accepted agree. A change must name the revision it was
 * decided on.
 */
import { type DriverCommand, driverLifecycleCommand } from '#/drivers/lifecycle/driverCommands';
import { type Command, commandArea, once } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import {
  changed,
  type Driver,
  driverCapabilities,
  driversOf,
  driverView,
  newDriver,
} from '../../town/drivers';
import type { Person } from '../../town/people';
import { tellManagers } from '../staff/news';

/** A driver's own side: where the person drives, and the commands about it. */
export const driverSelf = commandArea('driver-self', {
  context,
  status: (command) => {
    const driver = registration(command);
    return driverView(driver, allowed(driver, command.person));
  },
  apply: once(perform),
  preferences: once(perform),
  setOnline: once(perform),
});

function context({ person, circuit }: Command) {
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
function registration({ person, body, circuit }: Command<{ merchantId: string }>): Driver {
  const { merchantId } = body;
  need(
    circuit.stores.some(({ id, delivers }) => delivers && id === merchantId),
    'DRIVER_STATE_CONFLICT',
  );
  // The key holds the person and the store, so the same blank comes back on the next call. It
  // stays out of the drivers' list, where the store would see it, until somebody applies.
  const blank = circuit.state(`blank driver ${person.userId} ${merchantId}`, () =>
    newDriver(merchantId, {
      userId: person.userId,
      memberId: person.memberId,
      name: person.name,
      phone: person.phone,
    }),
  );
  const known = driversOf(circuit).find(
    (driver) => driver.userId === person.userId && driver.merchantId === merchantId,
  );
  return known ?? blank;
}

function allowed({ status }: Driver, { memberId }: Person): string[] {
  if (status === 'approved') return ['preferences', 'setOnline'];
  // Whoever was rejected or removed may apply again. Pending and blocked fall through to an empty
  // list, as does a person without a memberId.
  const free = status === 'none' || status === 'rejected' || status === 'removed';
  return free && memberId ? ['apply'] : [];
}

function perform(command: Command<DriverCommand>) {
  const { person, body, circuit } = command;
  const driver = registration(command);
  needSound(() => driverLifecycleCommand(body));
  // The revision is compared before the action is checked, so a person with an outdated screen
  // hears that something changed, and not that the action is forbidden.
  need(body.expectedRevision === driver.revision, 'DRIVER_LIFECYCLE_CHANGED');
  // The refusal is worked out even when the action is allowed, so refusalOf must not throw or
  // change anything.
  need(allowed(driver, person).includes(body.action), refusalOf(driver, person));

  switch (body.action) {
    case 'apply':
      // Somebody who applies again is in the list already, and must not get a second entry. A
      // first application puts the blank itself there, so the registration stays one object.
      if (!driversOf(circuit).includes(driver)) driversOf(circuit).push(driver);
      changed(driver, { status: 'pending', vehicleType: body.vehicleType });
      tellManagers(driver, `${person.name} vuole consegnare per te`, circuit, 'driver.application.submitted');
      break;
    case 'preferences':
      changed(driver, { preferences: body.preferences, preferencesReviewRequired: false });
      break;
    case 'setOnline':
      // Going online waits until the preferences are reviewed, which saving them does; going
      // offline is never held up.
      need(!body.declaredOnline || !driver.preferencesReviewRequired, 'DRIVER_PREFERENCES_REVIEW_REQUIRED');
      changed(driver, { declaredOnline: body.declaredOnline });
      // An offline driver leaves no last place behind for the store to see.
      if (!body.declaredOnline) driver.position = null;
  }
  return {
    merchantId: driver.merchantId,
    userId: driver.userId,
    requestKey: body.requestKey,
    action: body.action,
    revision: driver.revision,
    declaredOnline: driver.declaredOnline,
    applicationSubmitted: body.action === 'apply',
    status: driver.status,
  };
}

function refusalOf({ status }: Driver, { memberId }: Person): string {
  // A block is named first, because a network profile would not lift it.
  if (status === 'blocked') return 'DRIVER_BLOCKED';
  return memberId ? 'DRIVER_STATE_CONFLICT' : 'NETWORK_PROFILE_REQUIRED';
}
