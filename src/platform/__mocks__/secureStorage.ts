import { keystore } from '#dev/testing/keystore';

/** Takes the keys that a phone takes, and no others. */
function checked(key: string): string {
  if (!/^[\w.-]+$/.test(key)) throw new Error(`Not a storage key: ${key}`);
  return key;
}

export const getItem = jest.fn<Promise<string | null>, [string]>();
export const setItem = jest.fn<Promise<void>, [string, string]>();
export const setItemSync = jest.fn<void, [string, string]>();
export const deleteItem = jest.fn<Promise<void>, [string]>();

// Each test finds the phone empty and sound, whatever the one before it made of it.
beforeEach(() => {
  keystore.clear();
  getItem.mockReset().mockImplementation(async (key) => keystore.get(checked(key)) ?? null);
  setItem.mockReset().mockImplementation(async (key, value) => void keystore.set(checked(key), value));
  setItemSync.mockReset().mockImplementation((key, value) => void keystore.set(checked(key), value));
  deleteItem.mockReset().mockImplementation(async (key) => void keystore.delete(checked(key)));
});
