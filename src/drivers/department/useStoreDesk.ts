import { useState } from 'react';
import { doneButUnread, unread } from '#/core/requests/apiError';
import { errorText } from '#/core/requests/errorText';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import type { DriverConsoleScope } from '../storeDrivers';

type Desk<T> = {
  scope: DriverConsoleScope;
  /** Names the screen to whoever has left it. */
  title: string;
  read(): Promise<T>;
  /** What is said of failures, by their code. */
  texts?: Record<string, string>;
  /** What is said of any other step that failed. */
  unconfirmed: string;
};

/** `unread` is why the reading after the last change failed. */
const silence = { problem: '', done: '', unread: undefined as unknown };

/** Something of a store that is read, and changed by one command at a time. */
export function useStoreDesk<T>({ scope, title, read, texts = {}, unconfirmed }: Desk<T>) {
  const { origin, getToken, actorId, merchantId } = scope;
  const { t } = useAppPreferences();
  const action = useOneAction();
  const [outcome, setOutcome] = useState(silence);
  const reading = useReading({
    about: [origin, getToken, actorId, merchantId],
    read,
    onReturn: 60_000,
  });
  const { value, failure, loading, read: readAgain } = reading;

  const message = (error: unknown) => errorText(error, texts, unconfirmed);
  const clear = () => setOutcome(silence);
  const fail = (error: unknown) => setOutcome({ ...silence, problem: message(error) });

  /** Takes a step that changes nothing. */
  function look(step: () => Promise<unknown>) {
    return action.run(async (leaving) => {
      clear();
      try {
        await step();
      } catch (error) {
        if (!leaving.aborted) fail(error);
      }
    });
  }

  /** Makes a change and reads again. Whoever has left meanwhile hears of its failure. */
  function change(step: () => Promise<unknown>, done = '', after?: () => void) {
    return action.run(async (leaving) => {
      clear();
      try {
        await step();
      } catch (error) {
        if (leaving.aborted) return tellElsewhere(getToken, t, title, message(error));
        return fail(error);
      }
      if (leaving.aborted) return;
      const ended = await readAgain();
      after?.();
      setOutcome({ problem: '', done, unread: ended.failure });
    });
  }

  const whyUnread = failure
    ? errorText(failure, texts, failure === outcome.unread ? doneButUnread : unread)
    : '';
  return {
    value,
    /** The last reading came to its end. What it brought stays while it is read again: a page must not jump. */
    isCurrent: value !== undefined && !failure,
    loading,
    busy: action.busy || loading,
    problem: outcome.problem || whyUnread,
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
