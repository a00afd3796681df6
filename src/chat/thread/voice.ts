import { AppState } from 'react-native';
import { createStore } from '#/core/screen/store';
import { openVoice, type Voice } from '#/platform/sounds';

/**
 * The voice note that is being listened to. There is one at a time: to begin another silences it. It goes on
 * while its message is scrolled out of sight.
 */
export const heard = createStore({ address: '', playing: false, duration: 0 });

let voice: Voice | undefined;
let watching = false;

export function toggleVoice(address: string): void {
  if (heard.now.address !== address) {
    closeVoice();
    heard.change({ address });
    voice = openVoice(address, (state) => {
      if (heard.now.address === address) heard.change(state);
    });
  }
  if (heard.now.playing) voice?.pause();
  else voice?.play();
  pauseOutOfSight();
}

export function closeVoice(): void {
  voice?.close();
  voice = undefined;
  heard.change({ address: '', playing: false, duration: 0 });
}

/**
 * Nothing is heard from an app that nobody sees. The phone goes on by itself with what was playing as soon as
 * somebody comes back, so it is paused then too.
 */
function pauseOutOfSight(): void {
  if (watching) return;
  watching = true;
  AppState.addEventListener('change', () => voice?.pause());
}
