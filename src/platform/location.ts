import * as Location from 'expo-location';

/** The system's answer about a permission, and whether it would still ask the person. */
export type PermissionAnswer = { granted: boolean; canAskAgain: boolean };

/** From Android 12 on a person may let the app know only roughly where they are: then it is `approximate`. */
export type LocationAnswer = PermissionAnswer & { approximate?: boolean };

export async function locationPermission(): Promise<LocationAnswer> {
  return answerOf(await Location.getForegroundPermissionsAsync());
}

/**
 * Whoever lets the app know only roughly is asked for more. Nobody else is asked twice: even for a question that is
 * answered already, the system puts a window of its own before the app, which rests and reads everything again.
 */
export async function askForLocation(): Promise<LocationAnswer> {
  const known = await locationPermission();
  if (known.granted && !known.approximate) return known;
  return answerOf(await Location.requestForegroundPermissionsAsync());
}

function answerOf({ granted, canAskAgain, android }: Location.LocationPermissionResponse): LocationAnswer {
  return { granted, canAskAgain, approximate: android?.accuracy === 'coarse' };
}

/** With its location switched off, the phone asks to switch it on. Ends with the answer, whichever it is. */
export async function switchLocationOn(): Promise<void> {
  await Location.enableNetworkProviderAsync().catch(() => {});
}

export type Position = { latitude: number; longitude: number; accuracy: number | null };

const precisions = { balanced: Location.Accuracy.Balanced, high: Location.Accuracy.High };
export type Precision = keyof typeof precisions;

/** Where the phone is now; the permission must be granted. With its location switched off there is none. */
export async function currentPosition(precision: Precision = 'balanced'): Promise<Position> {
  const { coords } = await Location.getCurrentPositionAsync({
    accuracy: precisions[precision],
    mayShowUserSettingsDialog: false,
  });
  const { latitude, longitude, accuracy } = coords;
  return { latitude, longitude, accuracy };
}

export type NearbyAddress = {
  street: string | null;
  houseNumber: string | null;
  /** What the maps call the place itself. */
  place: string | null;
  postalCode: string | null;
  city: string | null;
  district: string | null;
  country: string | null;
};

/** The address that the phone's maps know at a position, or null. */
export async function addressAt({
  latitude,
  longitude,
}: Pick<Position, 'latitude' | 'longitude'>): Promise<NearbyAddress | null> {
  const [nearest] = await Location.reverseGeocodeAsync({ latitude, longitude });
  if (!nearest) return null;
  const { street, streetNumber: houseNumber, name: place, subregion: district } = nearest;
  const { postalCode, city, country } = nearest;
  return { street, houseNumber, place, postalCode, city, district, country };
}
