import type { Page } from 'playwright-core';

type Spot = { x: number; y: number };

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
