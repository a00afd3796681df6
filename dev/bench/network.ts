import type { Page } from 'playwright-core';
import { closeBrowser, type Phone } from '../../tests/support/browser';
import { fingers } from '../../tests/support/fingers';
import { leastEffortOf } from './frames';
import { onPhone } from './onPhone';

/**
 * How a phone keeps up with a network of 3,905 people: while it opens, and while its graph is zoomed and moved.
 * Wanted: no block above 200 ms, and 95 of 100 frames. Run with `npx tsx dev/bench/network.ts`.
 */
async function useNetwork(phone: Phone) {
  const { page, press, sees } = phone;
  await phone.signIn('Sophie Lambert');
  await page.waitForTimeout(3000);
  const opening = await leastEffortOf(page, async () => {
    await press('Home');
    await openStructure(phone);
  });
  const branches = await openBranches(phone);
  const moving = await leastEffortOf(page, async () => {
    for (const zoom of ['Aumenta', 'Aumenta', 'Riduci', 'Riduci']) {
      await press(`${zoom} zoom rete`);
      await sees('Matrice 5×5');
      await moveAbout(page);
    }
  });
  return { opening, moving, branches };
}

async function openStructure({ page, press, sees }: Phone) {
  await press('Rete');
  await sees('Crescita della rete');
  await page.getByRole('tab', { name: 'Rete', exact: true }).first().click();
  await sees('3905 nel ramo');
  await page.waitForTimeout(1000);
}

/** Opens whoever is in sight in the graph, level after level; gives how many. */
async function openBranches({ page, press }: Phone): Promise<number> {
  await press('Grafo');
  await press('Schermo intero rete');
  for (let step = 0; step < 4; step++) await press('Riduci zoom rete');
  let opened = 0;
  for (; opened < 60; opened++) {
    const closed = page.getByLabel(/^Espandi /).filter({ visible: true });
    if ((await closed.count()) === 0) break;
    await closed.last().press('Enter');
  }
  return opened;
}

async function moveAbout(page: Page) {
  const { drag, lift } = await fingers(page);
  for (const [x, y] of [
    [-250, -40],
    [-250, -200],
    [250, 120],
    [250, -60],
  ] as const) {
    await drag({ x: x < 0 ? 330 : 80, y: 500 }, { x, y }, 15);
    await lift();
    await page.waitForTimeout(500);
  }
}

onPhone(useNetwork).then(({ opening, moving, branches }) => {
  void closeBrowser();
  const { longestBlock } = opening;
  console.log(`Longest block while 3,905 people open: ${longestBlock.toFixed(0)} ms (wanted: 200 at most)`);
  const frames = moving.framesInTime.toFixed(0);
  console.log(
    `Their graph zoomed and moved, ${branches} branches open: ${frames} of 100 frames (wanted: 95)`,
  );
  console.log(`Longest block meanwhile: ${moving.longestBlock.toFixed(0)} ms (wanted: 200 at most)`);
});
