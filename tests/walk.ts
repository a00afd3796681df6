import assert from 'node:assert/strict';
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { after, test } from 'node:test';
import { closeBrowser, openPhone, type Phone, type Start } from './phone';

export type { Phone, Start };

const failures = join(__dirname, '../.preview/failures');

after(closeBrowser);

/** A test that walks through the built app. An error that the app does not catch fails it. */
export function walk(name: string, steps: (phone: Phone) => Promise<void>, start: Start = {}) {
  test(name, { timeout: 180_000 }, async () => {
    const { phone, errors, close } = await openPhone(start);
    try {
      await steps(phone);
      assert.deepEqual(errors, []);
    } catch (failure) {
      mkdirSync(failures, { recursive: true });
      const picture = join(failures, `${name.replace(/[^\w]+/g, '-')}.png`);
      await phone.page.screenshot({ path: picture });
      console.error(`${name}: see ${picture}`, ...errors);
      throw failure;
    } finally {
      await close();
    }
  });
}
