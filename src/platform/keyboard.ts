import { Keyboard } from 'react-native';

/** Its height, and where its upper edge is on the screen; both are 0 while it is hidden. */
export type KeyboardPlace = { height: number; top: number };

export const noKeyboard: KeyboardPlace = { height: 0, top: 0 };

/** Calls `changed` when the keyboard appears, changes its height or goes. */
export function onKeyboard(changed: (place: KeyboardPlace) => void): () => void {
  const subscriptions = [
    Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) =>
      changed({ height: endCoordinates.height, top: endCoordinates.screenY }),
    ),
    Keyboard.addListener('keyboardDidHide', () => changed(noKeyboard)),
  ];
  return () => {
    for (const subscription of subscriptions) subscription.remove();
  };
}
