import { Asset } from 'expo-asset';
import type { Ring, Sound } from './sounds';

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
