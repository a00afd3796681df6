import type { ImageLoadEvent } from 'react-native';

export type Size = { width: number; height: number };

/** The size of the picture that an image view has just drawn. */
export function drawnSize({ nativeEvent }: ImageLoadEvent): Size {
  return nativeEvent.source;
}
