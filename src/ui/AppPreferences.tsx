import { createContext, type ReactNode, useContext, useEffect, useState, useSyncExternalStore } from 'react';
import { Dimensions, PixelRatio, useColorScheme } from 'react-native';
import { setAppLanguage } from '#/core/formats/locale';
import { keptValue } from '#/core/kept/keptValue';
import { useKeptValue } from '#/core/kept/useKeptValue';
import type { Translate } from '#/i18n/filled';
import { shownIn } from '#/i18n/shownIn';
import { setSystemTheme } from '#/platform/systemTheme';
import {
  type AppPreferences,
  defaultPreferences,
  parsePreferences,
  preferencesKey,
  resolvedTheme,
} from './preferences';

type PreferencesValue = {
  preferences: AppPreferences;
  scheme: 'light' | 'dark';
  /** How large the phone shows letters; 1 is the standard. */
  letterScale: number;
  ready: boolean;
  busy: boolean;
  /** The Italian text of the last failure, or "". */
  error: string;
  save(change: Partial<Pick<AppPreferences, 'theme' | 'language'>>): Promise<void>;
  reload(): void;
  t: Translate;
};

const Preferences = createContext<PreferencesValue>({
  preferences: { version: 1, theme: 'system', language: 'it' },
  scheme: 'dark',
  letterScale: PixelRatio.getFontScale(),
  ready: false,
  busy: false,
  error: '',
  save: async () => {},
  reload: () => {},
  t: (key) => shownIn('it', key),
});

export const useAppPreferences = () => useContext(Preferences);

const kept = keptValue(preferencesKey, { parse: parsePreferences, unreadable: 'stays' });
const failures = {
  read: 'Le preferenze non sono leggibili. Riprova.',
  save: 'Salvataggio preferenze non completato. Riprova.',
};

function onPhoneChanged(changed: () => void) {
  const listening = Dimensions.addEventListener('change', changed);
  return () => listening.remove();
}

const deviceLocale = () => Intl.DateTimeFormat().resolvedOptions().locale;

export function AppPreferencesProvider({ children }: { children: ReactNode }) {
  const system = useColorScheme();
  const letterScale = useSyncExternalStore(onPhoneChanged, PixelRatio.getFontScale);
  const [initial] = useState(() => defaultPreferences(deviceLocale()));
  const { value, ready, busy, failure, save, read } = useKeptValue(kept);
  const preferences = value ?? initial;

  const { language, theme } = preferences;
  setAppLanguage(language);
  useEffect(() => setSystemTheme(theme), [theme]);
  return (
    <Preferences
      value={{
        preferences,
        scheme: resolvedTheme(theme, system),
        letterScale,
        ready,
        busy,
        error: failure ? failures[failure] : '',
        save: (change) => save({ ...preferences, ...change }),
        reload: read,
        t: (key) => shownIn(language, key),
      }}
    >
      {children}
    </Preferences>
  );
}
