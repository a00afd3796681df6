import assert from 'node:assert/strict';
import { test } from 'node:test';
import { type AndroidPhone, openPhone } from '../dev/phone/phone';

/** A test that walks through the app's Android build. An error that ends the app fails it. */
export function onPhone(
  name: string,
  steps: (phone: AndroidPhone) => Promise<void>,
  start?: Parameters<typeof openPhone>[0],
) {
  test(name, { timeout: 120_000 }, async () => {
    const phone = await openPhone(start);
    try {
      await steps(phone);
      assert.deepEqual(phone.crashes, []);
    } finally {
      phone.close();
    }
  });
}

export async function signOut({ press }: AndroidPhone, name: string) {
  await press('Altro');
  await press(name);
  await press('Esci dall’account');
  await press('OK');
}
