import { useState } from 'react';
import { type AdminApi, type AdminCommand, createAdminApi } from '#/core/requests/adminApi';
import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone, sentOnceMore } from '#/core/requests/mayBeDone';
import { isRefusal } from '#/core/requests/refusal';
import { keyKeeper } from '#/core/requests/requestKey';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { createStore, type Store, useStore } from '#/core/screen/store';
import { useIsOpen } from '#/core/screen/useIsOpen';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';

/** The text for a failure. */
type Message = (failure: unknown) => string;
/** Gets the text of the failure, or "" and the reply; the tool stays busy until it has ended too. */
type Ending = (refusal: string, reply?: unknown) => Promise<void> | void;

type Confirming = {
  getToken: GetToken;
  /** Names the tool: while something that was confirmed there is carried out, nothing else is. */
  tool: string;
  message: Message;
  /** The title and the text for a success that no list shows, in case the tool was left meanwhile. */
  success?(reply: unknown): [title: string, text: string];
};

/** What is under way in one tool, which may have been left and opened again. */
type Run = Store<{ busy: boolean }>;

const runs = new WeakMap<GetToken, Map<string, Run>>();

function runOf(getToken: GetToken, tool: string): Run {
  const own = runs.get(getToken) ?? new Map<string, Run>();
  const run = own.get(tool) ?? createStore({ busy: false });
  runs.set(getToken, own.set(tool, run));
  return run;
}

/**
 * What an administrator confirms in a tool, one thing at a time. It is carried out even if the tool is left
 * meanwhile: what became of it is then told over whatever is on screen, and whoever comes back waits for the end of it.
 */
export function useConfirmed({ getToken, tool, message, success }: Confirming) {
  const { t } = useAppPreferences();
  const run = runOf(getToken, tool);
  const busy = useStore(run, (now) => now.busy);
  const isOpen = useIsOpen();

  async function carryOut(work: () => Promise<unknown>, ended: Ending) {
    const { refusal, reply } = await work().then(
      (reply) => ({ refusal: '', reply }),
      (failure) => ({ refusal: message(failure), reply: undefined }),
    );
    if (isOpen.current) return ended(refusal, reply);
    const [title, text] = refusal ? ['Operazione non confermata', refusal] : (success?.(reply) ?? ['', '']);
    tellElsewhere(getToken, t, title, text);
    emitEndedElsewhere();
  }

  async function confirm(work: () => Promise<unknown>, ended: Ending): Promise<void> {
    if (run.now.busy) return;
    run.change({ busy: true });
    await carryOut(work, ended).finally(() => run.change({ busy: false }));
  }

  return { busy, confirm };
}

type Options = Confirming & {
  origin: string;
  path: string;
  /** The service knows each command by a key, and does it once however often it arrives. */
  keyed?: boolean;
};

/** Whoever has waited so long hears that there was no answer, and needs no further look on a dead line. */
export const longestMs = 20_000;

type Circumstances = {
  /**
   * A command that turns something round says the same each time: this is what it was when the person pressed, so
   * that turning it back is another command.
   */
  seen?: unknown;
  /** Reads again, and says whether what was asked for stands there by now: then only the answer got lost. */
  isDone?(): Promise<boolean>;
};

/** The commands of one tool, confirmed one at a time. */
export function useAdminCommand({ origin, path, keyed = false, ...confirming }: Options) {
  const { getToken, message } = confirming;
  const { busy, confirm } = useConfirmed({ ...confirming, message: afterSending(message) });
  // Its key goes with the screen: whoever opens the tool again has seen what became of the command.
  const [keys] = useState(keyKeeper);

  async function perform(command: AdminCommand, { seen, isDone }: Circumstances = {}): Promise<unknown> {
    const requestKey = keyed ? keys.keyFor(JSON.stringify([command, seen])) : undefined;
    const call = () => callOnce(createAdminApi(origin, getToken, path), { ...command, requestKey });
    const sendIt = keyed ? () => sentOnceMore(call) : call;
    const begunAt = Date.now();
    try {
      const reply = await sendIt();
      keys.done();
      return reply;
    } catch (failure) {
      const isFound =
        mayBeDone(failure) && Date.now() - begunAt < longestMs && (await isDone?.().catch(() => false));
      // Otherwise it, or an attempt before it, may still be carried out: it goes out again under the same key.
      if (isFound || isRefusal(failure)) keys.done();
      if (!isFound) throw failure;
    }
  }

  /** The next command is another one, even if it says the same. */
  function dropKey() {
    if (!busy) keys.done();
  }

  const send = (command: AdminCommand, ended: Ending, about?: Circumstances) =>
    confirm(() => perform(command, about), ended);
  return { busy, send, confirm, perform, dropKey };
}

/** By a client of its own: the tool closes the one that it reads with. */
async function callOnce(api: AdminApi, command: AdminCommand): Promise<unknown> {
  try {
    return await api.call(command);
  } finally {
    api.close();
  }
}

/** Only the service itself can say that something was not done: after anything else nobody knows. */
export const afterSending =
  (message: Message): Message =>
  (failure) =>
    message(mayBeDone(failure) ? new Error('RESULT_UNKNOWN') : failure);
