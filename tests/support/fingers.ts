import type { Locator, Page } from 'playwright-core';

export type Spot = { x: number; y: number };

/** Where a finger meets a thing; the page's corner for one that has gone. */
export async function centreOf(thing: Locator, timeout?: number): Promise<Spot> {
  const box = await thing.boundingBox({ timeout }).catch(() => null);
  return box ? { x: box.x + box.width / 2, y: box.y + box.height / 2 } : { x: 0, y: 0 };
}

/** Fingers on the page's glass. */
export async function fingers(page: Page) {
  const glass = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', spots: Spot[]) =>
    glass.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: spots.map((spot, id) => ({ ...spot, id })),
    });
  return {
    put: (...spots: Spot[]) => touch('touchStart', spots),
    move: (...spots: Spot[]) => touch('touchMove', spots),
    lift: () => touch('touchEnd', []),
    /** Moves one finger from a spot by some way, a step a frame. */
    async drag({ x, y }: Spot, way: Spot, steps = 20) {
      await touch('touchStart', [{ x, y }]);
      for (let step = 1; step <= steps; step++) {
        await page.waitForTimeout(8);
        await touch('touchMove', [{ x: x + (way.x * step) / steps, y: y + (way.y * step) / steps }]);
      }
    },
  };
}

/** The taps of a quick finger at one place, whatever the first of them brings there. */
export async function tapQuickly(thing: Locator, taps = 2) {
  await thing.click({ trial: true });
  // None of them belongs to what was pressed before.
  await thing.page().waitForTimeout(750);
  const { x, y } = await centreOf(thing);
  for (let tap = 0; tap < taps; tap++) {
    if (tap > 0) await thing.page().waitForTimeout(130);
    await thing.page().touchscreen.tap(x, y);
  }
}
