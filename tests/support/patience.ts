import type { Locator, Page } from 'playwright-core';
import { centreOf, type Spot } from './fingers';

/** The newest first. Another window may have been pressed between two presses of the app. */
const presses = new WeakMap<Page, (Spot & { at: number })[]>();
let isPatient = false;

/**
 * Lets whoever walks look before they press once more at the same place, as a person does. The app takes what comes
 * sooner for a second tap, which was not meant for what has come there.
 */
export function learnPatience(page: Page) {
  if (isPatient) return;
  isPatient = true;
  const locators: Locator = Object.getPrototypeOf(page.locator('html'));
  const { click } = locators;
  locators.click = async function (this: Locator, options) {
    if (options?.trial) return click.call(this, options);
    await click.call(this, { ...options, trial: true });
    const press = await centreOf(this, 2_000);
    const before = presses.get(this.page()) ?? [];
    const last = before.find(({ x, y }) => Math.hypot(press.x - x, press.y - y) < 30);
    if (last) {
      await this.page().waitForTimeout(Math.max(400, last.at + 750 - Date.now()));
    }
    await click.call(this, options);
    presses.set(this.page(), [{ ...press, at: Date.now() }, ...before.slice(0, 1)]);
  };
}
