import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react';
import { useColorScheme } from 'react-native';
import { setAppLanguage } from '#/core/formats/locale';
import { keptValue } from '#/core/kept/keptValue';
import { translateUI } from '#/i18n/translate';
import {
  type AppPreferences,
  defaultPreferences,
  parsePreferences,
  preferencesKey,
  resolvedTheme,
} from './preferences';

export type Translate = (key: string) => string;

type PreferencesValue = {
  preferences: AppPreferences;
  scheme: 'light' | 'dark';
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
  ready: false,
  busy: false,
  error: '',
  save: async () => {},
  reload: () => {},
  t: (key) => translateUI('it', key),
});

export const useAppPreferences = () => useContext(Preferences);

const kept = keptValue(preferencesKey, { parse: parsePreferences, unreadable: 'stays' });
const deviceLocale = () => Intl.DateTimeFormat().resolvedOptions().locale;

export function AppPreferencesProvider({ children }: { children: ReactNode }) {
  const system = useColorScheme();
  const [preferences, setPreferences] = useState(() => defaultPreferences(deviceLocale()));
  const [{ ready, busy, error }, setState] = useState({ ready: false, busy: false, error: '' });
  // What a superseded load or save brings is dropped: each holds the generation it began in.
  const generation = useRef(0);
  const saving = useRef(false);

  async function reload() {
    const mine = ++generation.current;
    saving.current = false;
    setState({ ready: false, busy: false, error: '' });
    try {
      const stored = (await kept.read()) ?? defaultPreferences(deviceLocale());
      if (mine !== generation.current) return;
      setPreferences(stored);
      setState({ ready: true, busy: false, error: '' });
    } catch {
      if (mine !== generation.current) return;
      setState({ ready: false, busy: false, error: 'Le preferenze non sono leggibili. Riprova.' });
    }
  }

  async function save(change: Partial<AppPreferences>) {
    if (!ready || saving.current) return;
    const mine = generation.current;
    saving.current = true;
    setState({ ready, busy: true, error: '' });
    let failure = '';
    try {
      const next = { ...preferences, ...change };
      await kept.write(next);
      if (mine === generation.current) setPreferences(next);
    } catch {
      failure = 'Salvataggio preferenze non completato. Riprova.';
    }
    if (mine !== generation.current) return;
    saving.current = false;
    setState({ ready, busy: false, error: failure });
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: read once, when the app starts
  useEffect(() => {
    void reload();
    return () => {
      generation.current++;
    };
  }, []);

  const { language } = preferences;
  setAppLanguage(language);
  return (
    <Preferences
      value={{
        preferences,
        scheme: resolvedTheme(preferences.theme, system),
        ready,
        busy,
        error,
        save,
        reload,
        t: (key) => translateUI(language, key),
      }}
    >
      {children}
    </Preferences>
  );
}
