import { openPhone, type Phone } from '../../tests/support/browser';

/** Measures something on a phone of its own; `at` sets its clock, which can then be put forward. */
export async function onPhone<T>(measurement: (phone: Phone) => Promise<T>, at?: string): Promise<T> {
  const { phone, close } = await openPhone({ at });
  try {
    return await measurement(phone);
  } finally {
    await close();
  }
}
