import { mayBeDone } from './mayBeDone';

type Attempt = {
  /** All that somebody may change before the next one. */
  form: unknown;
  send(): Promise<unknown>;
  /** Whether what was sent is there by now. */
  isThere(): Promise<boolean>;
};

/**
 * Makes one new thing, however often it is sent. Under its key the service takes whatever comes later for the first
 * one: a form that was changed after an answer had got lost would pass for sent, and the changes never arrive. So it
 * looks for the first one before. False when that is there, without the changes.
 */
export function oneCreation() {
  let open: { written: string; isThere: Attempt['isThere'] } | undefined;
  return async ({ form, send, isThere }: Attempt): Promise<boolean> => {
    const written = JSON.stringify(form);
    if (open && open.written !== written && (await open.isThere())) {
      open = undefined;
      return false;
    }
    try {
      await send();
    } catch (failure) {
      if (mayBeDone(failure) && open?.written !== written) open = { written, isThere };
      throw failure;
    }
    open = undefined;
    return true;
  };
}

export const arrivedBefore =
  'L’invio precedente era già arrivato: le modifiche fatte dopo non sono state salvate.';
