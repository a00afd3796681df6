import { deletePicture, encodeJpeg, type Picture } from '#/platform/pictures';

type Limits = {
  /** A wider picture is scaled down to this many pixels. */
  width: number;
  /** Tried one after the other, each on the picture itself. */
  qualities: number[];
  /** The most characters that the base64 text may have. */
  most: number;
};

/** A picked picture as the base64 text of a JPEG that the server takes; fails with "IMAGE_SIZE" when none fits. */
export async function fittingJpeg(picture: Omit<Picture, 'height'>, limits: Limits): Promise<string> {
  const width = picture.width > limits.width ? limits.width : undefined;
  for (const quality of limits.qualities) {
    const { uri, base64 } = await encodeJpeg(picture.uri, { quality, width });
    deletePicture(uri);
    if (base64 !== '' && base64.length <= limits.most) return base64;
  }
  throw new Error('IMAGE_SIZE');
}

/** The same for a small picture, of a person or of a group. */
export function prepareJpeg(uri: string, width: number, most: number): Promise<string> {
  return fittingJpeg({ uri, width }, { width: 512, qualities: [0.7, 0.5, 0.35, 0.2], most });
}
