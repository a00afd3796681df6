import { scanFromURLAsync } from 'expo-camera';
import { Directory, File, Paths } from 'expo-file-system';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import * as ImagePicker from 'expo-image-picker';
import type { PermissionAnswer } from './location';
import { deleteItem, getItem, setItem } from './secureStorage';

export type Picture = { uri: string; width: number; height: number };

export type PictureChoice = {
  /** From 0 to 1; at 1 the picture comes as it is. */
  quality?: number;
  /** Width to height: the person chooses the part to keep. */
  crop?: [number, number];
};

export type CameraChoice = {
  /** From 0 to 1; at 1 the picture comes as it is. */
  quality?: number;
  /** What it is for. */
  place: string;
};

export function askForPictures(): Promise<PermissionAnswer> {
  return ImagePicker.requestMediaLibraryPermissionsAsync();
}

/** Lets the person choose one of their pictures; null when they don't. */
export async function pickPicture({ quality = 1, crop }: PictureChoice = {}): Promise<Picture | null> {
  const allowsEditing = crop !== undefined;
  const options: ImagePicker.ImagePickerOptions = {
    mediaTypes: ['images'],
    quality,
    allowsEditing,
    aspect: crop,
  };
  return pictureOf(await ImagePicker.launchImageLibraryAsync(options));
}

/** Holds what a picture is being taken for, as long as the camera's app is open. */
const cameraPlace = 'zefo.camera';
/** Nobody waits longer for a picture to go out that they have taken. */
const lostAfterMs = 900_000;

/** What the run before this one left there. */
let left: Promise<string | null> | undefined;

/**
 * Lets the person take a picture; null when they don't. The camera's permission must be granted. The phone may end
 * the app meanwhile: then `lostPicture` gives it to the same place.
 */
export async function takePicture({ quality = 1, place }: CameraChoice): Promise<Picture | null> {
  left = Promise.resolve(null);
  await setItem(cameraPlace, place).catch(() => {});
  try {
    return pictureOf(await ImagePicker.launchCameraAsync({ mediaTypes: ['images'], quality }));
  } finally {
    await deleteItem(cameraPlace).catch(() => {});
  }
}

/** The picker keeps no result for an app that was ended, but the camera has written its file all the same. */
export async function lostPicture(place: string): Promise<Picture | null> {
  left ??= getItem(cameraPlace);
  if ((await left) !== place) return null;
  left = Promise.resolve(null);
  await deleteItem(cameraPlace);
  const written = pickedFiles().filter(({ size }) => size > 0);
  const [last] = written.sort((one, other) => (other.modificationTime ?? 0) - (one.modificationTime ?? 0));
  if (!last || Date.now() - (last.modificationTime ?? 0) > lostAfterMs) return null;
  const work = ImageManipulator.manipulate(last.uri);
  const image = await work.renderAsync();
  const { width, height } = image;
  image.release();
  work.release();
  return handedOut({ uri: last.uri, width, height });
}

/** The names of the files that were handed out, until `deletePicture` deletes them. */
const inUse = new Set<string>();

const nameOf = (uri: string) => uri.slice(uri.lastIndexOf('/') + 1);

/** The picker writes each picture as a file of its own. */
function pickedFiles(): File[] {
  const folder = new Directory(Paths.cache, 'ImagePicker');
  return folder.exists ? folder.list().filter((entry) => entry instanceof File) : [];
}

function pictureOf({ assets }: ImagePicker.ImagePickerResult): Picture | null {
  const [asset] = assets ?? [];
  return handedOut(asset ? { uri: asset.uri, width: asset.width, height: asset.height } : null);
}

/** What else the picker leaves, such as the part that was cut out, still says where the picture was taken. */
function handedOut(picture: Picture | null): Picture | null {
  if (picture) inUse.add(nameOf(picture.uri));
  for (const { name, uri } of pickedFiles()) if (!inUse.has(name)) deletePicture(uri);
  return picture;
}

/** Writes the picture as a new JPEG file. With one side given, the other follows. */
export async function encodeJpeg(
  uri: string,
  { quality, width, height }: { quality: number; width?: number; height?: number },
): Promise<Picture & { base64: string }> {
  const work = ImageManipulator.manipulate(uri);
  if (width || height) work.resize({ width, height });
  const image = await work.renderAsync();
  try {
    const saved = await image.saveAsync({ format: SaveFormat.JPEG, compress: quality, base64: true });
    return { uri: saved.uri, width: saved.width, height: saved.height, base64: saved.base64 ?? '' };
  } finally {
    // A decoded photo takes tens of megabytes: too many to wait for the garbage collector.
    image.release();
    work.release();
  }
}

/** Deletes a file that this module wrote. One that is gone, or can't be deleted, is left to the system. */
export function deletePicture(uri: string): void {
  inUse.delete(nameOf(uri));
  try {
    new File(uri).delete();
  } catch {}
}

/** The texts of the QR codes in a picture, in the order found. */
export async function readQrCodes(uri: string): Promise<string[]> {
  const codes = await scanFromURLAsync(uri, ['qr']);
  return codes.map(({ data }) => data);
}
