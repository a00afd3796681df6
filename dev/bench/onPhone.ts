import { openPhone, type Phone, type Start } from '../../tests/support/browser';

/** Measures something on a phone of its own. */
export async function onPhone<T>(measurement: (phone: Phone) => Promise<T>, start?: Start): Promise<T> {
  const { phone, close } = await openPhone(start);
  try {
    return await measurement(phone);
  } finally {
    await close();
  }
}
