import { useState } from 'react';
import { showToast } from '#/platform/toast';
import { useAppPreferences } from './AppPreferences';
import { useNativeBack } from './NativeBack';

/**
 * While a form holds more than at first, one press of the back key or of the page's arrow only says that nothing of it
 * is saved. The next one leaves, unless something was changed in between. `priority` is higher than that of whatever
 * closes the form. `leaves` tells whether a press would drop it just now, `isFilled` that it holds something unsaved
 * from the start.
 */
export function useUnsaved(form: unknown, priority: number, leaves = true, isFilled = false): void {
  const { t } = useAppPreferences();
  const written = JSON.stringify(form);
  const [first] = useState(isFilled ? undefined : written);
  const [told, setTold] = useState(first);
  useNativeBack(
    leaves && written !== first && written !== told,
    (isToldAlready) => {
      setTold(written);
      if (!isToldAlready) showToast(t('Modifiche non salvate. Premi ancora per uscire.'), 'long');
    },
    priority,
    true,
  );
}
