import { act, renderHook } from '@testing-library/react-native';
import { useComplaint } from './useComplaint';

test('a complaint goes with the next reading, and not with the one that was under way', () => {
  const { result, rerender } = renderHook((isReading: boolean) => useComplaint(isReading), {
    initialProps: true,
  });
  act(() => result.current[1]('Esportazione non completata.'));
  rerender(false);
  expect(result.current[0]).toBe('Esportazione non completata.');
  rerender(true);
  expect(result.current[0]).toBe('');
});
