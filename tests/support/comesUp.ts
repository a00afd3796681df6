import type { Locator } from 'playwright-core';

/** Waits until the page has brought something into sight by itself: a press on it would scroll there first. */
export async function comesUp(part: Locator): Promise<void> {
  const element = await part.elementHandle();
  await part
    .page()
    .waitForFunction((found) => (found?.getBoundingClientRect().bottom ?? 9_999) < 500, element);
}
