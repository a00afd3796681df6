import type { Page } from 'playwright-core';
import { closeBrowser, type Phone } from '../../tests/support/browser';
import { fingers } from '../../tests/support/fingers';
import { type Shop, shopsOf } from '../circuit/areas/shop/shops';
import { countDrawings, effortOf } from './frames';
import { onPhone } from './onPhone';

/**
 * A menu of 110 dishes under a processor slowed 4 times: the longest block while it opens and scrolls, and the
 * frames kept, beside those that a plain page with the same photos keeps. Then what React draws when the orders
 * are read again and nothing is new. Wanted: 200 ms at most, 97 of 100 at least, and nothing. Run with
 * `npx tsx dev/bench/shop.ts`.
 */
async function measure() {
  const menu = await onPhone(scrollMenu);
  // A clock that can be put forward draws no true frames, so this has a phone of its own.
  const drawings = await onPhone(drawingsOfPoll, { holdsClock: true });
  await closeBrowser();
  return { ...menu, drawings };
}

/** All that the circuit's stores cook, at one of them. */
function serveLongMenu({ circuit }: Phone) {
  const [store, ...others] = shopsOf(circuit).slice(0, 3) as [Shop, ...Shop[]];
  const dishes = others.flatMap(({ menu }) => menu);
  store.menu.push(...dishes.map((dish) => ({ ...dish, punto_vendita_id: store.id })));
  store.menu.length = 110;
}

async function scrollMenu(phone: Phone) {
  const { page } = phone;
  serveLongMenu(phone);
  await phone.signIn('Giulia Ferrari');
  await phone.press('Ordina');
  await phone.sees('28 negozi');
  const opening = await effortOf(page, async () => {
    await phone.press('Pizzeria Vesuvio');
    await phone.sees('Margherita del giorno');
    await page.waitForTimeout(2000);
  });
  const scrolling = await effortOf(page, () => pushUp(page));
  return {
    frames: scrolling.framesInTime,
    plainFrames: await scrollPlainPage(page),
    block: Math.max(opening.longestBlock, scrolling.longestBlock),
  };
}

/** What there is to reach: the same photos beside some text, and no app around them. */
async function scrollPlainPage(menu: Page): Promise<number> {
  const photos = await menu.evaluate<string[]>('Array.from(document.images, ({ src }) => src)');
  const dishes = photos.map((photo) => `<p><img height="84" src="${photo}" width="84">Margherita</p>`);
  const page = await menu.context().newPage();
  await page.setContent(dishes.join(''));
  const { framesInTime } = await effortOf(page, () => pushUp(page));
  return framesInTime;
}

/** A finger that pushes the list up by half a screen, again and again, as somebody does who looks for a dish. */
async function pushUp(page: Page) {
  const { drag, lift } = await fingers(page);
  for (let push = 0; push < 12; push++) {
    await drag({ x: 200, y: 700 }, { x: 0, y: -450 }, 12);
    await lift();
    await page.waitForTimeout(800);
  }
}

async function drawingsOfPoll({ page, signIn, press, sees, pass }: Phone): Promise<number> {
  const drawings = await countDrawings(page);
  await signIn('Giulia Ferrari');
  await press('Ordina');
  await press('Ordini');
  await press(/^Storico/);
  await sees('7 giorni');
  await page.waitForTimeout(1500);
  const before = await drawings();
  const read = page.waitForResponse((reply) => !!reply.request().postData()?.includes('"orders"'));
  await pass(1.1);
  await read;
  await page.waitForTimeout(1500);
  return (await drawings()) - before;
}

measure().then(({ block, frames, plainFrames, drawings }) => {
  console.log(
    `Longest block in a menu of 110 dishes, slowed 4 times: ${block.toFixed(0)} ms (wanted: 200 at most)`,
  );
  console.log(
    `That menu scrolled: ${frames.toFixed(0)} of 100 frames in time (wanted: 97 at least); ` +
      `a plain page with its photos: ${plainFrames.toFixed(0)}`,
  );
  console.log(`Drawings when the orders are read again and nothing is new: ${drawings} (wanted: 0)`);
});
