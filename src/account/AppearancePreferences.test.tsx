import { act, render, screen } from '@testing-library/react-native';
import * as storage from '#/platform/secureStorage';
import { AppPreferencesProvider } from '#/ui/AppPreferences';
import { preferencesKey } from '#/ui/preferences';
import { keystore } from '#dev/testing/keystore';
import { press } from '#dev/testing/screen';
import { AppearancePreferences } from './AppearancePreferences';

const stored = jest.mocked(storage);

const show = () =>
  render(
    <AppPreferencesProvider>
      <AppearancePreferences />
    </AppPreferencesProvider>,
  );
const chosen = () =>
  screen
    .getAllByRole('radio', { checked: true })
    .map(({ props }) => props.accessibilityLabel)
    .join();

test('the choice shows at once; one that can’t be saved leaves the one before', async () => {
  keystore.set(preferencesKey, '{"version":1,"theme":"dark","language":"it"}');
  show();
  expect(screen.getByLabelText('Español')).toBeDisabled();
  await act(async () => {});
  expect(chosen()).toBe('Scuro,Italiano');
  await press('Français');
  expect(chosen()).toBe('Sombre,Français');
  stored.setItem.mockRejectedValueOnce(new Error('FULL'));
  await press('Español');
  expect(chosen()).toBe('Sombre,Français');
  screen.getByRole('alert');
  expect(screen.getByLabelText('Español')).toBeEnabled();
});

test('preferences that can’t be read can be read again', async () => {
  stored.getItem.mockRejectedValueOnce(new Error('LOCKED'));
  show();
  await act(async () => {});
  expect(screen.getByLabelText('Italiano')).toBeDisabled();
  // The phone speaks English here.
  await press('Try again');
  expect(screen.getByLabelText('Italiano')).toBeEnabled();
});
