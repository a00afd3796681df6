/*
 * Keeps a store's two pictures on screen and runs one change at a time on them. choose and remove
 * both go through act, which clears the old refusal, waits for the action, shows the new address
 * at once and then refreshes from the service. When an action fails without a clear outcome, the
 * pictures are read again to find out whether the change was made after all. A refusal from the
 * last change takes precedence over a failed reading in the error that is returned.
 */
import { useState } from 'react';
import { codeOf, errorText } from '#/core/requests/errorText';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { askForPictures, deletePicture, pickPicture } from '#/platform/pictures';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import type { StoreAccess } from '../../storeRequest';
import {
  prepare,
  readStoreImages,
  removeStoreImage,
  type StoreImageKind,
  saveStoreImage,
  storeImageMessage,
} from './storeImages';

/**
 * Crop is the ratio of width to height that the person cuts to, width the one handed to prepare: a
 * cover is cut 16 to 9 and sent at 1080.
 */
const shapes: Record<StoreImageKind, { crop: [number, number]; width: number }> = {
  logo: { crop: [1, 1], width: 512 },
  cover: { crop: [16, 9], width: 1080 },
};

/**
 * Ties a kind to its field in StoreImages, so that act and the comparison after a failure touch
 * the same picture.
 */
const fields = { logo: 'logoUrl', cover: 'coverUrl' } as const;

/** The store's logo and cover, and the ways to change them. */
export function useStoreImages({ origin, getToken, actorId, storeId }: StoreAccess) {
  const { t } = useAppPreferences();
  const about = [origin, getToken, actorId, storeId] as const;
  const {
    value: images,
    failure,
    loading,
    read,
    refresh,
    change: show,
  } = useReading({
    about,
    read: () => readStoreImages(...about),
    onReturn: 60_000,
  });
  const { busy, run } = useOneAction();
  const [refusal, setRefusal] = useState('');
  // Nothing can be changed before the first reading is in, nor while another one runs, since
  // images is what a later comparison starts from.
  const canEdit = images?.canEdit === true && images.enabled && !loading;

  function load() {
    setRefusal('');
    return read();
  }

  /** Only the answer may have got lost: then there is another picture by now. */
  async function hasChangedAllTheSame(kind: StoreImageKind, error: unknown): Promise<boolean> {
    // A failed reading counts as not knowing: now stays undefined and the first error is shown.
    const now = mayBeDone(error) ? await readStoreImages(...about).catch(() => undefined) : undefined;
    if (now) show(() => now);
    // images is still the value from before the action. A logo that went from null to an address,
    // or from an address to null on removal, counts as done; an unchanged address leaves the error
    // standing.
    return now !== undefined && now[fields[kind]] !== images?.[fields[kind]];
  }

  /** An action gives the address of the new picture, null for none, or nothing where all stays as it was. */
  function act(kind: StoreImageKind, action: (leaving: AbortSignal) => Promise<string | null | undefined>) {
    if (!canEdit) return;
    void run(async (leaving) => {
      setRefusal('');
      try {
        const url = await action(leaving);
        if (leaving.aborted) return;
        // Tested against undefined and not for being empty, because null is the result of a
        // removal and has to be shown.
        if (url === undefined) return;
        show((now) => ({ ...now, [fields[kind]]: url }));
        await refresh();
      } catch (error) {
        // These codes arise before anything is sent, so there is no outcome to look up.
        const isUnsent = Object.hasOwn(unsent, codeOf(error));
        if (!isUnsent && (await hasChangedAllTheSame(kind, error))) return;
        // The texts in unsent come first; a code that isn't there gets its sentence from
        // storeImageMessage.
        const message = errorText(error, unsent, storeImageMessage(error));
        setRefusal(message);
        // After the person has left, the refusal on this screen would go unseen, so the message is
        // given elsewhere too.
        if (leaving.aborted) tellElsewhere(getToken, t, 'Logo e copertina', message);
      }
    });
  }

  // Sends a second time only on RESULT_UNKNOWN, and only once: if that fails as well, its error
  // goes on to act.
  async function choose(kind: StoreImageKind, leaving: AbortSignal): Promise<string | undefined> {
    const base64 = await chosenPicture(kind);
    // Someone who leaves while still picking sends nothing.
    if (!base64 || leaving.aborted) return undefined;
    const save = () => saveStoreImage(...about, kind, base64);
    // The same picture again changes nothing, should the first have arrived.
    const { url } = await save().catch((error) => {
      if (codeOf(error) !== 'RESULT_UNKNOWN') throw error;
      return save();
    });
    return url;
  }

  return {
    images,
    canEdit: canEdit && !busy,
    busy: busy || loading,
    error: refusal || (failure ? storeImageMessage(failure) : ''),
    load,
    choose: (kind: StoreImageKind) => act(kind, (leaving) => choose(kind, leaving)),
    remove: (kind: StoreImageKind) => act(kind, () => removeStoreImage(...about, kind).then(() => null)),
  };
}

/** What keeps a picture on the phone. */
const unsent: Record<string, string> = {
  PHOTOS_REFUSED: 'Permesso negato: consenti l’accesso alle foto nelle impostazioni del telefono.',
  IMAGE_SIZE: 'Immagine troppo grande. Scegline un’altra.',
};

/** What the person picks, small enough to be sent; undefined when they pick nothing. */
async function chosenPicture(kind: StoreImageKind): Promise<string | undefined> {
  const { crop, width } = shapes[kind];
  const { granted } = await askForPictures();
  if (!granted) throw new Error('PHOTOS_REFUSED');
  const picture = await pickPicture({ quality: 0.8, crop });
  if (!picture) return undefined;
  // The picked file is deleted whether prepare succeeds or fails, but not before it has settled,
  // as it reads from that address.
  return prepare(picture.uri, picture.width, width).finally(() => deletePicture(picture.uri));
}
