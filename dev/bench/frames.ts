import type { Page } from 'playwright-core';

/** What a page does while somebody uses it, under a processor slowed 4 times as a plain phone's is. */
const frameMs = 1000 / 60;

export async function slowDown(page: Page): Promise<void> {
  const processor = await page.context().newCDPSession(page);
  await processor.send('Emulation.setCPUThrottlingRate', { rate: 4 });
}

/** Keeps an eye on tasks that hold the page up; `longest` gives the worst since it was last asked. */
export async function watchBlocks(page: Page) {
  await page.evaluate(`{
    window.blocks = [];
    new PerformanceObserver((list) => blocks.push(...list.getEntries().map(({ duration }) => duration)))
      .observe({ type: 'longtask' });
  }`);
  return { longest: () => page.evaluate<number>('Math.max(0, ...blocks.splice(0))') };
}

/** How many of 100 frames came in time while something was done. */
export async function framesDuring(page: Page, act: () => Promise<void>): Promise<number> {
  await page.evaluate(`{
    window.frames = [];
    requestAnimationFrame(function note(time) {
      if (!window.frames) return;
      frames.push(time);
      requestAnimationFrame(note);
    });
  }`);
  await act();
  const times = await page.evaluate<number[]>('{ const seen = frames; window.frames = null; seen }');
  const due = ((times.at(-1) ?? 0) - (times[0] ?? 0)) / frameMs;
  return Math.min(100, ((times.length - 1) / due) * 100);
}

/** React tells whoever listens, as its own developer tools do, each time that it has drawn. */
export async function countDrawings(page: Page) {
  await page.addInitScript(`{
    window.drawings = 0;
    window.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberRoot: () => { drawings += 1; },
      onCommitFiberUnmount() {},
    };
  }`);
  await page.reload();
  return () => page.evaluate<number>('drawings');
}
