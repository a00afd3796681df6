import { useEffect, useRef } from 'react';
import type { AccessibilityState, GestureResponderEvent } from 'react-native';

type OnPress = ((event: GestureResponderEvent) => void) | null;
type Spot = { x: number; y: number; time: number };
/** What a control says of itself, and since when: all of it, and its name alone. */
type Told = { name?: string; state: string; disabled: boolean; since: number; namedAt: number };
type Press = Spot & Told & { control: object; heardAt: number };

/** Nobody has seen and pressed what came less than this ago. */
const unseenMs = 350;
/** “‹” and “Avanti” of the next page are pressed by heart, without a look. */
const byHeartMs = 250;
/** Nobody reacts to a light sooner than this. */
const reactionMs = 150;
/** The second of two slow taps comes within this time. */
export const slowTapMs = 700;
/** How far a finger strays between two taps. */
const strayDp = 24;

let last: Press | undefined;

/**
 * Many people tap twice, or once more while they wait, and by then something else may have come under the finger:
 * another page, the next row of a list, a button that now does the opposite, or the same one for a second time.
 * That tap was not meant for it, and is dropped. Whoever presses a button that stays as it is, is heard each time.
 */
export function useMeantPresses<Handler extends OnPress | undefined>(
  onPress: Handler,
  name: string | undefined,
  { checked, expanded, selected }: AccessibilityState = {},
  disabled = false,
): Handler {
  const state = [checked, expanded, selected].join('');
  const control = useRef<Told>({ name, state, disabled, since: 0, namedAt: 0 });
  useEffect(() => {
    const since = performance.now();
    const { name: before, namedAt } = control.current;
    control.current = { name, state, disabled, since, namedAt: name === before ? namedAt : since };
  }, [name, state, disabled]);
  if (!onPress) return onPress;

  const press: OnPress = (event) => {
    const spot = spotOf(event);
    if (spot) {
      const now = { ...spot, ...control.current, control, heardAt: performance.now() };
      if (last && isSecondTap(last, now)) return;
      last = now;
    }
    onPress(event);
  };
  return press as Handler;
}

/** Whether a press goes with the one before it, since something else stands there by now. */
function isSecondTap(first: Press, press: Press): boolean {
  if (Math.hypot(press.x - first.x, press.y - first.y) > strayDp) return false;
  const isSameName = press.name === first.name;
  const isNew = press.since >= first.heardAt;
  const age = press.heardAt - press.since;
  // The same button; or a switch or a fold, which can be turned back, and whose name may tell its state as well.
  if (press.control === first.control && (isSameName || press.state)) return isNew && age < unseenMs;
  // The same step of the next page, but not the next row of a list, which was there before and has moved up.
  if (press.name && isSameName && isNew) return age < byHeartMs;
  // The next step of the same button was read while it rested; another one may have moved here only now.
  const seenMs = press.control === first.control ? press.heardAt - press.namedAt : age;
  return age < reactionMs || seenMs < unseenMs || press.time - first.time < slowTapMs;
}

/** Whoever has typed since the last press expects the button that waited for it: the next press is no second tap. */
export function noteTyping() {
  last = undefined;
}

/** Where a finger pressed. Keyboards and screen readers press a control, not a point of the screen. */
function spotOf(event?: GestureResponderEvent): Spot | null {
  // In a browser it is a mouse event, which counts the clicks: none for a key.
  const native: Partial<GestureResponderEvent['nativeEvent']> & { detail?: number; timeStamp?: number } =
    event?.nativeEvent ?? {};
  const { pageX: x, pageY: y, timestamp, timeStamp: time = timestamp, detail } = native;
  return x === undefined || y === undefined || time === undefined || detail === 0 ? null : { x, y, time };
}
