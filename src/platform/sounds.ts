import { createAudioPlayer, setAudioModeAsync } from 'expo-audio';

/** A short sound of the app's own. `play` starts it from the beginning, and throws when it can't. */
export type Sound = { play(): void };

/** A sound whose caller looks after each step, and hears of each that fails. */
export type Ring = { rewind(): Promise<void>; play(): void | Promise<void>; pause(): void };

/** Something that somebody said, from a file with the given address. */
export type Voice = {
  /** Goes on from where it stands; after its end, from the beginning. */
  play(): void;
  pause(): void;
  /** Silences it and lets go of the file. */
  close(): void;
};

/** The duration is in seconds, and 0 until it is known. */
export type VoiceState = { playing: boolean; duration: number };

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

function loadPlayer(file: number | string) {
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

export function openVoice(address: string, changed: (state: VoiceState) => void): Voice {
  const player = loadPlayer(address);
  let ended = false;
  player.addListener('playbackStatusUpdate', ({ playing, duration, didJustFinish }) => {
    if (didJustFinish) ended = true;
    changed({ playing, duration });
  });
  return {
    play() {
      // A player that has come to its end plays nothing more until it is sent back.
      if (ended) player.seekTo(0).catch(() => {});
      ended = false;
      player.play();
    },
    pause: () => player.pause(),
    close() {
      player.pause();
      player.remove();
      player.release();
    },
  };
}
