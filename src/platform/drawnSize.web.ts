import type { ImageLoadEvent } from 'react-native';
import type { Size } from './drawnSize';

export function drawnSize({ nativeEvent }: ImageLoadEvent): Size {
  // The web library hands on the browser's own event.
  const { naturalWidth, naturalHeight } = (nativeEvent as unknown as Event).target as HTMLImageElement;
  return { width: naturalWidth, height: naturalHeight };
}
