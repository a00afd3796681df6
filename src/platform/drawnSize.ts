import type { ImageLoadEvent } from 'react-native';

export type Size = { width: number; height: number };

/** The size of the picture that an image view has just drawn from an address. */
export async function drawnSize(_address: string, { nativeEvent }: ImageLoadEvent): Promise<Size> {
  return nativeEvent.source;
}
