import assert from 'node:assert/strict';
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { after, test } from 'node:test';
import { browserArguments, closeBrowser, openPhone, type Phone, type Start } from './browser';

export type { Phone, Start };

const failures = join(__dirname, '../../.preview/failures');

// A walk is over before the app's code would be worth optimizing.
browserArguments.push('--js-flags=--no-opt,--no-maglev,--no-sparkplug');

after(closeBrowser);

/**
 * A test that walks through the built app. An error that the app does not catch fails it. Many walks side by side
 * keep a machine so busy that a wait may run out of time: among all of them, one that failed is walked once more, and
 * says so.
 */
export function walk(name: string, steps: (phone: Phone) => Promise<void>, start: Start = {}) {
  test(name, { timeout: 240_000 }, async () => {
    try {
      await go(name, steps, start);
    } catch (failure) {
      if (!process.env.SECOND_TRY) throw failure;
      console.error(`Failed once, walked again: ${name}\n${failure}`);
      await go(name, steps, start);
    }
  });
}

async function go(name: string, steps: (phone: Phone) => Promise<void>, start: Start) {
  const { phone, pages, errors, close } = await openPhone(start);
  try {
    await steps(phone);
    assert.deepEqual(errors, []);
  } catch (failure) {
    mkdirSync(failures, { recursive: true });
    const picture = join(failures, name.replace(/[^\w]+/g, '-'));
    for (const [place, page] of pages().entries()) {
      await page.screenshot({ path: `${picture}-${place + 1}.png` });
    }
    console.error(`${name}: see ${picture}-1.png`, ...errors);
    throw failure;
  } finally {
    await close();
  }
}
