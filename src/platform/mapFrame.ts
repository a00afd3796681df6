import type { ViewStyle } from 'react-native';

/** What a map's frame needs beyond the touches that the app receives anyway: on the phone, nothing. */
export const mapFrameStyle: ViewStyle = {};
export const movingLayerStyle: ViewStyle = {};

export type Wheel = {
  /** Zooms by some levels about a point of the frame. */
  turn(point: { x: number; y: number }, levels: number): void;
  rest(): void;
};

export function onWheel(_frame: unknown, _wheel: Wheel): () => void {
  return () => {};
}
