/** The keystore of a phone that each test finds empty. It takes the keys that a phone takes, and no others. */
const stored = new Map<string, string>();

beforeEach(() => stored.clear());

function checked(key: string): string {
  if (!/^[\w.-]+$/.test(key)) throw new Error(`Not a storage key: ${key}`);
  return key;
}

export const getItem = jest.fn(async (key: string) => stored.get(checked(key)) ?? null);
export const setItem = jest.fn(async (key: string, value: string) => void stored.set(checked(key), value));
export const setItemSync = jest.fn((key: string, value: string) => void stored.set(checked(key), value));
export const deleteItem = jest.fn(async (key: string) => void stored.delete(checked(key)));
