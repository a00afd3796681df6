import { type ComponentRef, type RefObject, useEffect, useRef } from 'react';
import type { TextInput } from './kit';

/** Puts the cursor into the field that takes the returned reference, whenever there is another reason to. */
export function useFieldFocus(reason: unknown): RefObject<ComponentRef<typeof TextInput> | null> {
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  useEffect(() => {
    if (!reason) return;
    // The phone hears of the focus before it draws what has changed: a field that has just opened would refuse it.
    const frame = requestAnimationFrame(() => field.current?.focus());
    return () => cancelAnimationFrame(frame);
  }, [reason]);
  return field;
}
