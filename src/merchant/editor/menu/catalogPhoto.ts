import { deletePicture, encodeJpeg, pickPicture } from '#/platform/pictures';
import { type CatalogPhoto, validCatalogPhoto } from './catalogue';

const longestSide = 1280;

/** A new photo with its file, which the form shows. */
export type PickedPhoto = CatalogPhoto & { uri: string };

/** Lets somebody choose a photo, and makes it as small as the shop wants it; null when they choose none. */
export async function pickCatalogPhoto(): Promise<PickedPhoto | null> {
  const picture = await pickPicture();
  if (!picture) return null;
  try {
    const { uri, width, height } = picture;
    const isMeasured = [width, height].every((side) => Number.isFinite(side) && side > 0);
    if (!uri || !isMeasured) throw new Error('INVALID_PHOTO');
    const isLarge = Math.max(width, height) > longestSide;
    const side = width >= height ? { width: longestSide } : { height: longestSide };
    const { uri: file, base64 } = await encodeJpeg(uri, { quality: 0.65, ...(isLarge && side) });
    if (validCatalogPhoto({ base64 })) return { base64, uri: file };
    deletePicture(file);
    throw new Error('INVALID_PHOTO');
  } finally {
    deletePicture(picture.uri);
  }
}

export async function discardCatalogPhoto(photo: PickedPhoto | null | undefined): Promise<void> {
  if (photo) deletePicture(photo.uri);
}
