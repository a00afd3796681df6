import { fittingJpeg } from '#/core/pictures/fittingJpeg';
import { STORY_PHOTO_MAX_BASE64 } from '#/home/stories/publishing';
import { askForCamera } from '#/platform/camera';
import { askForPictures, deletePicture, pickPicture, takePicture } from '#/platform/pictures';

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

/** The photo as the service takes it, or why there is none; neither when the person chose none. */
export async function chooseStoryPhoto(
  from: StoryPhotoSource,
): Promise<{ base64?: string; refusal?: string }> {
  const { ask, pick, refused } = sources[from];
  try {
    if (!(await ask()).granted) return { refusal: refused };
    const picture = await pick({ quality: 0.8 });
    if (!picture) return {};
    return { base64: await fittingJpeg(picture, limits).finally(() => deletePicture(picture.uri)) };
  } catch {
    return { refusal: 'Foto non utilizzabile. Scegline un’altra.' };
  }
}
