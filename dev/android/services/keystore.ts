/** Short texts that outlive the app: after SecureStoreModule.kt. */
export function createKeystore() {
  const items = new Map<string, string>();
  const read = (key: string) => items.get(key) ?? null;
  const write = (value: string, key: string) => void items.set(key, value);
  const module = {
    getValueWithKeyAsync: async (key: string) => read(key),
    setValueWithKeyAsync: async (value: string, key: string) => write(value, key),
    setValueWithKeySync: write,
    deleteValueWithKeyAsync: async (key: string) => void items.delete(key),
  };
  return { ExpoSecureStore: module };
}
