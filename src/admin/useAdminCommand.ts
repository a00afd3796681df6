import { useRef } from 'react';
import { tellElsewhere } from '#/account/tellElsewhere';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';
import { useOneAction } from '#/core/screen/useOneAction';
import { useAppPreferences } from '#/ui/AppPreferences';
import { type AdminCommand, createAdminApi } from './adminApi';

type Options = {
  origin: string;
  getToken: GetToken;
  path: string;
  /** The text for a failure. */
  message(failure: unknown): string;
  /** The service knows each command by a key, and does it once however often it arrives. */
  keyed?: boolean;
};

/**
 * What an administrator confirms in a tool, one thing at a time. It is carried out even if the tool is left
 * meanwhile; a failure is then told over whatever is on screen.
 */
export function useAdminCommand({ origin, getToken, path, message, keyed = false }: Options) {
  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();
  const held = useRef<{ signature: string; requestKey: string } | null>(null);

  function withKey(command: AdminCommand): AdminCommand {
    const signature = JSON.stringify(command);
    if (held.current?.signature !== signature) held.current = { signature, requestKey: newChatKey() };
    return { ...command, requestKey: held.current.requestKey };
  }

  /** Gives the text of the failure, or "" once it is done. */
  async function perform(command: AdminCommand): Promise<string> {
    const api = createAdminApi(origin, getToken, path);
    try {
      await api.call(keyed ? withKey(command) : command);
      held.current = null;
      return '';
    } catch (failure) {
      if (isRefusal(failure)) held.current = null;
      return message(failure);
    } finally {
      api.close();
    }
  }

  /** `ended` gets the text of the failure, or ""; the tool stays busy until it has ended too. */
  function send(command: AdminCommand, ended: (refusal: string) => Promise<void> | void): Promise<void> {
    return run(async (leaving) => {
      const refusal = await perform(command);
      if (leaving.aborted) tellElsewhere(getToken, t, 'Operazione non confermata', refusal);
      else await ended(refusal);
    });
  }

  /** The next command is another one, even if it says the same. */
  function dropKey() {
    held.current = null;
  }

  return { busy, send, dropKey };
}

/** After any other failure the command may have been carried out: it is sent again under the same key. */
function isRefusal(failure: unknown): boolean {
  const code = codeOf(failure);
  return /^[A-Z][A-Z_]+$/.test(code) && !['RESULT_UNKNOWN', 'SERVICE_UNAVAILABLE'].includes(code);
}
