/*
 * Renders the store map and checks what a user meets: the place in the middle, what a marker shows
 * and does, and where the zoom buttons stop. Markers and buttons are found by their accessibility
 * labels. A lookup that finds nothing throws, so a bare getByText is a check as well.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { NativeStoreMap } from './NativeStoreMap';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const cafe = { id: 'c', name: 'caffè', latitude: 50.6405, longitude: 5.5719 };
const bakery = { id: 'b', name: 'Forno', latitude: 50.65, longitude: 5.58, imageUrl: 'https://a.test/b.jpg' };

const left = (name: string) =>
  StyleSheet.flatten(screen.getByLabelText(`Apri negozio ${name}`).props.style).left;

function zoom(label: string, times: number) {
  for (let press = 0; press < times; press++) {
    fireEvent.press(screen.getByLabelText(label));
    // A zoom step in mapMotion glides for 220 ms, so 300 ms lets it commit before the next press.
    act(() => jest.advanceTimersByTime(300));
  }
}

test('the stores stand around the first of them, or around the user', () => {
  const onStore = jest.fn();
  const stores = [cafe, bakery];
  const { rerender } = render(<NativeStoreMap onStore={onStore} stores={stores} />);
  // The middle of a frame 320 wide, less half of the 44 pixel marker.
  expect(left('caffè')).toBe(160 - 22);
  screen.getByText('C');
  fireEvent.press(screen.getByLabelText('Apri negozio Forno'));
  expect(onStore).toHaveBeenCalledWith('b');

  rerender(<NativeStoreMap location={bakery} onStore={onStore} stores={stores} />);
  expect(left('Forno')).toBe(160 - 22);
  rerender(<NativeStoreMap onStore={onStore} stores={[]} />);
  expect(screen.toJSON()).toBeNull();
});

test('the buttons end at the closest and the farthest zoom', () => {
  render(<NativeStoreMap onStore={() => {}} stores={[cafe]} />);
  screen.getByText('12');
  zoom('Aumenta zoom mappa', 6);
  screen.getByText('18');
  expect(screen.getByLabelText('Aumenta zoom mappa')).toBeDisabled();
  // Sixteen whole steps lead from 18 down to 2.
  zoom('Riduci zoom mappa', 16);
  screen.getByText('2');
  expect(screen.getByLabelText('Riduci zoom mappa')).toBeDisabled();
});
