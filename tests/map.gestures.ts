import assert from 'node:assert/strict';
import type { Locator, Page } from 'playwright-core';
import { fingers } from './support/fingers';
import { walk } from './support/walk';

const shop = 'Apri negozio Caffè della Cattedrale';

async function middle(thing: Locator) {
  const box = await thing.boundingBox();
  if (!box) throw new Error('It does not show.');
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 };
}

/** Notes where the shop stands in every frame that reaches the screen. */
async function watch(page: Page) {
  await page.evaluate(`{
    const shop = document.querySelector('[aria-label="${shop}"]');
    window.places = [];
    (function note() {
      places.push(shop.getBoundingClientRect().x);
      requestAnimationFrame(note);
    })();
  }`);
  return () => page.evaluate<number[]>('places');
}

const settled = (page: Page) => page.waitForTimeout(700);

walk(
  'the map follows a finger, and does not jump when it is let go',
  async ({ page, button }) => {
    const { drag, lift } = await fingers(page);
    const start = await middle(button(shop));
    const places = await watch(page);
    await drag({ x: 60, y: 330 }, { x: 90, y: -40 });
    await page.waitForTimeout(200);
    const held = await middle(button(shop));
    await lift();
    await settled(page);
    const end = await middle(button(shop));

    assert.ok(Math.abs(held.x - start.x - 90) < 1 && Math.abs(held.y - start.y + 40) < 1);
    assert.ok(Math.abs(end.x - held.x) < 1 && Math.abs(end.y - held.y) < 1);
    const way = await places();
    const back = way.filter((x, frame) => frame > 0 && x < (way[frame - 1] ?? x) - 1);
    assert.deepEqual(back, [], 'no frame shows the new view with the old displacement, or the reverse');
  },
  { example: 'maps' },
);

walk(
  'a quick finger flings the map, and a touch stops it',
  async ({ page, button }) => {
    const { drag, put, lift } = await fingers(page);
    async function flings(way: number): Promise<boolean> {
      const start = await middle(button(shop));
      await drag({ x: 200, y: 330 }, { x: way, y: 0 }, 6);
      await lift();
      await page.waitForTimeout(120);
      await put({ x: 200, y: 330 });
      const stopped = await middle(button(shop));
      await page.waitForTimeout(400);
      assert.ok(Math.abs((await middle(button(shop))).x - stopped.x) < 1, 'it went on under the finger');
      await lift();
      return Math.abs(stopped.x - start.x) > Math.abs(way) + 10;
    }
    // On a busy machine the finger may rest for a moment before it leaves, which is no fling.
    const pushes = [100, -100, 100, -100, 100];
    let flung = false;
    for (const way of pushes) flung ||= await flings(way);
    assert.ok(flung, 'it went on after the finger had left');
  },
  { example: 'maps' },
);

walk(
  'two fingers and a double tap zoom',
  async ({ page, sees }) => {
    const { put, move, lift } = await fingers(page);
    await sees('Negozi sulla mappa');
    await put({ x: 160, y: 200 }, { x: 240, y: 200 });
    for (let spread = 0; spread <= 40; spread += 4) {
      await move({ x: 160 - spread, y: 200 }, { x: 240 + spread, y: 200 });
    }
    await lift();
    // The browser keeps the first steps of a pinch to itself.
    await sees(/^12\.9$/);
    await page.touchscreen.tap(60, 330);
    await page.touchscreen.tap(62, 328);
    await sees(/^13\.9$/);
  },
  { example: 'maps' },
);

walk(
  'a marker can be pressed, and a drag that begins on it moves the map',
  async ({ page, button, press, sees }) => {
    const { drag, lift } = await fingers(page);
    const start = await middle(button(shop));
    await drag(start, { x: 0, y: 80 });
    await page.waitForTimeout(200);
    await lift();
    await settled(page);
    assert.ok((await middle(button(shop))).y > start.y + 60);
    await sees('Negozio: nessuno');
    await press(shop);
    await sees('Negozio: Caffè della Cattedrale');
  },
  { example: 'maps' },
);

walk(
  'a mouse drags the map and its wheel zooms',
  async ({ page, button, sees }) => {
    const start = await middle(button(shop));
    await page.mouse.move(60, 330);
    await page.mouse.down();
    await page.mouse.move(100, 300, { steps: 5 });
    await page.waitForTimeout(200);
    await page.mouse.up();
    assert.ok(Math.abs((await middle(button(shop))).x - start.x - 40) < 1);
    // The browser halves it on a screen of two dots a pixel.
    await page.mouse.wheel(0, -300);
    await sees(/^13$/);
  },
  { example: 'maps' },
);

walk(
  'markers glide to new places, a pan lays them out again',
  async ({ page, button, press }) => {
    const { drag, lift } = await fingers(page);
    const start = await middle(button('Driver'));
    await press('Avanti');
    await page.waitForTimeout(700);
    const underway = await middle(button('Driver'));
    await page.waitForTimeout(1200);
    const end = await middle(button('Driver'));
    assert.ok(underway.x < start.x - 5 && end.x < underway.x - 5, 'it moves over its time');
    await drag({ x: 60, y: 780 }, { x: 30, y: -30 });
    await page.waitForTimeout(200);
    await lift();
    await settled(page);
    const panned = await middle(button('Driver'));
    assert.ok(Math.abs(panned.x - end.x - 30) < 1 && Math.abs(panned.y - end.y + 30) < 1);
  },
  { example: 'maps' },
);
