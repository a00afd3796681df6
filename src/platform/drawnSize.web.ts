import type { Size } from './drawnSize';

/** The web library's image view says only that it has drawn. */
export async function drawnSize(address: string): Promise<Size> {
  const picture = new Image();
  picture.src = address;
  await picture.decode();
  return { width: picture.naturalWidth, height: picture.naturalHeight };
}
