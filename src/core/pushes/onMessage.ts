import { AppState } from 'react-native';
import { onChatPush } from './foregroundPushes';

/** A message arrived, somewhere, while the app is on screen. */
export function onMessage(listener: () => void): () => void {
  return onChatPush(() => {
    if (AppState.currentState === 'active') listener();
  });
}
