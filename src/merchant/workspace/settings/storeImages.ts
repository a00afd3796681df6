/*
 * Reads, replaces and removes a store's logo and cover through storeRequest, and words the
 * failures for the screen. Each reply is held against what was asked, the same store and, for a
 * change, the same kind, before the caller gets a result; otherwise the call fails with
 * INVALID_STORE_IMAGE. A picked picture goes through prepare first, so that its text fits the size
 * check in saveStoreImage. No state is kept here: the caller shows the new address itself or reads
 * again.
 */
import { type Checked, flag, holding, matching, nullable, object, text } from '#/core/checks/check';
import { fittingJpeg } from '#/core/pictures/fittingJpeg';
import { codeOf, errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { STORY_PHOTO_MAX_BASE64 } from '../../marketing/stories/publishing';
import { storeRequest } from '../../storeRequest';

export type StoreImageKind = 'logo' | 'cover';

/**
 * Takes https only, then a host without spaces or @, then a slash: a plain http address is
 * refused, and so is one with a user name before the host.
 */
const imageUrl = matching(/^https:\/\/[^\s/@]+\//);

const storeImages = object({
  storeId: text(),
  logoUrl: nullable(imageUrl),
  coverUrl: nullable(imageUrl),
  canEdit: flag,
  /** The service takes pictures for this store. */
  enabled: flag,
});
const savedImage = object({ url: imageUrl });

/** The two pictures by which customers know a store. */
export type StoreImages = Checked<typeof storeImages>;

/**
 * The message is a key of texts below, which is how storeImageMessage finds a sentence for it.
 */
const invalid = () => new Error('INVALID_STORE_IMAGE');

export async function readStoreImages(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storeId: string,
): Promise<StoreImages> {
  const reply = await storeRequest({ origin, getToken, actorId, storeId }, 'storeImages');
  if (!storeImages(reply) || reply.storeId !== storeId) throw invalid();
  return reply;
}

/** Sent again, it puts the same picture in its own place. */
export async function saveStoreImage(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storeId: string,
  kind: StoreImageKind,
  base64: string,
) {
  // Stops an empty or overlong text before it is sent; exactly STORY_PHOTO_MAX_BASE64 characters
  // still pass.
  if (base64 === '' || base64.length > STORY_PHOTO_MAX_BASE64) throw invalid();
  const store = { origin, getToken, actorId, storeId };
  const fields = { kind, photo: { base64 } };
  // The undefined stands where other requests hand over their abort signal, so a caller can't cut
  // off a save that has begun.
  const reply = await storeRequest(store, 'saveStoreImage', fields, undefined, 60_000);
  if (!holding({ storeId, kind })(reply) || !savedImage(reply)) throw invalid();
  return reply;
}

export async function removeStoreImage(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storeId: string,
  kind: StoreImageKind,
): Promise<void> {
  const reply = await storeRequest({ origin, getToken, actorId, storeId }, 'removeStoreImage', { kind });
  if (!holding({ storeId, kind, removed: true })(reply)) throw invalid();
}

/**
 * The lower of the two limits, so what prepare returns can't be too long for saveStoreImage.
 */
const mostBase64 = Math.min(STORY_PHOTO_MAX_BASE64, 340_000);

/** A picked picture as the base64 text of a JPEG that is small enough; fails with "IMAGE_SIZE" when none is. */
export function prepare(uri: string, width: number, widthToSend: number): Promise<string> {
  return fittingJpeg(
    { uri, width },
    { width: widthToSend, qualities: [0.6, 0.5, 0.4, 0.3], most: mostBase64 },
  );
}

const texts: Record<string, string> = {
  STORE_IMAGE_NOT_READY: 'Il caricamento di logo e copertina non è ancora attivo su questo servizio.',
  SHOP_FORBIDDEN: 'Solo il titolare del punto vendita può cambiare logo e copertina.',
  INVALID_STORE_IMAGE_PHOTO: 'Immagine non utilizzabile. Scegline un’altra.',
  INVALID_CATALOG_PHOTO: 'Immagine non utilizzabile (formato o dimensioni). Scegline un’altra.',
  SERVICE_UNAVAILABLE: 'Servizio momentaneamente non disponibile. Riprova fra poco.',
  INVALID_STORE_IMAGE: 'Immagine non valida o troppo grande. Scegline un’altra.',
  RESULT_UNKNOWN:
    'Connessione interrotta: non so se l’immagine è stata salvata. Riprova: ripetere l’invio non crea doppioni.',
};

/** A code that the app doesn't know follows the text, for whoever helps the person. */
export function storeImageMessage(failure: unknown): string {
  const code = codeOf(failure);
  const otherwise = 'Servizio non disponibile. Riprova.';
  // Only 3 to 41 capitals and underscores count as a code worth showing: SHOP_CLOSED would be
  // added in brackets, while HTTP_502 has digits and is left out.
  return errorText(failure, texts, /^[A-Z][A-Z_]{2,40}$/.test(code) ? `${otherwise} (${code})` : otherwise);
}
