import { useState } from 'react';

/** Why the last try failed: it holds until somebody tries again, or has the screen read again. */
export function useComplaint(isReading: boolean) {
  const [text, complain] = useState('');
  const [wasReading, setWasReading] = useState(isReading);
  if (isReading !== wasReading) {
    setWasReading(isReading);
    if (isReading) complain('');
  }
  return [text, complain] as const;
}
