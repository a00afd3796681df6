import { within } from '#/core/requests/exchange';
import { addressAt, askForLocation, currentPosition } from '#/platform/location';

type Place = { latitude: number; longitude: number };
type Found = { address: string; city: string | null; postalCode: string | null; country: string | null };

const tooSlow = new Error('POSITION_TIMEOUT');

/** Where the phone is, the address there as far as its maps know one, and what to tell the person. */
export async function addressHere(): Promise<{ position?: Place; found?: Found; text: string }> {
  const permission = await askForLocation().catch(() => null);
  if (!permission) {
    return { text: 'Posizione non disponibile. Riprova all’aperto o inserisci solo l’indirizzo.' };
  }
  try {
    if (!permission.granted) {
      return { text: 'Permesso negato: attiva la posizione per ZEFO nelle impostazioni del telefono.' };
    }
    const fix = await within({ ms: 10_000, failure: () => tooSlow }, () => currentPosition('high'));
    const position = { latitude: fix.latitude, longitude: fix.longitude };
    const nearest = await addressAt(position).catch(() => null);
    const street = nearest?.street || nearest?.place;
    if (!nearest || !street) {
      return {
        position,
        text: 'Posizione trovata, ma non è stato possibile risalire all’indirizzo esatto: inseriscilo a mano.',
      };
    }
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
        error === tooSlow
          ? 'Rilevamento posizione troppo lento, riprova.'
          : 'Impossibile rilevare la posizione del dispositivo.',
    };
  }
}
