import { Image } from 'react-native';
import type { Size } from './drawnSize';

/** The web library's image view says only that it has drawn. */
export function drawnSize(address: string): Promise<Size> {
  return new Promise((resolve, reject) => {
    Image.getSize(address, (width, height) => resolve({ width, height }), reject);
  });
}
