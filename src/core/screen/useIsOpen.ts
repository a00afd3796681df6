import { type RefObject, useEffect, useRef } from 'react';

/** Whether the screen is still open, for what was begun there and ends later. */
export function useIsOpen(): Readonly<RefObject<boolean>> {
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);
  return isOpen;
}
