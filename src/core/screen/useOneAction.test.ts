import { act, renderHook } from '@testing-library/react-native';
import { useOneAction } from './useOneAction';
import { useReading } from './useReading';

test('one thing at a time, also after one that threw', async () => {
  const { result } = renderHook(useOneAction);
  const slow = jest.fn(() => new Promise<void>(() => {}));
  await act(async () => {
    await expect(result.current.run(async () => JSON.parse('{'))).rejects.toThrow(SyntaxError);
  });
  expect(result.current.busy).toBe(false);
  act(() => {
    void result.current.run(slow);
    void result.current.run(slow);
  });
  expect(slow).toHaveBeenCalledTimes(1);
  expect(result.current.busy).toBe(true);
});

test('what shows by now is read again when something ends whose screen was left', async () => {
  let end = () => {};
  const { result, unmount } = renderHook(useOneAction);
  act(() => {
    void result.current.run(() => new Promise<void>((resolve) => (end = resolve)));
  });
  unmount();
  const read = jest.fn(async () => 'state');
  renderHook(() => useReading({ read, every: 60_000 }));
  await act(async () => end());
  expect(read).toHaveBeenCalledTimes(2);
});
