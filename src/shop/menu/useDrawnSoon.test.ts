/*
 * Records how many dishes `useDrawnSoon` returns at each drawing and checks the growth between
 * drawings as well as the end result.
 */
import { renderHook } from '@testing-library/react-native';
import { useDrawnSoon } from './useDrawnSoon';

const dishes = Array.from({ length: 20 }, (_, i) => ({ id: String(i) }));

/** How many more dishes each drawing had than the one before. */
const stepsOf = (lengths: number[]) => lengths.map((length, i) => length - (lengths[i - 1] ?? 0));

test('a menu is drawn whole, in small steps, again after a search that took most of it away', () => {
  const lengths: number[] = [];
  const { result, rerender } = renderHook(
    (items: typeof dishes) => {
      const shown = useDrawnSoon(items);
      lengths.push(shown.length);
      return shown;
    },
    { initialProps: dishes },
  );
  expect(result.current).toEqual(dishes);
  expect(Math.max(...stepsOf(lengths))).toBe(6);

  // Leaves dishes 2, 3 and 4, which then are the only ones known as drawn.
  rerender(dishes.slice(2, 5));
  expect(result.current).toHaveLength(3);
  // Starts the record again at 3. The first drawing after it stops at 9 dishes: 0, 1 and 5 to 8
  // are new, which makes six.
  lengths.splice(0, lengths.length, 3);
  rerender([...dishes]);
  expect(result.current).toEqual(dishes);
  expect(Math.max(...stepsOf(lengths).slice(1))).toBeLessThanOrEqual(6);
});
