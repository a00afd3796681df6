/** Short texts that outlive the app: after SecureStoreModule.kt. */
export function createKeystore() {
  // Each call makes its own map, so two keystores share nothing.
  const items = new Map<string, string>();
  // An absent key reads as null, not undefined.
  const read = (key: string) => items.get(key) ?? null;
  // The value comes first and the key second, unlike Map.set.
  const write = (value: string, key: string) => void items.set(key, value);
  return {
    ExpoSecureStore: {
      ...{ getValueWithKeySync: read, getValueWithKeyAsync: async (key: string) => read(key) },
      ...{
        setValueWithKeySync: write,
        setValueWithKeyAsync: async (value: string, key: string) => write(value, key),
      },
      deleteValueWithKeyAsync: async (key: string) => void items.delete(key),
    },
  };
}
