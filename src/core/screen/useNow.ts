import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

/** What time it is: it moves on every so many milliseconds, and at once when somebody comes back to the app. */
export function useNow(every = 60_000): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const moveOn = () => setNow(Date.now());
    const timer = setInterval(moveOn, every);
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') moveOn();
    });
    return () => {
      clearInterval(timer);
      subscription.remove();
    };
  }, [every]);
  return now;
}
