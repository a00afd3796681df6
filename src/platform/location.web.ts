import type { NearbyAddress, PermissionAnswer, Position, Precision } from './location';

async function answer(): Promise<PermissionAnswer> {
  const { state } = await navigator.permissions.query({ name: 'geolocation' });
  return { granted: state === 'granted', canAskAgain: state === 'prompt' };
}

export const locationPermission = answer;

export async function askForLocation(): Promise<PermissionAnswer> {
  // A page can ask only by reading a position.
  await currentPosition().catch(() => undefined);
  return answer();
}

/** A page can't tell whether it is off. */
export async function switchLocationOn(): Promise<void> {}

export function currentPosition(precision: Precision = 'balanced'): Promise<Position> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude, accuracy } }) => resolve({ latitude, longitude, accuracy }),
      reject,
      { enableHighAccuracy: precision === 'high' },
    );
  });
}

/** A page has no maps of its own: the local circuit knows the town's. */
export async function addressAt({
  latitude,
  longitude,
}: Pick<Position, 'latitude' | 'longitude'>): Promise<NearbyAddress | null> {
  const reply = await fetch(`/circuit/address?latitude=${latitude}&longitude=${longitude}`);
  return reply.ok ? (await reply.json()).address : null;
}
