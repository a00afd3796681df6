import { decodeQR } from 'qr/decode.js';

const canvas = document.createElement('canvas');

/** The text of the QR code in an image or a frame of the page's camera, or null. Only the preview uses it. */
export function qrIn(source: CanvasImageSource, width: number, height: number): string | null {
  const context = canvas.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D;
  canvas.width = width;
  canvas.height = height;
  context.drawImage(source, 0, 0, width, height);
  try {
    return decodeQR(context.getImageData(0, 0, width, height));
  } catch {
    return null;
  }
}
