/*
 * Scrolls a long menu whose content is still short, and checks that the set of near dishes doesn't
 * grow.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { useNearDishes } from './useNearDishes';

const dishes = Array.from({ length: 110 }, (_, place) => ({ id: String(place) }));

test('a menu that scrolls to its store while few dishes are drawn asks for no photo far below', () => {
  jest.useFakeTimers();
  const { result } = renderHook(() => useNearDishes(dishes, 300));
  const nearBefore = dishes.filter((dish, place) => !result.current.isFar(dish, place));
  // 2000 / 110 is about 18 a dish, so the least height of 120 must apply; with 18, a screen would
  // seem to hold over six times as many.
  const nativeEvent = { contentOffset: { x: 0, y: 300 }, contentSize: { height: 2000, width: 400 } };
  result.current.onScroll({ nativeEvent } as NativeSyntheticEvent<NativeScrollEvent>);
  act(() => jest.runAllTimers());
  const near = dishes.filter((dish, place) => !result.current.isFar(dish, place));
  expect(near).toEqual(nearBefore);
});
