import { useEffect, useRef } from 'react';
import type { AccessibilityState, GestureResponderEvent } from 'react-native';

type OnPress = ((event: GestureResponderEvent) => void) | null;
type Spot = { x: number; y: number; time: number };
type Press = Spot & { control: object; does: string; heardAt: number };

/** Nobody has seen and pressed what came less than this ago. */
const unseenMs = 350;
/** How far a finger strays between two taps. */
const strayDp = 24;

let last: Press | undefined;
let hasTypedSince = false;

/**
 * Many people tap twice, or once more while they wait, and by then something else may have come under the finger:
 * another page, the next row of a list, a button that now does the opposite, or the same one for a second time.
 * That tap was not meant for it, and is dropped. Whoever presses a button that stays as it is, is heard each time.
 */
export function useMeantPresses<Handler extends OnPress | undefined>(
  onPress: Handler,
  does: string,
  disabled: boolean,
): Handler {
  const control = useRef({ does, disabled, since: 0 });
  useEffect(() => {
    control.current = { does, disabled, since: Date.now() };
  }, [does, disabled]);
  if (!onPress) return onPress;

  const press: OnPress = (event) => {
    const spot = spotOf(event);
    if (spot) {
      const now = { ...spot, control, does: control.current.does, heardAt: Date.now() };
      if (last && belongsTo(last, now, control.current.since)) return;
      last = now;
      hasTypedSince = false;
    }
    onPress(event);
  };
  return press as Handler;
}

/** What a control does, as far as it says so. */
export function deedOf(name: string | undefined, state: AccessibilityState = {}): string {
  const { checked, expanded, selected } = state;
  return [name, checked, expanded, selected].join();
}

/** Whether a press goes with the one before it, on a control that is as it is since then. */
function belongsTo(first: Press, press: Press, since: number): boolean {
  if (Math.hypot(press.x - first.x, press.y - first.y) > strayDp) return false;
  const isUnseen = !hasTypedSince && since > first.heardAt && press.heardAt - since < unseenMs;
  const isOther = press.control !== first.control || press.does !== first.does;
  return isUnseen || (isOther && press.time - first.time < unseenMs);
}

/** Whoever has typed since the last press expects the button that waited for it: the next press is no second tap. */
export function noteTyping() {
  hasTypedSince = true;
}

/** Where a finger pressed. Keyboards and screen readers press a control, not a point of the screen. */
function spotOf(event?: GestureResponderEvent): Spot | null {
  // In a browser it is a mouse event, which counts the clicks: none for a key.
  const native: Partial<GestureResponderEvent['nativeEvent']> & { detail?: number; timeStamp?: number } =
    event?.nativeEvent ?? {};
  const { pageX: x, pageY: y, timestamp, timeStamp: time = timestamp, detail } = native;
  return x === undefined || y === undefined || time === undefined || detail === 0 ? null : { x, y, time };
}
