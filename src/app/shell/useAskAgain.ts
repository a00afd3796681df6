import { useEffect } from 'react';
import { AppState } from 'react-native';

const afterMs = 30_000;

/**
 * Asks again while an answer is missing that got lost on its way: what it would open is closed meanwhile, and nobody
 * could tell why. Rests in the background.
 */
export function useAskAgain(isMissing: boolean, ask: () => Promise<void>): void {
  useEffect(() => {
    if (!isMissing) return;
    const timer = setInterval(() => {
      if (AppState.currentState !== 'background') void ask();
    }, afterMs);
    return () => clearInterval(timer);
  }, [isMissing, ask]);
}
