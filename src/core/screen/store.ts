import { useSyncExternalStore } from 'react';
import { changeEvent } from './changeEvent';

export type Store<State> = {
  readonly now: State;
  change(changes: Partial<State>): void;
  subscribe(listener: () => void): () => void;
};

/**
 * A screen's state that stands outside the components: whoever waits for an answer reads in `now` what holds
 * by then. Told what it knows already, it redraws nothing.
 */
export function createStore<State extends object>(initial: State): Store<State> {
  const changed = changeEvent();
  let state = initial;
  return {
    get now() {
      return state;
    },
    change(changes) {
      const names = Object.keys(changes) as (keyof State)[];
      if (names.every((name) => Object.is(state[name], changes[name]))) return;
      state = { ...state, ...changes };
      changed.emit();
    },
    subscribe: changed.on,
  };
}

/**
 * One part of a store's state; the component draws again only when that part changes. `part` picks something
 * that the state holds: what it would make anew at each call never counts as unchanged.
 */
export function useStore<State, Part>(
  store: Pick<Store<State>, 'now' | 'subscribe'>,
  part: (now: State) => Part,
): Part {
  return useSyncExternalStore(store.subscribe, () => part(store.now));
}
