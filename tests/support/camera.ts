import { writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { encodeQR } from 'qr';

/** The browser's camera plays this film, read anew each time the camera opens. */
const film = join(tmpdir(), `zefo-camera-${process.pid}.y4m`);

export const cameraArguments = [
  '--use-fake-device-for-media-stream',
  `--use-file-for-fake-video-capture=${film}`,
];

const width = 640;
const height = 480;

let free = Promise.resolve();

/** There is one camera for all phones of the browser: resolves when it is free, with the way to give it back. */
export async function borrowCamera(): Promise<() => void> {
  const before = free;
  let giveBack = () => {};
  free = new Promise((resolve) => {
    giveBack = resolve;
  });
  await before;
  return giveBack;
}

/** What the camera sees, until it sees another. */
export function showCamera(text: string): void {
  const code = encodeQR(text, 'raw', { border: 4 });
  const cell = Math.floor((height * 0.8) / code.length);
  const left = Math.floor((width - cell * code.length) / 2);
  const top = Math.floor((height - cell * code.length) / 2);
  const grey = Buffer.alloc(width * height, 150);
  for (let y = 0; y < cell * code.length; y++) {
    for (let x = 0; x < cell * code.length; x++) {
      const dark = code[Math.floor(y / cell)]?.[Math.floor(x / cell)];
      grey[(top + y) * width + left + x] = dark ? 30 : 230;
    }
  }
  const colourless = Buffer.alloc((width * height) / 2, 128);
  const head = `YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\nFRAME\n`;
  writeFileSync(film, Buffer.concat([Buffer.from(head), grey, colourless]));
}
