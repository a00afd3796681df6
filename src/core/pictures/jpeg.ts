import { also, type Check, text } from '../checks/check';

/** A JPEG as base64 text of at most `most` characters; its first bytes are the same in every such file. */
export function jpegBase64(most: number): Check<string> {
  return also(
    text(most, 8),
    (value) => value.length % 4 === 0 && value.startsWith('/9j/') && isBase64(value),
  );
}

function isBase64(value: string): boolean {
  // To look for another character takes the phone less than half the time of matching them all.
  const end = value.search(/[^A-Za-z0-9+/]/);
  return end < 0 || /^={1,2}$/.test(value.slice(end));
}

const alphabet = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';

/** The same, of at most `most` bytes, and not cut off: its last bytes are those of every such file too. */
export function wholeJpegBase64(most: number): Check<string> {
  return also(jpegBase64(4 * Math.ceil(most / 3)), (value) => {
    const padding = value.length - value.replace(/=+$/, '').length;
    if ((value.length / 4) * 3 - padding > most) return false;
    const [high = 0, low = 0] = [value.slice(-8, -4), value.slice(-4)].map(bitsOf);
    // What the padding stands for must be zero: a file has only one text.
    const spare = 256 ** padding;
    const end = Math.floor((high * 2 ** 24 + low) / spare) % 2 ** 16;
    return low % spare === 0 && end === 0xffd9;
  });
}

function bitsOf(group: string): number {
  return [...group].reduce((bits, character) => bits * 64 + Math.max(0, alphabet.indexOf(character)), 0);
}

/** The address under which an image view shows the photo. */
export function jpegUri(base64: string): string {
  return `data:image/jpeg;base64,${base64}`;
}
