import { useState } from 'react';
import type { ApiCommand } from '#/core/requests/commands';
import { doneOrFound } from '#/core/requests/mayBeDone';
import type { OperationsView } from '#/staff/hub/operationsView';
import { deliveryRequest } from '../../runs/deliveryClient';
import type { DriverConsoleScope, PayMode } from '../../storeDrivers';
import { useStoreDesk } from '../useStoreDesk';
import { readStoreWork, unconfirmed } from './storeWork';
import { useClockCommand } from './useClockCommand';

/** What is being written, for whoever is chosen: it stays when somebody else is. */
const emptyForms = {
  date: '',
  start: '18:00',
  end: '22:00',
  payMode: 'per_km' as PayMode,
  rate: '',
  /** The period of the hours that are shared. */
  from: '',
  to: '',
  /** By the shift, and by the delivery. */
  clockOut: {} as Record<string, string>,
  payout: {} as Record<string, string>,
};

export type Forms = typeof emptyForms;

/** A store's people with all their work, and what is done about it. */
export function useOperations(scope: DriverConsoleScope) {
  const { merchantId, ...account } = scope;
  const desk = useStoreDesk({
    scope,
    title: 'Driver · Team',
    read: () => readStoreWork(scope),
    unconfirmed,
  });
  const [forms, setForms] = useState(emptyForms);
  const work: OperationsView = desk.value ?? nothing;
  const clock = useClockCommand(scope, { ...desk, requestKey: work.requestKey });

  return {
    ...desk,
    work,
    clock,
    busy: desk.busy || clock.busy,
    forms,
    write: (changes: Partial<Forms>) => setForms((now) => ({ ...now, ...changes })),
    /** Asks the service something about the store. */
    ask: (command: ApiCommand) => deliveryRequest(account, { ...command, merchantId }),
    /**
     * Changes something at the store; `command` is made when it goes out, and may refuse to be. What must
     * not be done twice says by `isDone` how the store's records show it.
     */
    send: (command: () => ApiCommand, isDone = (_now: OperationsView) => false, done?: string) =>
      desk.change(async () => {
        const given = { ...command(), merchantId };
        await doneOrFound(deliveryRequest(account, given), () => readStoreWork(scope), isDone);
      }, done),
  };
}

const nothing: OperationsView = { profiles: [], attendance: [], plans: [], history: [], canManage: false };

export type OperationsDesk = ReturnType<typeof useOperations>;
