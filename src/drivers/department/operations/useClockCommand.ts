import { useKeptCommand } from '#/core/kept/useKeptCommand';
import { useComplaint } from '#/core/screen/useComplaint';
import type { Ended } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { deliveryRequest } from '../../runs/deliveryClient';
import type { DriverConsoleScope } from '../../storeDrivers';
import { type ClockAction, clockRefused, keptClock, type PendingClockCommand } from './clockCommand';
import { unconfirmed } from './storeWork';

const confirmations: Record<ClockAction, string> = {
  clockIn: 'Entrata registrata',
  clockOut: 'Uscita registrata',
};

type Desk = { requestKey?: string; loading: boolean; readAgain(): Promise<Ended>; clear(): void };

/** Clocks people in and out by their code: once each, whatever becomes of the connection or the app. */
export function useClockCommand(
  scope: DriverConsoleScope,
  /** `requestKey` is the one of the day as it was read last. */
  { requestKey, loading, readAgain, clear }: Desk,
) {
  const { t } = useAppPreferences();
  const { merchantId } = scope;
  const { store, discard } = keptClock(scope);
  const [dropped, drop] = useComplaint(loading);
  const command = useKeptCommand<PendingClockCommand, PendingClockCommand, unknown>({
    store,
    record: (given) => given,
    send: (pending) => deliveryRequest(scope, { ...pending, merchantId }),
    isFinal: clockRefused,
    message: () => unconfirmed,
    refresh: readAgain,
    closing: 'asked',
    tell({ confirmed, message }) {
      if (!confirmed) tellElsewhere(scope.getToken, t, 'Timbratura', message);
    },
    texts: { done: '', unread: '', closed: '' },
  });
  const { pending, fresh, damaged, busy, rejected, confirmed, done, message, send, dismiss, restore } =
    command;

  /** Another person's code waits until the kept command has come to its end. */
  async function scanned(action: ClockAction, qr: string) {
    clear();
    const isKept = pending?.action === action && pending.qr === qr;
    // A key that has done its work would bring the last outcome again, and clock nobody.
    const isFree = !pending && requestKey !== undefined && requestKey !== done?.pending.requestKey;
    drop(isKept || isFree ? '' : unconfirmed);
    if (isKept) await send();
    else if (isFree) await send({ action, qr, requestKey });
  }

  function resume() {
    clear();
    drop('');
    return send();
  }

  return {
    busy,
    isKept: pending !== null && !fresh,
    isUnreadable: damaged,
    isRefused: rejected,
    problem: dropped || (damaged ? '' : message),
    done: confirmed && !dropped && done ? confirmations[done.pending.action] : '',
    scanned,
    resume,
    dismiss,
    /** Lets go of something that the phone keeps and nobody can read. */
    async discard() {
      await discard();
      await restore();
    },
  };
}

export type ClockDesk = ReturnType<typeof useClockCommand>;
