import { NativeModules } from 'react-native';
import { showToast } from './toast';

test('a toast too long for its two lines comes whole, in parts', () => {
  const show = jest.fn((_text: string, _duration: number) => {});
  NativeModules.ToastAndroid = { show, getConstants: () => ({ SHORT: 0, LONG: 1 }) };
  const text = 'Link copiato! Incollalo in una Storia, in un messaggio diretto, o nella tua bio';
  showToast('Link copiato!');
  showToast(text);
  const shown = show.mock.calls.map(([part]) => part);
  expect(shown[0]).toBe('Link copiato!');
  expect(shown.slice(1).join(' ')).toBe(text);
  expect(Math.max(...shown.map(({ length }) => length))).toBeLessThanOrEqual(75);
});
