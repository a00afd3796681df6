import { act, renderHook } from '@testing-library/react-native';
import { createStore, useStore } from './store';

test('a component draws again when its own part changes, and for nothing else', () => {
  const cart = createStore({ lines: ['Marinara'], open: false });
  const draw = jest.fn(() => useStore(cart, (now) => now.lines));
  const { result } = renderHook(draw);
  act(() => cart.change({ open: true, lines: cart.now.lines }));
  expect(draw).toHaveBeenCalledTimes(1);
  act(() => cart.change({ lines: [...cart.now.lines, 'Cola'] }));
  expect(result.current).toEqual(['Marinara', 'Cola']);
  expect(cart.now).toEqual({ lines: ['Marinara', 'Cola'], open: true });
});
