import { useKeptValue } from '#/core/kept/useKeptValue';
import { allowedQuickTools, type QuickToolCapabilities } from './catalogue';
import { keptQuickTools, quickToolsStorageKey } from './selection';

const failures = {
  read: 'Le preferenze dei tasti veloci non sono leggibili. Riprova.',
  save: 'Salvataggio dei tasti veloci non completato. La selezione precedente resta attiva.',
};

export type QuickToolsState = ReturnType<typeof useQuickTools>;

/** The quick tools that this person chose on this phone, and those they may choose from. */
export function useQuickTools(origin: string, identity: string, capabilities: QuickToolCapabilities) {
  const key = quickToolsStorageKey(origin, identity);
  const { value, failure, read, ...selection } = useKeptValue(keptQuickTools(key));
  return {
    ...selection,
    /** Null for the defaults. */
    saved: value,
    error: failure ? failures[failure] : '',
    allowed: allowedQuickTools(capabilities),
    retry: read,
  };
}
