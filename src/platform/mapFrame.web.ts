import type { ViewStyle } from 'react-native';
import type { Wheel } from './mapFrame';

/** The browser must not scroll, select or drag what the map moves. */
export const mapFrameStyle: ViewStyle & { touchAction: string; userSelect: string } = {
  touchAction: 'none',
  userSelect: 'none',
};

/** The browser keeps the layer's picture and moves it, where it would paint every marker again. */
export const movingLayerStyle: ViewStyle & { willChange: string } = { willChange: 'transform' };

const PIXELS_PER_LEVEL = 150;
const REST_MS = 150;

export function onWheel(frame: unknown, { turn, rest }: Wheel): () => void {
  const element = frame as HTMLElement;
  let resting: ReturnType<typeof setTimeout>;
  const turned = (event: WheelEvent) => {
    event.preventDefault();
    const { left, top } = element.getBoundingClientRect();
    turn({ x: event.clientX - left, y: event.clientY - top }, -event.deltaY / PIXELS_PER_LEVEL);
    clearTimeout(resting);
    resting = setTimeout(rest, REST_MS);
  };
  element.addEventListener('wheel', turned, { passive: false });
  return () => {
    clearTimeout(resting);
    element.removeEventListener('wheel', turned);
  };
}
