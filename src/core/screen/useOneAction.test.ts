import { act, renderHook } from '@testing-library/react-native';
import { useOneAction } from './useOneAction';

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
