import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone, sentOnceMore } from '#/core/requests/mayBeDone';
import { shopRequest } from '#/core/requests/shopRequest';

/** A photo of 512,000 bytes as base64; the store's logo and cover have the same bound. */
export const STORY_PHOTO_MAX_BASE64 = 682_668;
export const STORY_DESCRIPTION_MAX = 150;

/** A story that a store is about to publish. */
export type StoryDraft = {
  /** A JPEG; empty or absent until a photo is chosen. */
  base64?: string;
  description: string;
  /** Made with the photo and kept until it is published, so that a second try can't publish it twice. */
  requestKey: string;
};

// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for; line feeds may stay
const control = /[\u0000-\u0009\u000b-\u001f\u007f]/;

/** The description as it is published, or null when it can't be. */
export function storyDescription(text: unknown): string | null {
  if (typeof text !== 'string') return null;
  const description = text.trim();
  return description.length > STORY_DESCRIPTION_MAX || control.test(description) ? null : description;
}

/** What keeps the story from being published, with the place of a number in braces; null when nothing does. */
export function storyDraftError({ base64, description }: StoryDraft): string | null {
  if (!base64) return 'Seleziona un file';
  if (base64.length > STORY_PHOTO_MAX_BASE64) return 'File troppo grande';
  return storyDescription(description) === null ? 'Descrizione troppo lunga (max {max})' : null;
}

export async function publishStory(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storeId: string,
  story: StoryDraft,
): Promise<unknown> {
  if (storyDraftError(story)) throw new Error('INVALID_STORY');
  const { base64, requestKey } = story;
  const description = storyDescription(story.description);
  const command = { action: 'publishStory', storeId, requestKey, description, photo: { base64 } };
  return sentOnceMore(() => shopRequest(origin, getToken, command, actorId));
}

const unknown =
  'Connessione interrotta: non so se la storia è stata pubblicata. Premi Pubblica Storia per riprovare: non verrà duplicata.';

const texts: Record<string, string> = {
  STORY_PUBLISH_NOT_READY:
    'La pubblicazione delle storie non è ancora attiva su questo servizio. La foto resta qui: riprova quando sarà attivata.',
  STORIES_DISABLED: 'Le storie sono state disattivate per questo punto vendita dall’amministrazione.',
  SHOP_FORBIDDEN: 'Solo il titolare del punto vendita può pubblicare storie.',
  INVALID_STORY_PHOTO: 'Foto non utilizzabile. Scegline un’altra.',
  INVALID_STORY: 'Storia non valida. Controlla foto e testo.',
  RESULT_UNKNOWN: unknown,
};

/** Told as failed, a story that may be out would be made anew, and stand there twice. */
export function storyPublishMessage(error: unknown): string {
  return errorText(error, texts, mayBeDone(error) ? unknown : 'Errore durante il caricamento');
}
