import { useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readDriverStatus } from '../lifecycle/driverClient';
import type { DriverCommand } from '../lifecycle/driverCommands';
import type { DriverView } from '../lifecycle/driverRecords';
import { type DriverCommandScope, useDriverCommand } from '../useDriverCommand';

/** Makes the next command from how the driver stands by then, or nothing where none is needed. */
export type DriverStep = (view: DriverView) => DriverCommand | undefined;

const decisionEvery = 15_000;

/**
 * How a driver stands at one store, and the commands that change it. Only who has no form open over it reads it again
 * `onReturn`: what was typed would go.
 */
export function useDriverStanding(scope: DriverCommandScope, getToken: GetToken, onReturn?: number) {
  /** What the next command is built on: nothing that was read before the last one. */
  const latest = useRef<DriverView>(undefined);
  const [isPending, setPending] = useState(false);
  const command = useDriverCommand(scope, getToken, refresh, () => {
    latest.current = undefined;
  });
  const reading = useReading({
    about: [scope.origin, scope.actorId, scope.merchantId],
    read: readStatus,
    // Who waits for the store's decision sees it without a touch.
    every: isPending ? decisionEvery : undefined,
    onReturn,
    enabled: !command.busy,
  });

  async function readStatus(signal: AbortSignal): Promise<DriverView> {
    const view = await readDriverStatus(scope, getToken);
    // The late reply of an earlier reading would build the next command on what holds no more.
    if (signal.aborted) return view;
    latest.current = view;
    setPending(view.status === 'pending');
    return view;
  }

  function refresh() {
    return reading.refresh();
  }

  /** How the driver stands by now. Once the screen has closed, nobody but this has read what a command changed. */
  async function standing(): Promise<DriverView | undefined> {
    if (!latest.current) await refresh();
    return latest.current;
  }

  /** Sends one command after another, each made from what the one before it has changed. */
  async function sendSteps(steps: DriverStep[]): Promise<boolean> {
    for (const step of steps) {
      const view = await standing();
      if (!view) return false;
      const next = step(view);
      if (next && !(await command.send(next))) return false;
    }
    return true;
  }

  return { command, reading, status: reading.value, standing, sendSteps };
}
