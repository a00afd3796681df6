import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import {
  activeDrivers,
  changed,
  type Driver,
  type DriverPay,
  driversOf,
  newDriver,
} from '../../town/drivers';
import { memberById } from '../../town/members';
import { hasOpenRuns } from './roster';
import { type AtStore, needManager } from './runs';

type Saved = { memberId: string; payMode: DriverPay['mode']; rateMinor: number; enabled: boolean };

/** Who may drive for a store, and for what pay. */
export const policyActions = { drivers, driverPreview: preview, driverSave: save };

function drivers(command: AtStore) {
  needManager(command);
  const { body, circuit } = command;
  const known = driversOf(circuit).filter(
    ({ merchantId, status, memberId }) =>
      merchantId === body.merchantId && memberId && (status === 'approved' || status === 'removed'),
  );
  return { drivers: known.map(policyOf) };
}

function policyOf({ memberId, name, userId, status, pay }: Driver) {
  return {
    member_id: memberId,
    display_name: name,
    user_id: userId,
    enabled: status === 'approved',
    pay_mode: pay.mode,
    rate_minor: pay.rateMinor,
  };
}

function preview(command: AtStore<{ memberId: string }>) {
  needManager(command);
  return policyOf(driverFor(command.body, command.circuit));
}

/** The store's driver with this account, or who would be one. */
function driverFor(body: { merchantId: string; memberId: string }, circuit: Circuit): Driver {
  const { merchantId } = body;
  const id = String(body.memberId).trim().toLowerCase();
  const known = driversOf(circuit).find(
    (driver) => driver.merchantId === merchantId && driver.memberId === id,
  );
  if (known) return known;
  const member = memberById(id, circuit);
  need(member && member.status === 'active', 'DRIVER_NOT_FOUND');
  const { userId = null, phone = null } = circuit.people.find(({ memberId }) => memberId === id) ?? {};
  return newDriver(merchantId, { memberId: id, userId, phone, name: member.name });
}

function save(command: AtStore<Saved>) {
  needManager(command);
  const { body, circuit } = command;
  const { payMode, rateMinor, enabled } = body;
  const isSound = Number.isInteger(rateMinor) && rateMinor >= 0 && rateMinor < 1_000_000;
  need(isSound && ['per_km', 'per_delivery'].includes(payMode), 'INVALID_DRIVER_POLICY');
  const driver = driverFor(body, circuit);
  const isActive = activeDrivers(body.merchantId, circuit).includes(driver);
  need(enabled || !isActive || !hasOpenRuns(driver, circuit), 'DRIVER_HAS_OPEN_DELIVERIES');
  if (!driversOf(circuit).includes(driver)) driversOf(circuit).push(driver);
  driver.pay = { mode: payMode, rateMinor };
  if (isActive !== enabled) {
    changed(driver, { status: enabled ? 'approved' : 'removed', declaredOnline: false });
  }
  return { saved: true };
}
