import { useEffect, useRef, useState } from 'react';
import { emitEndedElsewhere } from './endedElsewhere';

/**
 * Lets a screen do one thing at a time: a press while something runs is ignored. The signal that an action
 * gets is aborted when the screen closes; an action handles its own failures. Where it ends after that, the screens
 * that are open by then read again.
 */
export function useOneAction() {
  const [busy, setBusy] = useState(false);
  const running = useRef<AbortController | null>(null);
  useEffect(() => () => running.current?.abort(), []);

  async function run(action: (leaving: AbortSignal) => Promise<unknown>) {
    if (running.current) return;
    const controller = new AbortController();
    running.current = controller;
    setBusy(true);
    await action(controller.signal).finally(() => {
      running.current = null;
      setBusy(false);
      if (controller.signal.aborted) emitEndedElsewhere();
    });
  }

  return { busy, run };
}

export type RunAction = ReturnType<typeof useOneAction>['run'];
