// biome-ignore lint/correctness/useReactNativePlatformComponents: Android is the only phone that the app is for
import { ToastAndroid } from 'react-native';
import { showToast } from './toast';

test('a toast too long for its two lines comes whole, in parts', () => {
  const show = jest.spyOn(ToastAndroid, 'show').mockImplementation(() => {});
  const text = 'Link copiato! Incollalo in una Storia, in un messaggio diretto, o nella tua bio';
  showToast('Link copiato!');
  showToast(text);
  const shown = show.mock.calls.map(([part]) => part);
  expect(shown[0]).toBe('Link copiato!');
  expect(shown.slice(1).join(' ')).toBe(text);
  expect(Math.max(...shown.map(({ length }) => length))).toBeLessThanOrEqual(75);
});
