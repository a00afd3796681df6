import { type DriverPreferences, validateDriverPreferences } from '../lifecycle/driverCommands';

export const PREFERENCES_INVALID =
  'Controlla orari HH:MM, inizio prima della fine, e distanze da 0 a 100 km (minimo ≤ massimo).';

const distance = /^\d{1,3}([.,]\d+)?$/;

/** The edited preferences with their distances as typed; undefined when anything in them can't be saved. */
export function editedPreferences(
  edited: DriverPreferences,
  least: string,
  most: string,
): DriverPreferences | undefined {
  if (!distance.test(least) || !distance.test(most)) return undefined;
  const [minDeliveryDistanceKm, maxDeliveryDistanceKm] = [least, most].map((typed) =>
    Number(typed.replace(',', '.')),
  );
  try {
    return validateDriverPreferences({ ...edited, minDeliveryDistanceKm, maxDeliveryDistanceKm });
  } catch {
    return undefined;
  }
}
