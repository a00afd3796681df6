import { Asset } from 'expo-asset';
import type { Ring, Sound, Voice, VoiceState } from './sounds';

export function createSound(file: number): Sound {
  const player = new Audio(Asset.fromModule(file).uri);
  return {
    play() {
      player.currentTime = 0;
      // A page stays silent until it was first pressed.
      player.play().catch(() => {});
    },
  };
}

export function createRing(file: number): Ring {
  const player = new Audio(Asset.fromModule(file).uri);
  return {
    async rewind() {
      player.currentTime = 0;
    },
    play: () => player.play(),
    pause: () => player.pause(),
  };
}

export function openVoice(address: string, changed: (state: VoiceState) => void): Voice {
  const player = new Audio(address);
  const tell = () =>
    changed({
      playing: !player.paused && !player.ended,
      // The length of a page's own recording is known only once it has played.
      duration: Number.isFinite(player.duration) ? player.duration : 0,
    });
  for (const event of ['play', 'pause', 'ended', 'durationchange']) player.addEventListener(event, tell);
  return {
    play: () => void player.play().catch(tell),
    pause: () => player.pause(),
    close() {
      player.pause();
      player.removeAttribute('src');
    },
  };
}
