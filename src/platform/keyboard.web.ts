import type { KeyboardPlace } from './keyboard';

export const noKeyboard: KeyboardPlace = { height: 0, top: 0 };

/** The keyboard of a phone's browser, which computers don't have. */
type VirtualKeyboard = EventTarget & { overlaysContent: boolean; boundingRect: DOMRect };

export function onKeyboard(changed: (place: KeyboardPlace) => void): () => void {
  const { virtualKeyboard: keyboard } = navigator as { virtualKeyboard?: VirtualKeyboard };
  if (!keyboard) return () => {};
  function tell() {
    const { height = 0, top = 0 } = keyboard?.boundingRect ?? {};
    changed(height > 0 ? { height, top } : noKeyboard);
  }
  // Else the browser would scroll the page away, and say nothing.
  keyboard.overlaysContent = true;
  keyboard.addEventListener('geometrychange', tell);
  return () => {
    keyboard.overlaysContent = false;
    keyboard.removeEventListener('geometrychange', tell);
  };
}
