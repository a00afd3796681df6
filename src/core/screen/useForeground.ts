import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

/** Whether the app is on screen. */
export function useForeground(): boolean {
  const [state, setState] = useState(AppState.currentState);
  useEffect(() => {
    // It may have changed since the first drawing.
    setState(AppState.currentState);
    const subscription = AppState.addEventListener('change', setState);
    return () => subscription.remove();
  }, []);
  return state === 'active';
}
