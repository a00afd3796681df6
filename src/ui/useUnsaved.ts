import { useRef, useState } from 'react';
import { showToast } from '#/platform/toast';
import { useAppPreferences } from './AppPreferences';
import { useNativeBack } from './NativeBack';
import { slowTapMs } from './secondTap';

/** Long enough to read the question, or to hear it read, and to press again. */
const answerMs = 10_000;

/**
 * While a form holds more than at first, the first press of the back key, or of whatever else would close it, only says
 * that nothing of it is saved. The next one leaves, unless it comes much later or something was changed in between.
 * `form` leaves out what one tap brings back. `priority` is higher than that of whatever closes the form. `leaves` tells
 * whether a press would drop it just now, `isFilled` that it holds something unsaved from the start.
 */
export function useUnsaved(form: unknown, priority: number, leaves = true, isFilled = false): void {
  const { t } = useAppPreferences();
  const written = JSON.stringify(form);
  const [first] = useState(isFilled ? undefined : written);
  const asked = useRef({ about: first, at: 0 });
  useNativeBack(
    leaves && written !== first,
    (isToldAlready) => {
      const now = performance.now();
      const { about, at } = asked.current;
      // The second of two taps answers no question.
      if (about === written && now - at < answerMs) return now - at < slowTapMs;
      asked.current = { about: written, at: now };
      if (!isToldAlready) showToast(t('Modifiche non salvate. Premi ancora per uscire.'), 'long');
    },
    priority,
    true,
  );
}
