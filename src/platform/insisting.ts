const pausesMs = [50, 500];

/** A phone's keystore and its files fail now and then, and work the next moment. */
export async function insisting<T>(work: () => Promise<T>): Promise<T> {
  for (const pause of pausesMs) {
    try {
      return await work();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
  return work();
}
