import type { Page } from 'playwright-core';
import { closeBrowser, type Phone } from '../../tests/support/browser';
import { fingers } from '../../tests/support/fingers';
import { leastEffortOf } from './frames';
import { onPhone } from './onPhone';

/**
 * How a phone keeps up with a wallet of 2,000 movements that is scrolled from end to end. Wanted: 95 of 100 frames,
 * and no block above 200 ms. Run with `npx tsx dev/bench/wallet.ts`.
 */
const pages = 40;

async function scrollHistory(phone: Phone) {
  await phone.signIn('Sophie Lambert');
  await openHistory(phone);
  return leastEffortOf(phone.page, () => leafThrough(phone.page));
}

async function openHistory({ press, sees }: Phone) {
  await press('Altro');
  await press('Transazioni');
  for (let read = 1; read < pages; read++) {
    await press('Altri movimenti');
    await sees(`Cronologia NB (${(read + 1) * 50})`);
  }
}

/** A finger that pushes the list down by half a screen, again and again, from wherever it is. */
async function leafThrough(page: Page) {
  const { drag, lift } = await fingers(page);
  for (let push = 0; push < 12; push++) {
    await drag({ x: 200, y: 250 }, { x: 0, y: 450 }, 12);
    await lift();
    await page.waitForTimeout(800);
  }
}

onPhone(scrollHistory).then(({ framesInTime, longestBlock }) => {
  void closeBrowser();
  console.log(
    `2,000 movements scrolled: ${framesInTime.toFixed(0)} of 100 frames in time (wanted: 95 at least)`,
  );
  console.log(`Longest block meanwhile: ${longestBlock.toFixed(0)} ms (wanted: 200 at most)`);
});
