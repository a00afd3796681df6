import type { Page } from 'playwright-core';
import { fingers } from '../../tests/fingers';
import { closeBrowser, openPhone } from '../../tests/phone';
import { leastEffortOf } from './frames';

/**
 * How a phone keeps up with a conversation of 500 messages with photos: while it opens, while it is scrolled, and
 * while somebody writes into it. Wanted: no block above 200 ms, 95 of 100 frames, and 50 ms for a key. Run with
 * `npx tsx dev/bench/chat.ts`.
 */
export async function measureChat() {
  const { phone, close } = await openPhone({ example: 'longThread' });
  const { page, press } = phone;
  try {
    await page.waitForTimeout(1000);
    const opening = await leastEffortOf(page, async () => {
      await press('Apri');
      await page.waitForTimeout(1500);
      await press('Indietro');
    });
    await press('Apri');
    await page.waitForTimeout(1000);
    const scrolling = await leastEffortOf(page, () => scroll(page));
    const input = page.getByLabel('Messaggio', { exact: true });
    await input.focus();
    const writing = await leastEffortOf(page, () => input.pressSequentially('Ciao a tutti', { delay: 80 }));
    return { opening, scrolling, writing };
  } finally {
    await close();
    await closeBrowser();
  }
}

/** A finger that pushes the list down by half a screen, again and again, as somebody does who looks for a message. */
async function scroll(page: Page) {
  const { drag, lift } = await fingers(page);
  for (let push = 0; push < 8; push++) {
    await drag({ x: 200, y: 250 }, { x: 0, y: 450 }, 12);
    await lift();
    await page.waitForTimeout(800);
  }
}

if (require.main === module) {
  measureChat().then(({ opening, scrolling, writing }) => {
    const ms = (time: number) => `${time.toFixed(0)} ms`;
    console.log(`Longest block while 500 messages open: ${ms(opening.longestBlock)} (wanted: 200 at most)`);
    const frames = scrolling.framesInTime.toFixed(0);
    console.log(`Frames kept while they are scrolled: ${frames} of 100 (wanted: 95 at least)`);
    console.log(`Longest block meanwhile: ${ms(scrolling.longestBlock)}`);
    console.log(`Longest block for a key: ${ms(writing.longestBlock)} (wanted: 50 at most)`);
  });
}
