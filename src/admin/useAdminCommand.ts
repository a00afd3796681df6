import { useState } from 'react';
import { type AdminApi, type AdminCommand, createAdminApi } from '#/core/requests/adminApi';
import type { GetToken } from '#/core/requests/exchange';
import { isRefusal } from '#/core/requests/refusal';
import { keyKeeper } from '#/core/requests/requestKey';
import { useOneAction } from '#/core/screen/useOneAction';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';

/** The text for a failure. */
type Message = (failure: unknown) => string;
/** Gets the text of the failure, or "" and the reply; the tool stays busy until it has ended too. */
type Ending = (refusal: string, reply?: unknown) => Promise<void> | void;

/**
 * What an administrator confirms in a tool, one thing at a time. It is carried out even if the tool is left
 * meanwhile; a failure is then told over whatever is on screen, in words of its own if there are any.
 */
export function useConfirmed(getToken: GetToken, message: Message, messageElsewhere = message) {
  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();

  function confirm(work: () => Promise<unknown>, ended: Ending): Promise<void> {
    return run(async (leaving) => {
      const { refusal, reply } = await work().then(
        (reply) => ({ refusal: '', reply }),
        (failure) => ({ refusal: (leaving.aborted ? messageElsewhere : message)(failure), reply: undefined }),
      );
      if (leaving.aborted) tellElsewhere(getToken, t, 'Operazione non confermata', refusal);
      else await ended(refusal, reply);
    });
  }

  return { busy, confirm };
}

type Options = {
  origin: string;
  getToken: GetToken;
  path: string;
  message: Message;
  /** The service knows each command by a key, and does it once however often it arrives. */
  keyed?: boolean;
};

/** The commands of one tool, confirmed one at a time. */
export function useAdminCommand({ origin, getToken, path, message, keyed = false }: Options) {
  // Its key goes with the tool: whoever opens that again and repeats the command has it done twice.
  const messageElsewhere = (failure: unknown) =>
    message(isRefusal(failure) ? failure : new Error('RESULT_UNKNOWN'));
  const { busy, confirm } = useConfirmed(getToken, message, messageElsewhere);
  const [keys] = useState(keyKeeper);

  async function perform(command: AdminCommand, seen: unknown): Promise<unknown> {
    const requestKey = keyed ? keys.keyFor(JSON.stringify([command, seen])) : undefined;
    try {
      const reply = await callOnce(createAdminApi(origin, getToken, path), { ...command, requestKey });
      keys.done();
      return reply;
    } catch (failure) {
      // After anything else it may have been carried out, and goes out again under the same key.
      if (isRefusal(failure)) keys.done();
      throw failure;
    }
  }

  /** The next command is another one, even if it says the same. */
  function dropKey() {
    if (!busy) keys.done();
  }

  /**
   * A command that turns something round says the same each time: `seen` is what it was when the person pressed,
   * so that turning it back is another command.
   */
  const send = (command: AdminCommand, ended: Ending, seen?: unknown) =>
    confirm(() => perform(command, seen), ended);
  return { busy, send, dropKey };
}

/** By a client of its own: the tool closes the one that it reads with. */
async function callOnce(api: AdminApi, command: AdminCommand): Promise<unknown> {
  try {
    return await api.call(command);
  } finally {
    api.close();
  }
}
