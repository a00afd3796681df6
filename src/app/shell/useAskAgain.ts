import { useEffect } from 'react';
import { AppState } from 'react-native';

const firstMs = 30_000;
const longestMs = 300_000;

/**
 * Asks again while an answer is missing that got lost on its way: what it would open is closed meanwhile, and nobody
 * could tell why. Does so ever more rarely, for a service may lack an area for good, and rests in the background.
 */
export function useAskAgain(isMissing: boolean, ask: () => Promise<unknown>): void {
  useEffect(() => {
    if (!isMissing) return;
    let timer: ReturnType<typeof setTimeout>;
    function askAfter(ms: number) {
      clearTimeout(timer);
      timer = setTimeout(() => {
        void ask();
        askAfter(Math.min(2 * ms, longestMs));
      }, ms);
    }
    askAfter(firstMs);
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') askAfter(firstMs);
      else clearTimeout(timer);
    });
    return () => {
      clearTimeout(timer);
      subscription.remove();
    };
  }, [isMissing, ask]);
}
