import { useState } from 'react';
import { createOperations, forIdentity, type Navigation, startingPoint } from './navigation';

/** The shell's place, and the operations that change it: the same functions for the shell's whole life. */
export function useNavigation(identity: string | undefined) {
  const [place, setPlace] = useState<Navigation>({ ...startingPoint, identity });
  const [operations] = useState(() =>
    createOperations((change) => setPlace((now) => ({ ...now, ...change(now) }))),
  );
  // Changed while rendering, so that no panel is made for the new person at the former one's place.
  const here = place.identity === identity ? place : forIdentity(place, identity);
  if (here !== place) setPlace(here);
  return { place: here, operations };
}
