import { accessSync, constants, mkdirSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';
import { chromium } from 'playwright-core';

export interface Picture {
  file: string;
  html: string;
  width: number;
  /** Left out, the picture is as high as the page. */
  height?: number;
  scale?: number;
}

/** Draws each page in the system's Chromium and writes it as a PNG; what the page leaves bare is transparent. */
export async function writePictures(pictures: Picture[]): Promise<void> {
  const browser = await chromium.launch({ executablePath: findChromium(), args: ['--no-sandbox'] });
  try {
    for (const { file, html, width, height, scale = 1 } of pictures) {
      const page = await browser.newPage({
        viewport: { width, height: height ?? 600 },
        deviceScaleFactor: scale,
      });
      await page.setContent(html);
      mkdirSync(dirname(file), { recursive: true });
      await page.screenshot({ path: file, fullPage: height === undefined, omitBackground: true });
      await page.close();
      console.log(file);
    }
  } finally {
    await browser.close();
  }
}

function findChromium(): string {
  const searched: string = process.env.PATH ?? '';
  const names = ['chromium', 'chromium-browser', 'google-chrome'];
  const found = searched
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name)))
    .find(runs);
  if (!found) throw new Error('No Chromium on PATH');
  return found;
}

function runs(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
