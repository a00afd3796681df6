import { createAudioPlayer, setAudioModeAsync } from 'expo-audio';

/** A short sound of the app's own. `play` starts it from the beginning, and throws when it can't. */
export type Sound = { play(): void };

/** A sound whose caller looks after each step, and hears of each that fails. */
export type Ring = { rewind(): Promise<void>; play(): void | Promise<void>; pause(): void };

let modeSet = false;

/** Heard in silent mode too and beside other apps' audio, but never from the background. */
function setMode() {
  if (modeSet) return;
  modeSet = true;
  const mode = {
    playsInSilentMode: true,
    interruptionMode: 'mixWithOthers',
    shouldPlayInBackground: false,
  } as const;
  setAudioModeAsync(mode).catch(() => {});
}

function loadPlayer(file: number) {
  setMode();
  const player = createAudioPlayer(file);
  player.volume = 1;
  return player;
}

/** `file` is what `require` gives for a sound file. Fails when the phone can't make a player for it. */
export function createSound(file: number): Sound {
  const player = loadPlayer(file);
  return {
    play() {
      player.seekTo(0).catch(() => {});
      player.play();
    },
  };
}

export function createRing(file: number): Ring {
  const player = loadPlayer(file);
  // The phone's player never throws: when it breaks it says so here, and is silent from then on.
  let failure: string | null = null;
  player.addListener('playbackStatusUpdate', ({ error }) => {
    failure ??= error;
  });
  return {
    async rewind() {
      if (failure) throw new Error(failure);
      await player.seekTo(0);
    },
    play: () => player.play(),
    pause: () => player.pause(),
  };
}
