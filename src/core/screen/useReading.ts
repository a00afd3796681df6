import { type RefObject, useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { ageOf } from '../ageOf';
import { onEndedElsewhere } from './endedElsewhere';
import { keepingSameParts } from './sameParts';
import { createStore, useStore } from './store';
import { useLatest } from './useLatest';

/** A change event: follows it until the returned function is called. */
type Follow = (listener: () => void) => () => void;

export type ReadingOptions<T> = {
  /**
   * What is read: the person, the store, the order. When one of them is another, it is read anew: nothing of
   * the old one shows, and its late reply is dropped. Together with `again` it names all that `read` depends on.
   */
  about?: readonly unknown[];
  /**
   * How it is read: a filter, a search, the language. When one of them changes it is read again, and what was
   * shown stays until the reply comes.
   */
  again?: readonly unknown[];
  /**
   * The signal is aborted once the reply is no longer wanted. `held` is what was read before, for a reply that
   * adds to it; a reader that takes it needs the type told: `useReading<Board>({ … })`. As long as it can't be
   * read, since nobody is signed in or no store is chosen, give undefined.
   */
  read: ((signal: AbortSignal, held: T | undefined) => Promise<T>) | undefined;
  /**
   * What was read elsewhere before this screen opened: it shows, and is not read until something asks for it.
   * Once `about` is another, it counts no more.
   */
  initial?: T;
  /**
   * Reads again, silently, so many milliseconds after the last reading began, or when that ends if it takes
   * longer. Rests in the background.
   */
  every?: number;
  /** Back in the app, what is older than this is read again, silently: 0 for always; `every` unless told. */
  onReturn?: number;
  /**
   * One or several change events that read again, silently. An event with details can be sifted:
   * `(again) => onStoreChanged((id) => id === storeId && again())`.
   */
  on?: Follow | Follow[];
  /**
   * Whether a failure that is shown leaves the value beside it ('keep', unless told) or takes its place ('drop').
   * 'dropOther' drops only what was read for another `again`, as the rows of the last search; a function says which
   * failures drop it.
   */
  afterFailure?: 'keep' | 'drop' | 'dropOther' | ((failure: unknown) => boolean);
  /**
   * What a silent reading does to `failure`. Its success clears it ('clear', unless told) or leaves it to the
   * next reading that somebody asks for ('leave'). Its own failure shows with 'tell' only.
   */
  whenSilent?: 'clear' | 'leave' | 'tell';
  /**
   * While false nothing is read unless `read` or `refresh` is called, and what was under way is dropped. What
   * was missed meanwhile is read afterwards.
   */
  enabled?: boolean;
};

type State<T> = {
  /** What was read last. A reply that says the same is the same object, and draws nothing. */
  value?: T;
  failure?: unknown;
  /** A reading that shows is under way: the first one, or one that somebody asked for. */
  loading: boolean;
};

/** How a reading ended: with what it read, or a failure. */
export type Ended<T = unknown> = { value?: T; failure?: unknown };

export type Reading<T> = State<T> & {
  /** When the last reply came, or 0. Draws nothing by itself: what shows an age has a clock of its own. */
  readAt: number;
  /**
   * Reads again for somebody who waits for it: `loading` is true meanwhile, and the failure goes.
   */
  read(): Promise<Ended<T>>;
  /** The same silently. */
  refresh(): Promise<Ended<T>>;
  /**
   * Puts what a command has changed in the value's place. A reading under way may have missed the change, so
   * it begins again.
   */
  change(next: (value: T) => T): void;
  /** The same for an answer that tells all of it: it shows also where nothing could be read. */
  replace(value: T): void;
};

/**
 * Something that a screen reads and keeps up to date while it is open. There is one reading at a time: a new one
 * takes the place of the last, and only the newest is heard.
 */
export function useReading<T>(options: ReadingOptions<T>): Reading<T> {
  const { about = nothing, again = nothing, every } = options;
  const enabled = options.enabled !== false && options.read !== undefined;
  const latest = useLatest(options);
  const [held, hold] = useState(() => createReader(about, latest, enabled, options.initial));
  let reader = held;
  if (!isSame(held.about, about)) {
    reader = createReader(about, latest, enabled);
    hold(reader);
  }
  const state = useStore(reader.state, (now) => now);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another interval, and what to read again for, count at once
  useEffect(() => reader.follow(enabled), [reader, enabled, every, ...again]);

  const { read, refresh, change, replace } = reader;
  return { ...state, readAt: reader.readAt, read, refresh, change, replace };
}

const nothing: unknown[] = [];

const isSame = (one: readonly unknown[], other: readonly unknown[]) =>
  one.length === other.length && one.every((part, place) => Object.is(part, other[place]));

function createReader<T>(
  about: readonly unknown[],
  options: RefObject<ReadingOptions<T>>,
  enabled: boolean,
  initial?: T,
) {
  const isGiven = initial !== undefined;
  const state = createStore<State<T>>({ value: initial, loading: enabled && !isGiven });
  let running: AbortController | undefined;
  let newest: Promise<Ended<T>> | undefined;
  let poll: ReturnType<typeof setTimeout> | undefined;
  let isFollowing = false;
  let isDue = false;
  let startedAt = 0;
  let readFor = isGiven ? (options.current.again ?? nothing) : undefined;
  let answeredFor = readFor;

  const reader = { about, state, readAt: isGiven ? Date.now() : 0, read, refresh, change, replace, follow };
  return reader;

  async function read() {
    if (options.current.read) state.change({ loading: true, failure: undefined });
    return refresh();
  }

  /** Whoever waits for a reading that a newer one overtakes waits for that one. */
  function refresh(): Promise<Ended<T>> {
    const ended: Promise<Ended<T>> = readOnce().then((own) => (newest === ended ? own : (newest ?? own)));
    newest = ended;
    return ended;
  }

  async function readOnce(): Promise<Ended<T>> {
    const { read } = options.current;
    if (!read) return {};
    stop();
    const mine = new AbortController();
    running = mine;
    isDue = false;
    startedAt = Date.now();
    let ended: () => Partial<State<T>>;
    const outcome: Ended<T> = {};
    try {
      const value = await read(mine.signal, state.now.value);
      outcome.value = value;
      ended = () => succeeded(value);
    } catch (failure) {
      outcome.failure = failure;
      ended = () => failed(failure);
    }
    if (mine.signal.aborted) return {};
    running = undefined;
    state.change(ended());
    waitForNext();
    return outcome;
  }

  function succeeded(value: T): Partial<State<T>> {
    reader.readAt = Date.now();
    answeredFor = readFor;
    const { now } = state;
    const isLeft = !now.loading && options.current.whenSilent === 'leave';
    return {
      value: keepingSameParts(now.value, value),
      failure: isLeft ? now.failure : undefined,
      loading: false,
    };
  }

  function failed(failure: unknown): Partial<State<T>> {
    const { afterFailure, whenSilent } = options.current;
    if (!state.now.loading && whenSilent !== 'tell') return {};
    const isOther = !isSame(answeredFor ?? nothing, readFor ?? nothing);
    const isDropped =
      typeof afterFailure === 'function'
        ? afterFailure(failure)
        : afterFailure === 'drop' || (afterFailure === 'dropOther' && isOther);
    return { failure, loading: false, ...(isDropped && { value: undefined }) };
  }

  function change(next: (value: T) => T) {
    const { value } = state.now;
    if (value !== undefined) state.change({ value: next(value) });
    if (running) void refresh();
  }

  function replace(value: T) {
    state.change({ value, failure: undefined });
    if (running) void refresh();
  }

  function stop() {
    clearTimeout(poll);
    running?.abort();
    running = undefined;
  }

  function waitForNext() {
    const { every } = options.current;
    clearTimeout(poll);
    if (!isFollowing || every === undefined || AppState.currentState === 'background') return;
    poll = setTimeout(refresh, every - Math.min(every, ageOf(startedAt)));
  }

  /** Reads by itself, or only notes what it misses, until the returned function is called. */
  function follow(enabled: boolean) {
    const { again = nothing, on = [], every, onReturn = every } = options.current;
    isFollowing = enabled;
    if (enabled && !(readFor && isSame(readFor, again))) {
      readFor = again;
      void read();
    } else if (enabled && isDue) void refresh();
    else waitForNext();

    function changed() {
      if (enabled) void refresh();
      else isDue = true;
    }
    const endings = [on].flat().map((event) => event(changed));
    if (onReturn !== undefined) {
      endings.push(onEndedElsewhere(changed));
      const subscription = AppState.addEventListener('change', (now) => {
        if (now === 'active' && ageOf(reader.readAt) >= onReturn) changed();
        else if (!running) waitForNext();
      });
      endings.push(() => subscription.remove());
    }
    return () => {
      for (const end of endings) end();
      isDue ||= running !== undefined;
      isFollowing = false;
      stop();
    };
  }
}
