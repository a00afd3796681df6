import { useEffect, useState } from 'react';

/**
 * Whether this has changed within the last moment. What an answer or the time has moved takes no press until then:
 * the finger was on its way to what stood there before. What a press itself brings under the finger needs no such
 * care, since every `Pressable` leaves out a second tap.
 */
export function useJustChanged(what: string | number | boolean, moment = 1_000): boolean {
  const [settled, setSettled] = useState(what);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(what), moment);
    return () => clearTimeout(timer);
  }, [what, moment]);
  return settled !== what;
}

/** Whether the component has only just appeared. */
export function useJustAppeared(moment = 500): boolean {
  const [isNew, setNew] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setNew(false), moment);
    return () => clearTimeout(timer);
  }, [moment]);
  return isNew;
}
