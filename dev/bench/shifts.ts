import { closeBrowser, openPhone } from '../../tests/support/browser';
import { leastEffortOf } from './frames';

/**
 * How a phone keeps up with the shifts of a store with 60 people. Wanted: no block above 200 ms while a month of
 * them opens, and 100 ms for the next one. Run with `npx tsx dev/bench/shifts.ts`.
 */
async function measure() {
  const { phone, close } = await openPhone({ example: 'shifts' });
  const { page, press } = phone;
  await page.waitForTimeout(1000);
  const opening = await leastEffortOf(page, async () => {
    await press('Store');
    await page.waitForTimeout(1000);
    await press('Chiuso');
  });
  await press('Store');
  await page.waitForTimeout(1000);
  const next = await leastEffortOf(page, async () => {
    await press('Periodo successivo');
    await page.waitForTimeout(500);
  });
  await close();
  await closeBrowser();
  return { opening, next };
}

measure().then(({ opening, next }) => {
  const ms = (time: number) => `${time.toFixed(0)} ms`;
  console.log(
    `Longest block while a month of 60 people opens: ${ms(opening.longestBlock)} (wanted: 200 at most)`,
  );
  console.log(`Longest block for the next month: ${ms(next.longestBlock)} (wanted: 100 at most)`);
});
