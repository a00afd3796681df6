import { closeBrowser, type Phone } from '../../tests/support/browser';
import { homeSettings } from '../circuit/areas/home/settings';
import { countDrawings, holdAnimations, leastEffortOf, median, slowDown, timeUntil } from './frames';
import { onPhone } from './onPhone';

/**
 * How long somebody waits for their home, under a processor slowed 4 times: from the app's start until each of its
 * blocks is there, and how much of that the phone works. Then what React draws when the home is read again and
 * nothing is new. Wanted: 1 s, and nothing. Run with `npx tsx dev/bench/home.ts`.
 */
const rounds = 5;

/** One text of each block. */
const blocks = [
  'Bentornato Giulia',
  'LIVE · OGGI',
  'Adesso per te',
  'Trattoria sulla Mosa',
  'Altre offerte',
  'Pasticceria Amarena',
  'Nuovi nella tua rete',
  'Mappa dei negozi',
  'Pubblicità',
  'Info legali e contatti',
];

async function measure() {
  const start = await onPhone(startOfHome);
  const drawings = await onPhone(drawingsOfPoll, { holdsClock: true });
  await closeBrowser();
  return { ...start, drawings };
}

async function startOfHome({ page, signIn }: Phone) {
  await signIn('Giulia Ferrari');
  await timeUntil(page, blocks);
  const startAnew = async () => {
    await page.reload({ waitUntil: 'commit' });
    return timeUntil(page, blocks);
  };
  const { work } = await leastEffortOf(page, async () => void (await startAnew()));
  await slowDown(page);
  const waits: number[] = [];
  for (let round = 0; round < rounds; round++) waits.push(await startAnew());
  return { wait: median(waits), work };
}

async function drawingsOfPoll({ circuit, page, signIn, sees, pass }: Phone): Promise<number> {
  // The ads take turns by themselves.
  homeSettings(circuit).show_ads = false;
  const drawings = await countDrawings(page);
  await signIn('Giulia Ferrari');
  await sees('Info legali e contatti');
  await page.waitForTimeout(2000);
  await holdAnimations(page);
  const before = await drawings();
  const read = page.waitForResponse((reply) => reply.url().includes('view=pulse'));
  await pass(0.4);
  await read;
  await page.waitForTimeout(1500);
  return (await drawings()) - before;
}

measure().then(({ wait, work, drawings }) => {
  console.log(
    `Start to a whole home, processor slowed 4 times: ${wait.toFixed(0)} ms (wanted: 1000 at most)`,
  );
  console.log(`Of that the phone works ${work.toFixed(0)} ms`);
  console.log(`Drawings when its figures are read again and nothing is new: ${drawings} (wanted: 0)`);
});
