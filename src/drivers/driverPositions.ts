import {
  type Checked,
  flag,
  list,
  maybe,
  maybeText,
  number,
  object,
  oneOf,
  optional,
  text,
} from '#/core/checks/check';
import { listedRows } from '#/core/checks/soundRows';
import { type ApiCommand, cashRequest } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';

export type DriverLocationScope = { origin: string; getToken: GetToken; actorId: string };

type Position = { latitude: number; longitude: number };

export type DriverPositionReport = Position & {
  action: 'report';
  merchantId: string;
  accuracyMeters: number | null;
};

const position = { latitude: number(), longitude: number() };
const maybeNumber = maybe(number());
const maybeFlag = optional(flag);

const liveDriver = object({
  userId: text(),
  name: maybeText,
  vehicleType: maybeText,
  /** The service counts them as online now. */
  effectiveOnline: maybeFlag,
  position: maybe(object({ ...position, ageSeconds: number() })),
});

const liveTrack = object({
  deliveryId: text(),
  /** "out" on the way to the customer, "return" on the way back. */
  points: list(object({ ...position, leg: oneOf('out', 'return') })),
});

const rankingRow = object({
  userId: text(),
  name: maybeText,
  /** The quickest driver of the period. */
  quickest: maybeFlag,
  online: maybeFlag,
  meters: maybeNumber,
  earningsMinor: maybeNumber,
  deliveries: maybeNumber,
  avgMinutes: maybeNumber,
  perHour: maybeNumber,
});

const kmTotals = list(
  object({
    driverId: text(),
    name: maybeText,
    deliveries: number(),
    meters: number(),
    payoutMinor: number(),
    outstandingMinor: number(),
    avgMinutes: maybeNumber,
  }),
);

const kmRun = object({
  id: text(),
  address: maybeText,
  meters: maybeNumber,
  minutes: maybeNumber,
  payoutMinor: maybeNumber,
  /** Its way has to be checked first: it counts in no total. */
  unpriced: maybeFlag,
});

export type LiveDriver = Checked<typeof liveDriver>;
export type DriverLiveTrack = Checked<typeof liveTrack>;
export type DriverRankingRow = Checked<typeof rankingRow>;

export type DriverKmReportData = {
  /** The service stopped at its limit: runs may be missing. */
  partial: boolean;
  totals: Checked<typeof kmTotals>;
  rows: Checked<typeof kmRun>[];
};

async function send(
  { origin, getToken, actorId }: DriverLocationScope,
  command: ApiCommand,
): Promise<Record<string, unknown>> {
  const reply = await cashRequest(origin, getToken, command, actorId, 'driver-location');
  return (reply ?? {}) as Record<string, unknown>;
}

export function reportPosition(
  scope: DriverLocationScope,
  merchantId: string,
  latitude: number,
  longitude: number,
  accuracy?: number | null,
) {
  const report: DriverPositionReport = {
    action: 'report',
    merchantId,
    latitude: inMillionths(latitude),
    longitude: inMillionths(longitude),
    accuracyMeters: Number.isFinite(accuracy)
      ? Math.min(100_000, Math.max(0, Math.round(accuracy as number)))
      : null,
  };
  return send(scope, report);
}

const inMillionths = (degrees: number) => Math.round(degrees * 1_000_000) / 1_000_000;

/** The store sees the driver's position no more. */
export function clearPosition(scope: DriverLocationScope, merchantId: string) {
  return send(scope, { action: 'clear', merchantId });
}

export async function liveDrivers(scope: DriverLocationScope, merchantId: string): Promise<LiveDriver[]> {
  return listedRows((await send(scope, { action: 'live', merchantId })).drivers, liveDriver);
}

export async function liveTracks(scope: DriverLocationScope, merchantId: string): Promise<DriverLiveTrack[]> {
  return listedRows((await send(scope, { action: 'tracks', merchantId })).trips, liveTrack);
}

export async function driverRanking(
  scope: DriverLocationScope,
  merchantId: string,
  period: 'today' | '7d',
): Promise<DriverRankingRow[]> {
  return listedRows((await send(scope, { action: 'ranking', merchantId, period })).ranking, rankingRow);
}

export async function driverKmReport(
  scope: DriverLocationScope,
  merchantId: string,
  period: 'today' | '7d' | '30d',
): Promise<DriverKmReportData> {
  const reply = await send(scope, { action: 'kmReport', merchantId, period });
  const { partial, totals } = reply;
  // Without one of them the store would seem to owe less than it does.
  if (!kmTotals(totals)) throw new Error('INVALID_RESPONSE');
  return { partial: partial === true, totals, rows: listedRows(reply.rows, kmRun) };
}

const texts = {
  DRIVER_LOCATION_UNAVAILABLE: 'La posizione live non è ancora attiva sul servizio.',
  FORBIDDEN: 'Non hai accesso a questi dati.',
  DRIVER_OFFLINE: 'Dichiarati online per condividere la posizione.',
  GPS_REQUIRED: 'Con la tariffa a km il GPS è obbligatorio: attiva la posizione.',
};

export function locationError(error: unknown): string {
  return errorText(error, texts, 'Dati non disponibili. Riprova.');
}
