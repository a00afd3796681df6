import type { Locator, Page } from 'playwright-core';
import { centreOf, type Spot } from './fingers';

const lastPresses = new WeakMap<Page, Spot & { at: number }>();
let isPatient = false;

/**
 * Lets whoever walks look before they press once more at the same place, as a person does. The app takes what comes
 * at once for the second tap of a quick finger, which was not meant for what has come there.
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
    const last = lastPresses.get(this.page());
    if (last && Math.hypot(press.x - last.x, press.y - last.y) < 30) {
      await this.page().waitForTimeout(Math.max(400, last.at + 600 - Date.now()));
    }
    await click.call(this, options);
    lastPresses.set(this.page(), { ...press, at: Date.now() });
  };
}
