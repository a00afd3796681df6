/*
 * Finds the phone's position and the address there, with a sentence to show for each outcome.
 * Permission comes first, then the fix, then the address; a step that fails is turned into its own
 * text, so the caller reads the result instead of catching errors.
 */
import { positionNow, positionTimeout } from '#/core/position';
import { codeOf } from '#/core/requests/errorText';
import { addressAt, askForLocation } from '#/platform/location';

type Place = { latitude: number; longitude: number };
type Found = { address: string; city: string | null; postalCode: string | null; country: string | null };

/** Where the phone is, the address there as far as its maps know one, and what to tell the person. */
export async function addressHere(): Promise<{ position?: Place; found?: Found; text: string }> {
  // A request that fails becomes null and is told apart from a refusal, which comes back with
  // `granted` false.
  const permission = await askForLocation().catch(() => null);
  if (!permission) {
    return { text: 'Posizione non disponibile. Riprova all’aperto o inserisci solo l’indirizzo.' };
  }
  try {
    if (!permission.granted) {
      return { text: 'Permesso negato: attiva la posizione per ZEFO nelle impostazioni del telefono.' };
    }
    const fix = await positionNow({ precision: 'high', longest: 10_000 });
    const position = { latitude: fix.latitude, longitude: fix.longitude };
    // A failed lookup must not lose the fix, so it becomes null and the position is still
    // returned, without `found`.
    const nearest = await addressAt(position).catch(() => null);
    const street = nearest?.street || nearest?.place;
    if (!nearest || !street) {
      return {
        position,
        text: 'Posizione trovata, ma non è stato possibile risalire all’indirizzo esatto: inseriscilo a mano.',
      };
    }
    // With street 'Via Roma' the number 123 gives 'Via Roma 123', and no number gives 'Via Roma',
    // the trailing space trimmed.
    const { houseNumber, city, district, postalCode, country } = nearest;
    return {
      position,
      found: {
        address: `${street} ${houseNumber ?? ''}`.trim(),
        city: city || district || null,
        postalCode: postalCode || null,
        country: country || null,
      },
      text: 'Posizione rilevata: controlla l’indirizzo e salva.',
    };
  } catch (error) {
    return {
      text:
        codeOf(error) === positionTimeout
          ? 'Rilevamento posizione troppo lento, riprova.'
          : 'Impossibile rilevare la posizione del dispositivo.',
    };
  }
}
