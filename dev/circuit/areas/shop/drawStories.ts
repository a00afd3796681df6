/**
 * Makes the photos and the film of the stores' stories: `npx tsx dev/circuit/areas/shop/drawStories.ts`. Needed
 * again only for new ones.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { findChromium } from '../../../../scripts/chromium';
import { writePictures } from '../../../icons/pictures';
import { seeded } from '../../../testing/random';
import { drinks } from './drawing/drinks';
import { oven } from './drawing/oven';
import { pizza } from './drawing/pizza';
import { plates } from './drawing/plates';
import { scatter, scene, strew } from './drawing/scene';
import { photoFolder } from './photos';

const width = 540;
const height = 960;
const folder = join(photoFolder, 'stories');
/**
 * One generator serves all the photos in the order they are listed, so a new entry that draws from
 * it changes the random details of those after it.
 */
const random = seeded(31);

const dough =
  '<g filter="url(#drop)"><circle r="46" fill="#f6ead2"/></g><path d="M-30 -12A32 32 0 0 1 0 -32" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round" opacity=".7"/>';
const flour = '<circle r="9" fill="#fff" opacity=".5"/>';

/**
 * A name that plates does not know gives an empty drawing, and the photo then shows only its
 * words; no error is raised.
 */
const plate = (name: string) => plates[name]?.(random, '') ?? '';

/** Each with the words that the store wrote across it. */
const photos: Record<string, [drawing: string, words: string]> = {
  impasto: [
    scene('wood', strew(scatter(random, 40, 190), flour) + strew(scatter(random, 5, 82), dough)),
    '48 ore',
  ],
  diavola: [pizza('Diavola', 'Pomodoro, mozzarella, salame piccante.', random), 'Piccante!'],
  colazione: [plate('Cornetto alla crema'), 'Buongiorno'],
  cappuccino: [drinks.Cappuccino?.() ?? '', 'Con o senza cacao?'],
  tagliatelle: [plate('Tagliatelle al ragù'), 'Fatte a mano'],
  caprese: [plate('Torta caprese'), 'Senza farina'],
  gnocchi: [plate('Gnocchi alla sorrentina'), 'Oggi gnocchi'],
};

/** A dish from so near that it fills the phone. */
function closeUp([drawing, words]: [string, string]): string {
  // The dish is 360 high and has to fill 960, a scale of about 2.67. Its 480 then become 1280
  // wide, so it starts at (540 - 1280) / 2 = -370 and loses the same amount on both sides.
  const scale = height / 360;
  return `<style>.dish{position:absolute;left:${(width - 480 * scale) / 2}px;transform:scale(${scale});transform-origin:0 0}
.words{position:absolute;top:170px;width:100%;text-align:center;font:italic 700 64px Georgia,serif;color:#fff;text-shadow:0 3px 14px #000c}</style>
<div class="dish">${drawing}</div><div class="words">${words}</div>`;
}

async function film(file: string): Promise<void> {
  // Without a Chromium found, undefined leaves the choice of browser to Playwright.
  const browser = await chromium.launch({
    executablePath: findChromium() ?? undefined,
    args: ['--no-sandbox'],
  });
  try {
    const page = await browser.newPage();
    await page.setContent(`<canvas width="360" height="640"></canvas>`);
    // The oven script looks for the canvas, so the page's content must be set first. The script's
    // promise is awaited and yields the film as base64, after recording in real time for about
    // five seconds.
    writeFileSync(join(folder, file), Buffer.from(await page.evaluate<string>(oven), 'base64'));
    console.log(join(folder, file));
  } finally {
    // Closes the browser also when recording or writing fails, since it would otherwise keep
    // running.
    await browser.close();
  }
}

// Each key becomes a file name, such as impasto.jpg. The film waits for the photos and is not made
// if they fail.
writePictures(
  Object.entries(photos).map(([name, photo]) => ({
    file: join(folder, `${name}.jpg`),
    html: closeUp(photo),
    width,
    height,
  })),
).then(() => film('forno.webm'));
