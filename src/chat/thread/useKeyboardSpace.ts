import { type ComponentRef, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { noKeyboard, onKeyboard } from '#/platform/keyboard';
import type { View } from '#/ui/kit';
import { keyboardOverlap, keyboardPadding } from '../keyboardSpace';

/**
 * The room that the frame must leave free at its foot for the keyboard: all of its height on a phone that draws it
 * over the window, none on one that makes the window smaller.
 */
export function useKeyboardSpace() {
  const frame = useRef<ComponentRef<typeof View>>(null);
  const [keyboard, setKeyboard] = useState(noKeyboard);
  const [heights, setHeights] = useState({ now: 0, without: 0 });
  const [overlap, setOverlap] = useState(0);

  const measure = useEffectEvent(() => {
    if (keyboard.top <= 0) return setOverlap(0);
    frame.current?.measureInWindow((_x, y, _width, height) =>
      setOverlap(keyboardOverlap(y + height, keyboard.top)),
    );
  });
  useEffect(() => onKeyboard(setKeyboard), []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: measured when either is another
  useEffect(() => measure(), [keyboard, heights.now]);

  function onLayout({ nativeEvent }: LayoutChangeEvent) {
    const now = nativeEvent.layout.height;
    setHeights(({ without }) => ({
      now,
      // The window may have become smaller just before the keyboard is announced: that height doesn't count.
      without: keyboard.height === 0 ? Math.max(now, without) : without,
    }));
  }

  return { frame, onLayout, space: keyboardPadding(keyboard.height, heights.without, heights.now, overlap) };
}
