import { seeded } from '../../testing/random';

export type Place = { latitude: number; longitude: number };

/** The middle of each postal district that is on the map. */
const districts: Record<string, [latitude: number, longitude: number]> = {
  '4000': [50.6412, 5.5668],
  '4020': [50.6398, 5.5884],
  '4030': [50.6139, 5.6042],
  '4031': [50.6117, 5.5951],
  '4032': [50.6103, 5.6168],
  '4040': [50.6648, 5.6306],
  '4100': [50.6129, 5.5138],
  '4420': [50.6379, 5.5286],
};

/** Each street has its own place in its district; null outside the map. */
export function placeOf(street: string, postalCode: string): Place | null {
  const district = districts[postalCode.trim()];
  if (!district) return null;
  const letters = [...street.toLowerCase()].reduce((sum, letter) => sum * 31 + letter.charCodeAt(0), 7);
  return {
    latitude: district[0] + ((letters % 97) - 48) / 12_000,
    longitude: district[1] + ((letters % 89) - 44) / 8_000,
  };
}

/** The place of an address in one line, as tickets have them, if it names its district. */
export function placeOfLine(address: string): Place | null {
  const [street = ''] = address.split(',');
  const [postalCode = ''] = /\b4\d{3}\b/.exec(address.slice(street.length)) ?? [];
  return placeOf(street.trim(), postalCode);
}

export function kilometresBetween(one: Place, other: Place): number {
  const north = (one.latitude - other.latitude) * 111.2;
  const east = (one.longitude - other.longitude) * 70.6;
  return Math.hypot(north, east);
}

/** Where a street that no map knows may be: somewhere near, always the same. */
export function placeNear({ latitude, longitude }: Place, address: string): Place {
  const random = seeded(address.length * 31 + address.charCodeAt(0));
  return { latitude: latitude + (random() - 0.5) / 60, longitude: longitude + (random() - 0.5) / 40 };
}
