import { createContext, type ReactNode, useContext, useEffect, useEffectEvent, useState } from 'react';
import { onHardwareBack } from '#/platform/hardwareBack';

/** Takes the press, unless it answers false. */
type Handler = () => unknown;
type Registration = { handler: Handler; priority: number };
type Register = (handler: Handler, priority: number) => () => void;

export const Back = createContext<Register | null>(null);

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
  return <Back value={table.register}>{children}</Back>;
}

/** While enabled, asks `handler` when the hardware back button is pressed. */
export function useNativeBack(enabled: boolean, handler: Handler, priority: number): void {
  const register = useContext(Back);
  const latest = useEffectEvent(() => handler());
  useEffect(() => {
    if (enabled && register) return register(() => latest(), priority);
  }, [enabled, priority, register]);
}
