import { type ApiCommand, cashRequest } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import type { DriverVehicle } from '#/roles/driverCommands';

export type DriverLocationScope = { origin: string; getToken: GetToken; actorId: string };

type Position = { latitude: number; longitude: number };

export type DriverPositionReport = Position & {
  action: 'report';
  merchantId: string;
  accuracyMeters: number | null;
};

export type LiveDriver = {
  userId: string;
  name: string;
  vehicleType: DriverVehicle | null;
  /** The service counts them as online now. */
  effectiveOnline: boolean;
  position: (Position & { ageSeconds: number }) | null;
};

export type DriverLiveTrack = {
  deliveryId: string;
  /** "out" on the way to the customer, "return" on the way back. */
  points: (Position & { leg: 'out' | 'return' })[];
};

export type DriverRankingRow = {
  userId: string;
  name: string;
  /** The quickest driver of the period. */
  quickest: boolean;
  online: boolean;
  meters: number;
  earningsMinor: number | null;
  deliveries: number;
  avgMinutes: number | null;
  perHour: number | null;
};

export type DriverKmReportData = {
  /** The service stopped at its limit: runs may be missing. */
  partial: boolean;
  totals: {
    driverId: string;
    name: string;
    deliveries: number;
    meters: number;
    payoutMinor: number;
    outstandingMinor: number;
    avgMinutes: number | null;
  }[];
  rows: {
    id: string;
    address: string;
    meters: number;
    minutes: number | null;
    payoutMinor: number;
    /** Its way has to be checked first: it counts in no total. */
    unpriced: boolean;
  }[];
};

async function send(
  { origin, getToken, actorId }: DriverLocationScope,
  command: ApiCommand,
): Promise<Record<string, unknown>> {
  const reply = await cashRequest(origin, getToken, command, actorId, 'driver-location');
  return (reply ?? {}) as Record<string, unknown>;
}

/** The rows themselves are taken as they come. */
function rows<T>(value: unknown): T[] {
  if (!Array.isArray(value)) throw new Error('INVALID_RESPONSE');
  return value;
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
  return rows((await send(scope, { action: 'live', merchantId })).drivers);
}

export async function liveTracks(scope: DriverLocationScope, merchantId: string): Promise<DriverLiveTrack[]> {
  return rows((await send(scope, { action: 'tracks', merchantId })).trips);
}

export async function driverRanking(
  scope: DriverLocationScope,
  merchantId: string,
  period: 'today' | '7d',
): Promise<DriverRankingRow[]> {
  return rows((await send(scope, { action: 'ranking', merchantId, period })).ranking);
}

export async function driverKmReport(
  scope: DriverLocationScope,
  merchantId: string,
  period: 'today' | '7d' | '30d',
): Promise<DriverKmReportData> {
  const reply = await send(scope, { action: 'kmReport', merchantId, period });
  return { partial: reply.partial === true, totals: rows(reply.totals), rows: rows(reply.rows) };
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
