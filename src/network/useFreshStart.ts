import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

/**
 * Counts how often something began anew: at a press, and whenever somebody comes back to the app. A reading about
 * this number holds nothing of what was read before.
 */
export function useFreshStart() {
  const [start, setStart] = useState(0);
  const beginAnew = () => setStart((starts) => starts + 1);
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') setStart((starts) => starts + 1);
    });
    return () => subscription.remove();
  }, []);
  return [start, beginAnew] as const;
}
