import { createContext, runInContext, type Script } from 'node:vm';
import { clockAhead } from '../testing/clock';

// biome-ignore lint/suspicious/noExplicitAny: what passes between two programs
export type Any = any;

/** One run of the app, from its start until it ends: its scripts, in a world of their own. */
export type Run = ReturnType<typeof createRun>;

export function createRun(ahead: number) {
  const context = createContext();
  runInContext(clockAhead(ahead), context);
  const world: Any = runInContext('globalThis', context);
  const timers = new Map<number, NodeJS.Timeout>();
  let lastTimer = 0;
  let isOver = false;
  let isResting = false;

  /** Lets the app do something. What it doesn't catch goes to its own handler first, as on the phone. */
  function enter(work: () => void) {
    if (isOver) return;
    try {
      work();
    } catch (error) {
      world.ErrorUtils.reportFatalError(error);
    }
  }

  function startTimer(work: () => void, ms: number, repeats: boolean): number {
    lastTimer += 1;
    const id = lastTimer;
    const wait = (time: number) => timers.set(id, setTimeout(ring, time));
    function ring() {
      // Behind another window no timer runs.
      if (isResting) return wait(20);
      if (repeats) wait(ms);
      else timers.delete(id);
      enter(work);
    }
    wait(ms);
    return id;
  }

  function stopTimer(id: number) {
    clearTimeout(timers.get(id));
    timers.delete(id);
  }

  /** A native function as the app calls it. Once the app has ended, no answer reaches it any more. */
  function native(call: (...given: Any[]) => unknown) {
    return (...given: Any[]) => {
      const answer = isOver ? new Promise(() => {}) : call(...given);
      if (!(answer instanceof Promise)) return answer;
      return new world.Promise((resolve: (value: unknown) => void, reject: (error: Error) => void) => {
        const fail = ({ message, code }: Any) => reject(Object.assign(new world.Error(message), { code }));
        answer.then(
          (value) => isOver || resolve(value),
          (error) => isOver || fail(error),
        );
      });
    };
  }

  // The phone speaks Italian, whatever this machine does.
  const { DateTimeFormat } = world.Intl;
  world.Intl.DateTimeFormat = new Proxy(DateTimeFormat, {
    apply: (_target, _this, [locale = 'it-IT', options]) => DateTimeFormat(locale, options),
  });
  Object.assign(world, {
    global: world,
    TextEncoder,
    atob,
    btoa,
    nativeLoggingHook() {},
    nativePerformanceNow: () => performance.now(),
    setTimeout: (work: () => void, ms = 0) => startTimer(work, ms, false),
    setInterval: (work: () => void, ms = 0) => startTimer(work, ms, true),
    requestAnimationFrame: (draw: (now: number) => void) =>
      startTimer(() => draw(performance.now()), 16, false),
    clearTimeout: stopTimer,
    clearInterval: stopTimer,
    cancelAnimationFrame: stopTimer,
  });

  return {
    world,
    enter,
    native,
    load: (scripts: Script) => void scripts.runInContext(context),
    rest(wanted: boolean) {
      isResting = wanted;
    },
    end() {
      isOver = true;
      for (const timer of timers.values()) clearTimeout(timer);
    },
  };
}
