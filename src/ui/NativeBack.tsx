import { createContext, type ReactNode, useContext, useEffect, useEffectEvent, useState } from 'react';
import { onHardwareBack } from '#/platform/hardwareBack';

/** Takes the press, unless it answers false. */
type Handler = () => unknown;
type Registration = { handler: Handler; priority: number };

export const Back = createContext<ReturnType<typeof backTable> | null>(null);

export function backTable() {
  const registrations: Registration[] = [];
  return {
    register(handler: Handler, priority: number) {
      const registration = { handler, priority };
      registrations.push(registration);
      return () => {
        const place = registrations.indexOf(registration);
        if (place >= 0) registrations.splice(place, 1);
      };
    },
    /** Asks from the highest priority down; among equals the earlier registration comes first. */
    press(): boolean {
      const inTurn = [...registrations].sort((one, other) => other.priority - one.priority);
      return inTurn.some(({ handler }) => handler() !== false);
    },
  };
}

export function NativeBackProvider({ children }: { children: ReactNode }) {
  const [table] = useState(backTable);
  useEffect(() => onHardwareBack(table.press), [table]);
  return <Back value={table}>{children}</Back>;
}

/** While enabled, asks `handler` when the hardware back button is pressed. */
export function useNativeBack(enabled: boolean, handler: Handler, priority: number): void {
  const table = useContext(Back);
  const latest = useEffectEvent(() => handler());
  useEffect(() => {
    if (enabled && table) return table.register(() => latest(), priority);
  }, [enabled, priority, table]);
}

/**
 * For the arrow of a screen in which something may be open that has its own way back: like the hardware back
 * button, it closes that first, and only then leaves.
 */
export function useStepBack(leave: () => void): () => void {
  const table = useContext(Back);
  return () => void (table?.press() || leave());
}
