import { type RefObject, useInsertionEffect, useRef } from 'react';

/** What holds now, for functions that outlive the render in which they were made. */
export function useLatest<T>(value: T): RefObject<T> {
  const latest = useRef(value);
  useInsertionEffect(() => {
    latest.current = value;
  });
  return latest;
}
