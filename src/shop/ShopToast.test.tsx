import { act, render, screen } from '@testing-library/react-native';
import { createPanel, type Host } from './panel/panel';
import { ShopProvider } from './panel/useShop';
import { ShopToast } from './ShopToast';
import type { Shop } from './shop';

test('what is said of the next order stays as long, though the words are the same', () => {
  jest.useFakeTimers();
  const panel = createPanel({} as Host);
  render(
    <ShopProvider value={{ panel } as Shop}>
      <ShopToast />
    </ShopProvider>,
  );
  for (const _order of ['first', 'second']) {
    act(() => panel.showToast({ notice: 'L’ordine è pronto.' }));
    act(() => void jest.advanceTimersByTime(5_000));
    screen.getByText('L’ordine è pronto.');
  }
  act(() => void jest.advanceTimersByTime(1_000));
  expect(screen.queryByText('L’ordine è pronto.')).toBeNull();
});
