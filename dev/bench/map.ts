import { chromium, type Page } from 'playwright-core';
import { findChromium } from '../../scripts/chromium';
import { fingers } from '../../tests/support/fingers';
import { exportApp } from '../preview/expo';
import { servePreview } from '../preview/server';
import { effortOf } from './frames';

/**
 * Frames kept while a map of 300 markers is dragged, under a processor slowed 4 times. Wanted: 95 of 100 at
 * least. Run with `npx tsx dev/bench/map.ts`.
 */

const frameMs = 1000 / 60;

/** How many of 100 frames came in time. `folder` holds the built preview. */
export async function measureMapFrames(folder: string): Promise<number> {
  const preview = await servePreview({ source: { folder } });
  const browser = await chromium.launch({ executablePath: findChromium() ?? undefined });
  try {
    const page = await browser.newPage({ viewport: { width: 412, height: 800 }, hasTouch: true });
    await page.goto(`${preview.address}/app?example=fullMap`);
    await page.getByLabel('Persona 299').waitFor();
    await page.waitForLoadState('networkidle');
    return await framesWhileDragged(page);
  } finally {
    await browser.close();
    preview.close();
  }
}

async function framesWhileDragged(page: Page): Promise<number> {
  const { put, move, lift } = await fingers(page);
  await put({ x: 200, y: 400 });
  const { framesInTime } = await effortOf(page, async () => {
    for (let step = 0; step < 180; step++) {
      const turn = step / 15;
      void move({ x: 200 + 90 * Math.sin(turn), y: 400 + 90 * Math.sin(turn * 1.3) });
      await new Promise((resolve) => setTimeout(resolve, frameMs));
    }
  });
  await lift();
  return framesInTime;
}

if (require.main === module) {
  exportApp('web')
    .then(measureMapFrames)
    .then((kept) =>
      console.log(
        `Map with 300 markers dragged: ${kept.toFixed(0)} of 100 frames in time (wanted: 95 at least)`,
      ),
    );
}
