import { fittingJpeg } from '#/core/pictures/fittingJpeg';
import { askForCamera } from '#/platform/camera';
import {
  askForPictures,
  deletePicture,
  lostPicture,
  type Picture,
  pickPicture,
  takePicture,
} from '#/platform/pictures';
import { STORY_PHOTO_MAX_BASE64 } from './publishing';

export type StoryPhotoSource = 'camera' | 'library';

const sources = {
  camera: {
    ask: askForCamera,
    pick: takePicture,
    refused: 'Permesso negato: consenti la fotocamera nelle impostazioni del telefono.',
  },
  library: {
    ask: askForPictures,
    pick: pickPicture,
    refused: 'Permesso negato: consenti l’accesso alle foto nelle impostazioni del telefono.',
  },
};

const limits = { width: 1280, qualities: [0.8, 0.65, 0.5, 0.35], most: STORY_PHOTO_MAX_BASE64 };

type Chosen = { base64?: string; refusal?: string };

const placeOf = (store: string) => `story ${store}`;

/** The photo as the service takes it, or why there is none; neither when the person chose none. */
export async function chooseStoryPhoto(from: StoryPhotoSource, store: string): Promise<Chosen> {
  const { ask, pick, refused } = sources[from];
  try {
    if (!(await ask()).granted) return { refusal: refused };
    return await photoOf(await pick({ quality: 0.8, place: placeOf(store) }));
  } catch {
    return { refusal: 'Foto non utilizzabile. Scegline un’altra.' };
  }
}

/** The photo that was taken for a story when the phone had ended the app behind the camera. */
export async function lostStoryPhoto(store: string): Promise<Chosen> {
  return photoOf(await lostPicture(placeOf(store)));
}

async function photoOf(picture: Picture | null): Promise<Chosen> {
  if (!picture) return {};
  return { base64: await fittingJpeg(picture, limits).finally(() => deletePicture(picture.uri)) };
}
