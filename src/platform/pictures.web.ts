/*
 * Gets pictures through the browser's file input and hands them out as object URLs with their size
 * in pixels. A chosen file is decoded before its size is read; cropping and JPEG encoding share
 * one canvas routine, which makes a new object URL for its result. A returned address keeps its
 * picture in memory until deletePicture revokes it or the page goes.
 */
import type { PermissionAnswer } from './location';
import { qrIn } from './pageQr';
import type { Picture, PictureChoice } from './pictures';

/** A page needs no permission for the files that the person chooses. */
export async function askForPictures(): Promise<PermissionAnswer> {
  return { granted: true, canAskAgain: true };
}

export async function pickPicture({ quality = 1, crop }: PictureChoice = {}): Promise<Picture | null> {
  const file = await chosenFile();
  if (!file) return null;
  const uri = URL.createObjectURL(file);
  const image = await loaded(uri);
  // Without a crop nothing is encoded again, so `quality` has no effect here.
  if (!crop) return { uri, width: image.naturalWidth, height: image.naturalHeight };
  // The phone lets the person choose the part to keep; here it is the middle.
  const [across, down] = crop;
  // The largest part with the proportions of `crop` that still fits: 4000 by 3000 with [1, 1]
  // gives min(4000, 3000) = 3000, so 3000 by 3000.
  const scale = Math.min(image.naturalWidth / across, image.naturalHeight / down);
  const part = { width: across * scale, height: down * scale };
  return drawn(image, part, part, quality);
}

/** A phone's browser opens its camera for this; a computer lets the person choose a file. */
export async function takePicture(): Promise<Picture | null> {
  const file = await chosenFile('environment');
  if (!file) return null;
  const uri = URL.createObjectURL(file);
  const { naturalWidth: width, naturalHeight: height } = await loaded(uri);
  return { uri, width, height };
}

/** A page goes on behind the camera. */
export async function lostPicture(): Promise<Picture | null> {
  return null;
}

function chosenFile(camera = ''): Promise<File | null> {
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = 'image/*';
  input.capture = camera;
  return new Promise((resolve) => {
    input.addEventListener('change', () => resolve(input.files?.[0] ?? null));
    // Closing the chooser without a file fires no change event; without this the caller would wait
    // for ever.
    input.addEventListener('cancel', () => resolve(null));
    input.click();
  });
}

async function loaded(uri: string): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = uri;
  // The natural size may still be 0 before this ends. Data that is no readable picture rejects
  // here.
  await image.decode();
  return image;
}

export async function encodeJpeg(
  uri: string,
  { quality, width, height }: { quality: number; width?: number; height?: number },
): Promise<Picture & { base64: string }> {
  const image = await loaded(uri);
  const whole = { width: image.naturalWidth, height: image.naturalHeight };
  // One given side sets the scale of the other: width 800 for 4000 by 3000 gives 0.2, so 800 by
  // 600. With both given, each is taken as it is and the proportions may change.
  const scale = width ? width / whole.width : height ? height / whole.height : 1;
  const size = { width: width ?? whole.width * scale, height: height ?? whole.height * scale };
  return drawn(image, whole, size, quality);
}

type Size = { width: number; height: number };

/** The middle of an image, as large as `part`, as a JPEG of the given size. */
async function drawn(image: HTMLImageElement, part: Size, size: Size, quality: number) {
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(size.width);
  canvas.height = Math.round(size.height);
  const left = (image.naturalWidth - part.width) / 2;
  const top = (image.naturalHeight - part.height) / 2;
  canvas
    .getContext('2d')
    ?.drawImage(image, left, top, part.width, part.height, 0, 0, canvas.width, canvas.height);
  // Encoded once, so that the file behind `uri` and the `base64` text hold the same bytes.
  const address = canvas.toDataURL('image/jpeg', quality);
  const file = await (await fetch(address)).blob();
  return {
    uri: URL.createObjectURL(file),
    width: canvas.width,
    height: canvas.height,
    base64: address.slice(address.indexOf(',') + 1),
  };
}

export function deletePicture(uri: string): void {
  URL.revokeObjectURL(uri);
}

export async function readQrCodes(uri: string): Promise<string[]> {
  const image = await loaded(uri);
  const text = qrIn(image, image.naturalWidth, image.naturalHeight);
  return text === null ? [] : [text];
}
