import { createContext, type ReactNode, useContext, useEffect, useEffectEvent, useState } from 'react';
import { changeEvent } from '#/core/screen/changeEvent';
import { onHardwareBack } from '#/platform/hardwareBack';

/**
 * Who is asked first when the back key is pressed: the highest. What opens over something stands on a higher level
 * than that; what is never open together may share one.
 */
export const backLevel = {
  /** From a tab to Home. A form that no step of its page drops stands here too: only what closes the page asks. */
  shell: 0,
  /** What stays open beneath an area's pages. */
  hub: 5,
  /** A page of a tab or of a hub. */
  area: 10,
  /** One of a store's tools. */
  workspace: 15,
  /** A tool of its own, and the pages that it has at hand. */
  tool: 20,
  /** What a tool opens. */
  panel: 25,
  page: 30,
  /** One entry of a page's list. */
  detail: 35,
  /** A form over a page, or the question that follows it. */
  form: 40,
  step: 45,
  scanner: 55,
  /** What is chosen on a map. */
  pin: 65,
  tray: 80,
  code: 90,
  document: 95,
  story: 200,
  quickTools: 1000,
};

/** Takes the press, unless it answers false. */
type Handler = (isToldAlready?: boolean) => unknown;
type Registration = { handler: Handler; priority: number; isUnsaved: boolean };

export const Back = createContext<ReturnType<typeof backTable> | null>(null);

export function backTable() {
  const registrations: Registration[] = [];
  const uncovered = changeEvent();
  let windows = 0;
  /** Whether forms on these levels aren't saved: one question is enough for all that a press would drop. */
  function ask(isToldAlready = false, from = backLevel.shell): boolean {
    return registrations
      .filter(({ isUnsaved, priority }) => isUnsaved && priority >= from)
      .reduce((isAsked, { handler }) => handler(isToldAlready || isAsked) !== false || isAsked, false);
  }
  return {
    ask,
    /** A window lies over what registers here, until the returned function is called. */
    cover() {
      windows += 1;
      return () => {
        windows -= 1;
        if (windows === 0) uncovered.emit();
      };
    },
    isCovered: () => windows > 0,
    /** The last window over it has closed. */
    onUncovered: uncovered.on,
    register(handler: Handler, priority: number, isUnsaved = false) {
      const registration = { handler, priority, isUnsaved };
      registrations.push(registration);
      return () => {
        const place = registrations.indexOf(registration);
        if (place >= 0) registrations.splice(place, 1);
      };
    },
    /** Asks from the highest priority down; among equals the earlier registration comes first. */
    press(): boolean {
      const inTurn = [...registrations].sort((one, other) => other.priority - one.priority);
      return inTurn.some(({ isUnsaved, priority, handler }) =>
        isUnsaved ? ask(false, priority) : handler() !== false,
      );
    },
  };
}

export function NativeBackProvider({ children }: { children: ReactNode }) {
  const [table] = useState(backTable);
  useEffect(() => onHardwareBack(table.press), [table]);
  return <Back value={table}>{children}</Back>;
}

/**
 * While enabled, asks `handler` when the hardware back button is pressed: the priority is one of `backLevel`. One that
 * speaks for an unsaved form is asked by whatever else closes the page too.
 */
export function useNativeBack(enabled: boolean, handler: Handler, priority: number, isUnsaved = false): void {
  const table = useContext(Back);
  const latest = useEffectEvent(handler);
  useEffect(() => {
    if (enabled && table) return table.register((isTold) => latest(isTold), priority, isUnsaved);
  }, [enabled, priority, isUnsaved, table]);
}

/** While it shows, a window lies over the page that opened it: what is said there waits. */
export function useCover(isShown = true): void {
  const table = useContext(Back);
  useEffect(() => (isShown ? table?.cover() : undefined), [isShown, table]);
}

/**
 * For the arrow, or whatever else closes a page: where a form `from` this level on would go unsaved, the first press
 * only says so.
 */
export function useLeaving(from = backLevel.shell): (leave: () => void) => void {
  const table = useContext(Back);
  return (leave) => void (table?.ask(false, from) || leave());
}

/**
 * For the arrow of a screen in which something may be open that has its own way back: like the hardware back
 * button, it closes that first, and only then leaves.
 */
export function useStepBack(leave: () => void): () => void {
  const table = useContext(Back);
  return () => void (table?.press() || leave());
}
