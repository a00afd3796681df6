import assert from 'node:assert/strict';
import { test } from 'node:test';
import { type Android, openAndroid } from '../../dev/android/android';

/** A test that walks through the app's Android build. An error that ends the app fails it. */
export function onAndroid(
  name: string,
  steps: (phone: Android) => Promise<void>,
  start?: Parameters<typeof openAndroid>[0],
) {
  test(name, { timeout: 120_000 }, async () => {
    const phone = await openAndroid(start);
    try {
      await steps(phone);
      assert.deepEqual(phone.crashes, []);
    } finally {
      phone.close();
    }
  });
}

export async function signOut({ press }: Android, name: string) {
  await press('Altro');
  await press(name);
  await press('Esci dall’account');
  await press('OK');
}
