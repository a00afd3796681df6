import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { type MapMarker, NativeMapView } from './NativeMapView';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const center = { latitude: 50.6405, longitude: 5.5719 };
const near: MapMarker = { ...center, id: 'near' };
const far: MapMarker = { latitude: 50.65, longitude: 5.61, id: 'far' };

function place(id: string) {
  const disc = screen.getByLabelText(id);
  let placed = disc.parent;
  while (placed && StyleSheet.flatten(placed.props.style)?.left === undefined) placed = placed.parent;
  const { left, top } = StyleSheet.flatten(placed?.props.style);
  const { width } = StyleSheet.flatten(disc.props.style);
  return { x: left + width / 2, y: top + width / 2 };
}

const layOut = (width: number) => fireEvent(screen.root, 'layout', { nativeEvent: { layout: { width } } });

test('the map fits its markers when the key or the known width asks for it, never because they moved', () => {
  const { rerender } = render(<NativeMapView center={far} fitKey="" markers={[near]} />);
  expect(place('near')).toEqual({ x: 160, y: 200 });
  layOut(400);
  expect(place('near')).toEqual({ x: 200, y: 200 });

  rerender(<NativeMapView center={far} fitKey="" markers={[near, far]} />);
  layOut(380);
  expect(place('near')).toEqual({ x: 190, y: 200 });
  rerender(<NativeMapView center={far} fitKey="again" markers={[near, far]} />);
  expect(place('near').x + place('far').x).toBeCloseTo(380);
});

test('the map returns to its centre when the key asks for it, not for a new centre alone', () => {
  const { rerender } = render(<NativeMapView center={near} focusKey={1} markers={[near, far]} />);
  rerender(<NativeMapView center={far} focusKey={1} markers={[near, far]} />);
  expect(place('near').x).toBe(160);
  rerender(<NativeMapView center={far} focusKey={2} markers={[near, far]} />);
  expect(place('far').x).toBe(160);
});

test('only what the user moved is told, and pressed markers say which', () => {
  const onMoveEnd = jest.fn();
  const onMarkerPress = jest.fn();
  render(
    <NativeMapView
      center={center}
      fitKey="a"
      focusKey="b"
      markers={[near]}
      onMarkerPress={onMarkerPress}
      onMoveEnd={onMoveEnd}
    />,
  );
  expect(onMoveEnd).not.toHaveBeenCalled();
  fireEvent.press(screen.getByLabelText('Ingrandisci'));
  act(() => jest.advanceTimersByTime(300));
  expect(onMoveEnd).toHaveBeenCalledTimes(1);
  expect(onMoveEnd.mock.calls[0][0].latitude).toBeCloseTo(center.latitude, 6);
  fireEvent.press(screen.getByLabelText('near'));
  expect(onMarkerPress).toHaveBeenCalledWith('near');
});
