import { isSame, type Kept } from './kept';

/** Whether the caller still wants the result: a screen that has closed neither keeps a command nor clears one. */
export type IsCurrent = () => boolean;

/** Where a screen keeps its command from before the first sending until the server's answer. */
export type CommandStore<T> = {
  /** Names the person and the scope that the command belongs to. */
  key: string;
  restore(): Promise<T | null>;
  /** False when the caller left before anything was written. */
  persist(command: T, isCurrent?: IsCurrent): Promise<boolean>;
  clear(command: T, isCurrent?: IsCurrent): Promise<boolean>;
  /** Lets go of whatever lies there, also of what can't be read. */
  discard(): Promise<void>;
};

/**
 * One command at a time. The same one may be kept again, so that it can be sent again; another one is refused,
 * with the area's code, until the first is cleared: what became of that is not known yet.
 */
export function keptCommand<T>(kept: Kept<T>, otherKept: string): CommandStore<T> {
  async function replace(command: T, next: T | null, isCurrent: IsCurrent) {
    const own = kept.check(command);
    let isDone = false;
    await kept.change((held) => {
      if (!isCurrent()) return held;
      if (held !== null && !isSame(held, own)) throw new Error(otherKept);
      isDone = true;
      return next;
    });
    return isDone && isCurrent();
  }

  return {
    key: kept.key,
    restore: () => kept.read(),
    persist: (command, isCurrent = always) => replace(command, command, isCurrent),
    clear: (command, isCurrent = always) => replace(command, null, isCurrent),
    discard: () => kept.clear(),
  };
}

const always = () => true;
