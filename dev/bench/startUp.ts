import { closeBrowser, type Phone } from '../../tests/support/browser';
import { effortOf, median, slowDown, timeUntil } from './frames';
import { onPhone } from './onPhone';

/**
 * What a person waits for under a processor slowed 4 times: from the page's load to the tabs, and the longest
 * block while switching tabs. Wanted: 1 s, and under 100 ms. Run with `npx tsx dev/bench/startUp.ts`.
 */
const rounds = 5;

async function start(phone: Phone) {
  await phone.signIn('Giulia Ferrari');
  await phone.page.getByRole('tab', { name: 'Home' }).waitFor();
  const blocks = await longestBlocks(phone);
  await slowDown(phone.page);
  const starts: number[] = [];
  for (let round = 0; round < rounds; round++) {
    await phone.page.reload({ waitUntil: 'commit' });
    starts.push(await timeUntil(phone.page, ['Altro']));
  }
  return { start: median(starts), blocks };
}

/** The longest task after a press on each tab, the first time and once its area is loaded. */
async function longestBlocks({ page, press }: Phone) {
  await page.waitForTimeout(2000);
  const rounds: Record<string, number>[] = [];
  for (const _round of ['first', 'later']) {
    const longest: Record<string, number> = {};
    for (const tab of ['Ordina', 'Chat', 'Rete', 'Altro', 'Home']) {
      const { longestBlock } = await effortOf(page, async () => {
        await press(tab);
        await page.waitForTimeout(1500);
      });
      longest[tab] = longestBlock;
    }
    rounds.push(longest);
  }
  return rounds;
}

onPhone(start).then(({ start, blocks }) => {
  void closeBrowser();
  console.log(
    `Start to usable tabs, processor slowed 4 times: ${start.toFixed(0)} ms (wanted: 1000 at most)`,
  );
  for (const [round, longest] of blocks.entries()) {
    const tabs = Object.entries(longest).map(([tab, time]) => `${tab} ${time.toFixed(0)}`);
    const when = round === 0 ? 'the first time' : 'later';
    console.log(`Longest block on a press of a tab, ${when}: ${tabs.join(', ')} ms (wanted: under 100)`);
  }
});
