/**
 * A change that one area announces and others follow while they are on screen.
 * Listeners are called over a copy of the set, so they may come and go during the call.
 */
export function changeEvent<Details extends unknown[] = []>() {
  const listeners = new Set<(...details: Details) => void>();
  return {
    on(listener: (...details: Details) => void): () => void {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
    emit(...details: Details): void {
      for (const listener of [...listeners]) listener(...details);
    },
  };
}
