import { useEffect, useState } from 'react';

/**
 * Whether this has changed within the last moment. A button that has taken another's place takes no press until
 * then: the second tap of a quick finger was meant for what stood there before.
 */
export function useJustChanged(what: string | number | boolean, moment = 1_000): boolean {
  const [settled, setSettled] = useState(what);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(what), moment);
    return () => clearTimeout(timer);
  }, [what, moment]);
  return settled !== what;
}

/**
 * Whether the component has only just appeared. What asks for a confirmation may open right under the finger: the
 * second tap of a quick one must not answer it.
 */
export function useJustAppeared(moment = 500): boolean {
  const [isNew, setNew] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setNew(false), moment);
    return () => clearTimeout(timer);
  }, [moment]);
  return isNew;
}
