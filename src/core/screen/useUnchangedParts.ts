import { useState } from 'react';
import { keepingSameParts } from './sameParts';

/** The value, in which every part that says the same as at the last drawing is the same object: its view stays. */
export function useUnchangedParts<T>(value: T): T {
  const [shown, show] = useState(value);
  const next = keepingSameParts(shown, value);
  if (next !== shown) show(() => next);
  return next;
}
