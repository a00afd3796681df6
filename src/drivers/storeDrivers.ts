import { type Checked, flag, maybeText, number, object, oneOf, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { decimalEuros } from '#/core/formats/money';
import { codeOf, errorText } from '#/core/requests/errorText';
import { doneOrFound, mayBeDone, OUTCOME_OPEN, withOutcome } from '#/core/requests/mayBeDone';
import type { OperationsProfile } from '#/staff/hub/operationsView';
import type { DriverLocationScope } from './driverPositions';
import { type DriverEarnings, kilometres, readDriverEarnings } from './earnings/driverEarnings';
import { num } from './runs/deliveries';
import { deliveryRequest } from './runs/deliveryClient';

export const storeDriver = object({
  member_id: text(),
  /** Null as long as no account is known: then there are no figures, and nobody to write to. */
  user_id: maybeText,
  display_name: text(),
  pay_mode: oneOf('per_km', 'per_delivery'),
  /** Cents for a kilometre there and back, or for a delivery. */
  rate_minor: number(0),
  enabled: flag,
});

export type StoreDriver = Checked<typeof storeDriver>;
export type PayMode = StoreDriver['pay_mode'];

/** What a driver did today, and what the store owes them. */
export type DriverFigures = {
  todayDeliveries: number;
  todayMeters: number;
  unpaidMinor: string | number;
  unpaidMeters: number;
  /** There are older runs, of which nothing is known here. */
  more: boolean;
};

/** A driver's day as the live map writes it. */
export type DriverMapInfo = { deliveries: string; km: string; rate: string };

export type DriverConsoleScope = DriverLocationScope & { merchantId: string };

export async function readStoreDrivers(scope: DriverConsoleScope): Promise<StoreDriver[]> {
  const { merchantId } = scope;
  const reply = await deliveryRequest(scope, { action: 'drivers', merchantId });
  return soundRows((reply as { drivers?: unknown } | null)?.drivers, storeDriver);
}

/** Each driver's figures by account; who has none is a driver whose earnings could not be read. */
export async function readFigures(
  scope: DriverConsoleScope,
  drivers: readonly StoreDriver[],
): Promise<Record<string, DriverFigures>> {
  const known = await Promise.all(
    drivers.map(async ({ user_id }): Promise<[string, DriverFigures][]> => {
      if (!user_id) return [];
      const page = { period: 'all', limit: 100 } as const;
      const earnings = await readDriverEarnings({ ...scope, driverUserId: user_id }, page).catch(() => null);
      return earnings ? [[user_id, figuresOf(earnings)]] : [];
    }),
  );
  return Object.fromEntries(known.flat());
}

function figuresOf({ today, all, history, hasMore }: DriverEarnings): DriverFigures {
  const unpaid = history.filter(({ paid }) => !paid);
  return {
    todayDeliveries: num(today.deliveries) ?? 0,
    todayMeters: num(today.roundTripMeters) ?? 0,
    unpaidMinor: all.unpaidMinor,
    unpaidMeters: unpaid.reduce((total, { oneWayMeters }) => total + 2 * (oneWayMeters ?? 0), 0),
    more: hasMore,
  };
}

/** What this phone agreed last with each driver: that is no colleague's change. */
const ownAgreements = new Map<string, string>();

/**
 * The command names all that is agreed with a driver. So what somebody changes is put over what holds now, unless a
 * colleague has agreed or ended something since the driver was `seen`.
 */
export async function changeDriver(
  scope: DriverConsoleScope,
  seen: StoreDriver,
  changed: Partial<StoreDriver>,
): Promise<StoreDriver> {
  const { actorId, merchantId } = scope;
  const now = (await readStoreDrivers(scope)).find(({ member_id }) => member_id === seen.member_id);
  const next = { ...(now ?? seen), ...changed };
  const { member_id: memberId, pay_mode: payMode, rate_minor: rateMinor, enabled } = next;
  const agreed = agreementOf(next);
  const key = [actorId, merchantId, memberId].join(' ');
  const expected = [agreementOf(seen), agreed, ownAgreements.get(key)];
  // Whoever was removed, and has applied again since, is in no list.
  if (now ? !expected.includes(agreementOf(now)) : seen.enabled) throw new Error('DRIVER_CHANGED');
  const command = { action: 'driverSave', merchantId, memberId, payMode, rateMinor, enabled };
  const saving = doneOrFound(
    deliveryRequest(scope, command),
    () => readStoreDrivers(scope),
    (drivers) => drivers.some((one) => agreementOf(one) === agreed),
  );
  await withOutcome(saving);
  ownAgreements.set(key, agreed);
  return next;
}

const agreementOf = ({ member_id, pay_mode, rate_minor, enabled }: StoreDriver) =>
  [member_id, pay_mode, rate_minor, enabled].join(' ');

/** A rate as its field shows it: "0,3", "12". */
export function writtenRate(rateMinor: number): string {
  return String(rateMinor / 100).replace('.', ',');
}

/** The cents of a typed rate, or null for what is none. */
export function rateMinorOf(typed: string): number | null {
  const rate = typed.trim();
  return /^\d{1,4}([.,]\d{1,2})?$/.test(rate) ? Math.round(Number(rate.replace(',', '.')) * 100) : null;
}

/**
 * The rate with which a driver begins to be paid in this way: the one of their earlier records, if they are known
 * there. What is typed is a rate of the way in force.
 */
export function rateFor(
  driver: StoreDriver,
  mode: PayMode,
  typed: string,
  imported: readonly OperationsProfile[],
): string {
  if (mode === driver.pay_mode) return typed;
  const { policy } = imported.find(({ user_id }) => user_id && user_id === driver.user_id) ?? {};
  if (mode === 'per_km') return String(policy?.rate_per_km ?? 0.3);
  return policy?.rate_per_delivery == null ? typed : String(policy.rate_per_delivery);
}

export function mapInfoOf({ pay_mode, rate_minor }: StoreDriver, figures?: DriverFigures): DriverMapInfo {
  const withComma = (amount: string) => amount.replace('.', ',');
  return {
    deliveries: figures ? String(figures.todayDeliveries) : '—',
    km: figures ? withComma(kilometres(figures.todayMeters)) : '—',
    rate: `€${decimalEuros(rate_minor, ',')}${pay_mode === 'per_km' ? '/km' : '/consegna'}`,
  };
}

/** The drivers of the earlier records whose account is still to be found. */
export function unlinkedDrivers(imported: readonly OperationsProfile[]): OperationsProfile[] {
  return imported.filter(({ user_id, status }) => !user_id && status === 'approved');
}

export function vehicleGlyph(vehicle?: string | null): string {
  return (
    new Map([
      ['auto', '🚗'],
      ['bici', '🚲'],
      ['piedi', '🚶'],
    ]).get(vehicle ?? '') ?? '🛵'
  );
}

export const driverChanged =
  'Questo driver è stato modificato nel frattempo e nulla è stato salvato. Controlla e riprova.';

/** Why a rate was not saved. */
export function rateError(failure: unknown): string {
  const code = codeOf(failure);
  if (code === OUTCOME_OPEN) return 'Esito non ricevuto. Controlla la tariffa prima di ripetere.';
  if (code === 'DRIVER_CHANGED') return driverChanged;
  // It was not sent: the look before it has failed.
  if (mayBeDone(failure)) return 'Tariffa non salvata.';
  if (/DELIVERY_DISABLED|UNAVAILABLE/.test(code)) {
    return 'Gestione driver non ancora attiva sul servizio del pilota: serve attivarla lato server.';
  }
  if (code.includes('FORBIDDEN')) return 'Solo il titolare del punto vendita può modificare.';
  return code ? 'Tariffa non salvata ({code}).' : 'Tariffa non salvata.';
}

const removalTexts = {
  DRIVER_CHANGED: driverChanged,
  DRIVER_HAS_OPEN_DELIVERIES: 'Chiudi o riassegna le consegne aperte prima.',
};

export function removalError(failure: unknown): string {
  return errorText(failure, removalTexts, 'Operazione non confermata. Riprova.');
}
