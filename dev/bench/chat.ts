import type { Page } from 'playwright-core';
import { closeBrowser, openPhone, type Phone } from '../../tests/support/browser';
import { fingers } from '../../tests/support/fingers';
import { leastEffortOf } from './frames';
import { onPhone } from './onPhone';

/**
 * How a phone keeps up with a conversation of 500 messages with photos while it opens and is scrolled, and with
 * somebody who writes. Wanted: no block above 200 ms, 95 of 100 frames, and 50 ms for a key. Run with
 * `npx tsx dev/bench/chat.ts`.
 */
async function measure() {
  const reading = await readLongThread();
  const writing = await onPhone(write);
  await closeBrowser();
  return { ...reading, writing };
}

async function readLongThread() {
  const { phone, close } = await openPhone({ example: 'longThread' });
  const { page, press } = phone;
  await page.waitForTimeout(1000);
  const opening = await leastEffortOf(page, async () => {
    await press('Apri');
    await page.waitForTimeout(1500);
    await press('Indietro');
  });
  await press('Apri');
  await page.waitForTimeout(1000);
  const scrolling = await leastEffortOf(page, () => scroll(page));
  await close();
  return { opening, scrolling };
}

/**
 * A finger that pushes the list down by half a screen, again and again, as somebody does who looks for a message. It
 * rests before it lifts: how far a flung list flies depends on this machine's moment.
 */
async function scroll(page: Page) {
  const { drag, lift } = await fingers(page);
  for (let push = 0; push < 8; push++) {
    await drag({ x: 200, y: 250 }, { x: 0, y: 450 }, 12);
    await page.waitForTimeout(120);
    await lift();
    await page.waitForTimeout(800);
  }
}

async function write({ page, press, signIn }: Phone) {
  await signIn('Giulia Ferrari');
  await press('Chat');
  await press('Apri chat Luca Moretti');
  const composer = page.getByLabel('Scrivi un messaggio');
  await composer.click();
  await page.waitForTimeout(1000);
  return leastEffortOf(page, () => composer.pressSequentially('Ciao a tutti', { delay: 80 }));
}

measure().then(({ opening, scrolling, writing }) => {
  const ms = (time: number) => `${time.toFixed(0)} ms`;
  console.log(`Longest block while 500 messages open: ${ms(opening.longestBlock)} (wanted: 200 at most)`);
  const frames = scrolling.framesInTime.toFixed(0);
  console.log(`Frames kept while they are scrolled: ${frames} of 100 (wanted: 95 at least)`);
  console.log(`Longest block for a key in the composer: ${ms(writing.longestBlock)} (wanted: 50 at most)`);
});
