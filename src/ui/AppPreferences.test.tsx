import { act, renderHook, waitFor } from '@testing-library/react-native';
import { Appearance } from 'react-native';
import { appLocale } from '#/core/formats/locale';
import * as storage from '#/platform/secureStorage';
import { keystore } from '#dev/testing/keystore';
import { AppPreferencesProvider, useAppPreferences } from './AppPreferences';
import { defaultPreferences, parsePreferences, preferencesKey, resolvedTheme } from './preferences';

const stored = jest.mocked(storage);

const use = () => renderHook(useAppPreferences, { wrapper: AppPreferencesProvider }).result;

test.each([
  ['fr-BE', 'fr'],
  ['EN-US', 'en'],
  ['pt_BR', 'it'],
])('a phone in %s begins in %s', (tag, language) =>
  expect(defaultPreferences(tag)).toEqual({ version: 1, theme: 'system', language }),
);

test.each([
  'null',
  '7',
  '{"version":"1","theme":"dark","language":"it"}',
  '{"version":1,"theme":"dark","language":"de"}',
  'not JSON',
])('refuses the stored %s', (text) => expect(() => parsePreferences(text)).toThrow());

test('the system’s theme is light unless it says dark', () => {
  expect([null, 'unspecified', 'light', 'dark'].map((scheme) => resolvedTheme('system', scheme))).toEqual([
    'light',
    'light',
    'light',
    'dark',
  ]);
});

test('a choice is in force once it is stored, and only then', async () => {
  const setColorScheme = jest.spyOn(Appearance, 'setColorScheme');
  keystore.set(preferencesKey, '{"version":1,"theme":"dark","language":"es","more":1}');
  const preferences = use();
  await act(() => preferences.current.save({ language: 'fr' }));
  expect(stored.setItem).not.toHaveBeenCalled();
  await waitFor(() => expect(preferences.current.ready).toBe(true));
  expect(appLocale()).toBe('es-ES');
  expect(setColorScheme).toHaveBeenLastCalledWith('dark');

  stored.setItem.mockRejectedValueOnce(new Error('full'));
  await act(() => preferences.current.save({ language: 'fr' }));
  expect(preferences.current).toMatchObject({
    error: 'Salvataggio preferenze non completato. Riprova.',
    preferences: { language: 'es' },
  });

  await act(() => preferences.current.save({ language: 'fr' }));
  expect(keystore.get('zefo.app-preferences.v1')).toBe('{"version":1,"theme":"dark","language":"fr"}');
  expect(appLocale()).toBe('fr-BE');
});

test('an unreadable record is kept and blocks saving until it can be read', async () => {
  keystore.set(preferencesKey, '{');
  const preferences = use();
  await waitFor(() => expect(preferences.current.error).toBe('Le preferenze non sono leggibili. Riprova.'));
  await act(() => preferences.current.save({ theme: 'light' }));
  expect(keystore.get(preferencesKey)).toBe('{');
  keystore.clear();
  await act(() => preferences.current.reload());
  expect(preferences.current).toMatchObject({ ready: true, error: '' });
});
