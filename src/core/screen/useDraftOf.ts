import { useState } from 'react';
import { isSame } from '../kept/kept';

/**
 * A form over a record that is read again while somebody is at it. A form that nobody has touched follows the newest
 * record, and so does one whose changes stand there by now. Any other keeps what was typed, and in `source` the record
 * that it was typed over: a save is compared with that one and names its revision, so that it undoes nothing that was
 * changed elsewhere.
 *
 * `newest` is the very object that a reading holds: one that is made anew at each drawing never comes to rest.
 * `begun` is what the form opens with, where it takes the place of another one.
 */
export function useDraftOf<Source, Draft>(newest: Source, draftOf: (source: Source) => Draft, begun?: Draft) {
  const [{ source, draft }, hold] = useState(() => ({ source: newest, draft: begun ?? draftOf(newest) }));
  if (source !== newest && [source, newest].some((one) => isSame(draft, draftOf(one)))) {
    hold({ source: newest, draft: draftOf(newest) });
  }
  return {
    draft,
    source,
    change: (next: (draft: Draft) => Draft) => hold((now) => ({ ...now, draft: next(now.draft) })),
    /** Begins anew, with the newest record. */
    drop: () => hold((now) => ({ ...now, draft: draftOf(now.source) })),
  };
}
