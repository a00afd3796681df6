import { useEffect, useState } from 'react';
import { useStore } from '../screen/store';
import { useLatest } from '../screen/useLatest';
import { type CommandRules, type CommandState, commandRun, type Done, mayClose } from './commandRun';

export type KeptCommand<Command, Pending, Reply = unknown> = CommandState<Pending, Reply> & {
  /** The person may let the pending command go. */
  closable: boolean;
  /** Keeps a command and sends it. While one is kept already, that one is sent again, and the new one is dropped. */
  send(command?: Command, label?: string): Promise<Done<Pending, Reply> | undefined>;
  /** Lets a kept command go, when the area's rules allow it; true when it has gone. */
  dismiss(): Promise<boolean>;
  /** Asks the phone again what it keeps. */
  restore(): Promise<void>;
  /** Takes back what was said of the last command, unless that is still open. */
  hush(): void;
};

/**
 * The commands that a screen sends for one person and one scope. Each is kept on the phone before it is sent, and
 * until the server has confirmed it: after a lost reply, a closed app or a crash the same command goes again, under
 * the same key, and the server knows it. A screen keeps its own controls off while `ready` is false, `busy` is true
 * or something is `pending`, and shows the rest with `KeptNote` or `RecoveryCard`.
 */
export function useKeptCommand<Command, Pending, Reply>(
  rules: CommandRules<Command, Pending, Reply>,
): KeptCommand<Command, Pending, Reply> {
  const { key } = rules.store;
  const latest = useLatest(rules);
  const [held, hold] = useState(() => commandRun<Command, Pending, Reply>(key));
  let run = held;
  if (held.key !== key) {
    run = commandRun<Command, Pending, Reply>(key);
    hold(run);
  }
  const state = useStore(run.state, (now) => now);

  useEffect(() => run.open(() => latest.current), [run, latest]);

  return {
    ...state,
    closable: mayClose(rules.closing, state),
    send: (command, label) => run.send(latest.current, command, label),
    dismiss: () => run.dismiss(latest.current),
    restore: () => run.restore(latest.current),
    hush: run.hush,
  };
}
