/*
 * Finds a store's position by address search, typed coordinates or the phone's location, and words
 * what goes wrong. Suggestions and typed coordinates pass the same coordinate rules. A failed
 * search rejects, and searchFailure can word it; a failed look at the phone's location comes back
 * as a text instead.
 */
import { type Checked, coordinates, object, text } from '#/core/checks/check';
import { positionNow } from '#/core/position';
import { errorText } from '#/core/requests/errorText';
import { askForLocation } from '#/platform/location';
import type { Place } from '#/ui/maps/projection';
import { changeFailure, type StoreAccess, storeRequest } from '../../storeRequest';
import { typedNumber } from './typedNumber';

/** Where the map begins for a store that has no position yet. */
export const defaultCentre: Place = { latitude: 50.8503, longitude: 4.3517 };

export const suggestDelayMs = 450;
export const suggestMinLength = 4;
const longestSearch = 120;
const mostSuggestions = 5;

/**
 * Both ends count, after trimming: 4 to 120 characters. searchAddress does not repeat this check,
 * so it is up to the caller to ask first.
 */
export function canSuggest(search: string): boolean {
  const { length } = search.trim();
  return length >= suggestMinLength && length <= longestSearch;
}

const place = object(coordinates);
const suggestion = object({ label: text(undefined, 1), ...coordinates });

export type AddressSuggestion = Checked<typeof suggestion>;

/**
 * A null reply or one without a list gives an empty array. Filtering comes before the cut, so
 * unusable entries take none of the five places, and only the three known fields are copied.
 */
export function parseSuggestions(reply: unknown): AddressSuggestion[] {
  const { suggestions } = (reply ?? {}) as { suggestions?: unknown };
  if (!Array.isArray(suggestions)) return [];
  return suggestions
    .filter(suggestion)
    .slice(0, mostSuggestions)
    .map(({ label, latitude, longitude }) => ({ label, latitude, longitude }));
}

export async function searchAddress(store: StoreAccess, query: string): Promise<AddressSuggestion[]> {
  return parseSuggestions(await storeRequest(store, 'suggestAddress', { query }));
}

/** Coordinates as the two fields show them. */
export type TypedPlace = { latitude: string; longitude: string };

/**
 * 50.8503 becomes "50.850300". Further decimals are rounded away, so a place read back from the
 * fields can differ slightly from the one put in.
 */
export const coordinate = (value: number) => value.toFixed(6);

export function typedPlace({ latitude, longitude }: Place): TypedPlace {
  return { latitude: coordinate(latitude), longitude: coordinate(longitude) };
}

/**
 * Blank fields are turned away before any number is read, so an empty text cannot pass as a
 * coordinate. "50,85" gives 50.85, while 90.5 as a latitude is out of range and gives null.
 */
export function enteredPlace({ latitude, longitude }: TypedPlace): Place | null {
  if (!latitude.trim() || !longitude.trim()) return null;
  const entered = { latitude: typedNumber(latitude), longitude: typedNumber(longitude) };
  return place(entered) ? entered : null;
}

/** Where the phone is, or the text that says why nobody knows. */
export async function positionHere(): Promise<Place | string> {
  try {
    const { granted } = await askForLocation();
    if (!granted) return 'Permesso negato: attiva la posizione per ZEFO nelle impostazioni del telefono.';
    // The await is needed inside the try: returning the bare promise would let its rejection slip
    // past the catch. Callers tell the results apart by type, a string being the message to show.
    return await positionNow({ precision: 'high' });
  } catch {
    return 'Posizione GPS non disponibile. Riprova all’aperto.';
  }
}

const texts: Record<string, string> = {
  SHOP_FORBIDDEN: 'Solo il titolare può cambiare la posizione.',
  PROFILE_CHANGED: 'Il profilo è cambiato. Ricarica e riprova.',
  INVALID_PROFILE: 'Coordinate non valide.',
  ROUTES_UNAVAILABLE: 'Ricerca indirizzi non raggiungibile. Riprova o trascina la mappa.',
  SERVICE_UNAVAILABLE: 'Servizio non raggiungibile. Controlla la connessione e riprova.',
  PROFILE_NOT_MIGRATED: 'Questo punto vendita non è ancora attivo in ZEFO.',
};

export function searchFailure(failure: unknown): string {
  return errorText(failure, texts, 'Ricerca non riuscita. Riprova.');
}

/**
 * Shares its texts with searchFailure but goes through changeFailure, which also takes
 * wasLookedUp.
 */
export function positionFailure(failure: unknown, wasLookedUp: boolean): string {
  return changeFailure(failure, texts, { wasLookedUp });
}
