import type { FilePath } from './filePath';
import { fileAddress, fileSize, readBase64, readText, writeBase64, writeText } from './files.web';
import { qrIn } from './pageQr';
import { deletePicture, encodeJpeg } from './pictures.web';
import type { TicketPhotos } from './zefoTicket';

const longestSide = 2000;

type Note = { fingerprint: string; text: string };

export const ZefoTicket: TicketPhotos | null = {
  async recognize(uri, scope) {
    const { base64, text } = await look(uri);
    const fingerprint = await digest(base64);
    const folder = await folderOf(scope);
    await writeBase64(`${folder}/${fingerprint}.jpg`, base64);
    await writeText(`${folder}/last.json`, JSON.stringify({ fingerprint, text }));
    return scanOf(folder, { fingerprint, text });
  },
  async load(scope) {
    const folder = await folderOf(scope);
    const note: FilePath = `${folder}/last.json`;
    return (await fileSize(note)) === null ? null : scanOf(folder, JSON.parse(await readText(note)));
  },
  async sharedPhoto(scope, fingerprint) {
    return readBase64(`${await folderOf(scope)}/${fingerprint}.jpg`);
  },
};

async function scanOf(folder: FilePath, { fingerprint, text }: Note): Promise<string> {
  const uri = await fileAddress(`${folder}/${fingerprint}.jpg`);
  return JSON.stringify({ uri, fingerprint, text });
}

async function folderOf(scope: string): Promise<FilePath> {
  return `documents/zefo-tickets/${await digest(scope)}`;
}

/** The photo as the phone would keep it, and as much of its text as a page can read. */
async function look(uri: string): Promise<{ base64: string; text: string }> {
  const whole = await encodeJpeg(uri, { quality: 0.8 });
  const { width, height } = whole;
  const isLarge = Math.max(width, height) > longestSide;
  const side = width > height ? { width: longestSide } : { height: longestSide };
  const { uri: address, base64 } = isLarge ? await encodeJpeg(uri, { quality: 0.8, ...side }) : whole;
  const image = new Image();
  image.src = address;
  await image.decode();
  const text = await textIn(image);
  for (const written of new Set([whole.uri, address])) deletePicture(written);
  return { base64, text };
}

type Detector = { detect(image: HTMLImageElement): Promise<{ rawValue: string }[]> };

/**
 * Few browsers can read print. Any page can read a QR code, and takes the text in it for the ticket's own: held
 * before the camera, it stands for a printed ticket.
 */
async function textIn(image: HTMLImageElement): Promise<string> {
  const { TextDetector } = window as { TextDetector?: new () => Detector };
  const lines = TextDetector ? await new TextDetector().detect(image).catch(() => []) : [];
  const printed = lines.map(({ rawValue }) => rawValue).join('\n');
  return printed || (qrIn(image, image.naturalWidth, image.naturalHeight) ?? '');
}

async function digest(text: string): Promise<string> {
  const hash = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(text));
  return Array.from(new Uint8Array(hash), (byte) => byte.toString(16).padStart(2, '0')).join('');
}
