import { fittingJpeg } from '#/core/pictures/fittingJpeg';
import { askForCamera } from '#/platform/camera';
import { deletePicture, type Picture } from '#/platform/pictures';
import type { RecordedFile } from '#/platform/recorder';

/** What a message takes along: the fields of its command. */
export type CapturedMedia =
  | { mediaType: 'image'; base64: string; durationSeconds: null }
  | { mediaType: 'audio'; base64: string; durationSeconds: number };

/** A voice note ends by itself after a minute. */
export const longestVoiceMs = 60_000;
const mostBytes = 512_000;
const mostCharacters = 682_668;

export const captureNotices = {
  camera: 'Fotocamera non autorizzata. Consenti la fotocamera a ZEFO nelle impostazioni del telefono.',
  photo: 'Foto non inviata. Riprova con una foto più leggera (massimo 500 KB).',
  start: 'Nota vocale non avviata. Consenti il microfono a ZEFO nelle impostazioni del telefono.',
  short: 'Nota vocale troppo breve: tieni la registrazione almeno un secondo.',
  voice: 'Nota vocale non inviata. Massimo 60 secondi e 500 KB.',
};

export type PhotoSource = 'gallery' | 'camera';

export async function cameraAllowed(): Promise<boolean> {
  return (await askForCamera()).granted;
}

/** A photo as small as the circuit takes it; null when the person chose none, or left meanwhile. */
export async function photoOf(picture: Picture | null, isOpen: () => boolean): Promise<CapturedMedia | null> {
  if (!picture) return null;
  try {
    if (!isOpen()) return null;
    // One full of detail may still be too large at the first quality.
    const limits = { width: 1280, qualities: [0.65, 0.5, 0.35], most: mostCharacters };
    return { mediaType: 'image', base64: await fittingJpeg(picture, limits), durationSeconds: null };
  } finally {
    deletePicture(picture.uri);
  }
}

/** Fails when the recording is larger or longer than the circuit takes. */
export async function voiceNote(file: RecordedFile, seconds: number): Promise<CapturedMedia> {
  if (file.size === 0 || file.size > mostBytes || seconds > 61) throw new Error('VOICE_SIZE');
  return { mediaType: 'audio', base64: await file.base64(), durationSeconds: Math.min(seconds, 60) };
}
