import { useState } from 'react';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { showToast } from '#/platform/toast';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import type { DriverConsoleScope } from '../storeDrivers';

type Desk<T> = {
  scope: DriverConsoleScope;
  /** Names the screen to whoever has left it. */
  title: string;
  read(): Promise<T>;
  /** The Italian text of a failure. */
  message(failure: unknown): string;
};

/** Something of a store that is read, and changed by one command at a time. */
export function useStoreDesk<T>({ scope, title, read, message }: Desk<T>) {
  const { origin, getToken, actorId, merchantId } = scope;
  const { t } = useAppPreferences();
  const action = useOneAction();
  const [outcome, setOutcome] = useState({ problem: '', done: '' });
  const reading = useReading({
    about: [origin, getToken, actorId, merchantId],
    read,
    onReturn: 60_000,
  });
  const { value, failure, loading, read: readAgain } = reading;

  const clear = () => setOutcome({ problem: '', done: '' });

  function tell(problem: string) {
    setOutcome({ problem, done: '' });
    // The message may stand far below what was pressed.
    showToast(t(problem), 'long');
  }

  /** Takes a step that changes nothing. */
  function look(step: (say: (done: string) => void) => Promise<unknown>) {
    return action.run(async (leaving) => {
      clear();
      try {
        await step((done) => setOutcome({ problem: '', done }));
      } catch (error) {
        if (!leaving.aborted) tell(message(error));
      }
    });
  }

  /**
   * Makes a change and reads again; only then it is `done`, and `after` runs. Whoever has left meanwhile hears of its
   * failure.
   */
  function change(step: () => Promise<unknown>, done = '', after?: () => void) {
    return action.run(async (leaving) => {
      clear();
      try {
        await step();
      } catch (error) {
        const problem = message(error);
        if (leaving.aborted) return tellElsewhere(getToken, t, title, problem);
        return tell(problem);
      }
      if (leaving.aborted) return;
      const { failure: unread } = await readAgain();
      if (unread !== undefined) return tell(message(unread));
      if (after) after();
      setOutcome({ problem: '', done });
    });
  }

  return {
    value,
    /** The last reading came to its end. What it brought stays while it is read again: a page must not jump. */
    isCurrent: value !== undefined && !failure,
    busy: action.busy || loading,
    problem: outcome.problem || (failure ? message(failure) : ''),
    done: outcome.done,
    /** What was said is about somebody else. */
    clear,
    look,
    change,
    refresh: () =>
      action.run(async () => {
        clear();
        await readAgain();
      }),
    readAgain,
  };
}
