/*
 * Follows the browser's reduced-motion setting live: React reads the media query again at each
 * change it reports.
 */
import { useSyncExternalStore } from 'react';

const wish = window.matchMedia('(prefers-reduced-motion: reduce)');

function onChange(changed: () => void) {
  wish.addEventListener('change', changed);
  return () => wish.removeEventListener('change', changed);
}

export const useReducedMotion = () => useSyncExternalStore(onChange, () => wish.matches);
