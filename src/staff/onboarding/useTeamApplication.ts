/*
 * Tells a screen how a person stands at one store's team and lets them apply for a place. A store
 * can come from a verified code or, through heldStore, from an application still kept on the
 * phone. The hook reads the account's registrations, falls back on what the store brought along
 * until they arrive, and sends the application through useEmployeeCommand, which reads them again
 * afterwards. Older data may be shown, but applying needs a fresh reading.
 */
import { useEffect, useEffectEvent } from 'react';
import { unread } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useCurrentReading } from '#/core/screen/useCurrentReading';
import { readEmployeeContext } from '../lifecycle/employeeClient';
import { employeeMessage } from '../lifecycle/employeeMessages';
import type { EmployeeContext, EmployeeQrPreview, EmployeeRegistration } from '../lifecycle/employeeRecords';
import { onTeamChanged } from '../teamChanges';
import { restoreEmployeeSelfPending } from './employeePending';
import { useEmployeeCommand } from './useEmployeeCommand';

/** A store whose team somebody wants to join, or has asked to join. */
export type ChosenStore = {
  actorId: string;
  merchantId: string;
  merchantName: string;
  /** The store's code, as the service verified it: without one nobody applies. */
  preview?: EmployeeQrPreview;
  registration?: EmployeeRegistration;
};

/** The store of an application that the phone still keeps. */
export async function heldStore(
  origin: string,
  { actorId, registrations }: EmployeeContext,
): Promise<ChosenStore | undefined> {
  const pending = await restoreEmployeeSelfPending(origin, actorId);
  if (!pending) return undefined;
  const { merchantId, label } = pending;
  const registration = registrations.find((one) => one.merchantId === merchantId);
  // The label is the store's name as recorded with the command, needed when the service lists no
  // registration for that store.
  return { actorId, merchantId, merchantName: registration?.merchantName ?? label, registration };
}

/** How somebody stands at one store's team, and the way to ask for a place in it. */
export function useTeamApplication(origin: string, getToken: GetToken, store: ChosenStore) {
  const { actorId, merchantId, merchantName, preview } = store;
  const reading = useCurrentReading({
    about: [origin, getToken, actorId, merchantId],
    read: () => readEmployeeContext(origin, getToken, actorId),
  });
  const { value, fresh, loading, failure, read } = reading;
  const scope = { origin, actorId, merchantId, mode: 'self' } as const;
  const command = useEmployeeCommand(scope, getToken, read, reading.invalidate);

  // The effect subscribes once, yet this sees the current command. A change that arrives while a
  // command is busy is skipped, as the command has its own refresh.
  const decided = useEffectEvent(() => {
    if (!command.busy) void read();
  });
  useEffect(() => onTeamChanged(() => decided()), []);

  // The newest source wins: the reading, then what was known when the store was chosen, then the
  // verified code.
  const registration =
    value?.registrations.find((one) => one.merchantId === merchantId) ??
    store.registration ??
    preview?.registration;
  // False until something has been read, which is why isClosed also asks for a fresh reading.
  const writable = value?.peopleAvailable === true && value.peopleWritable;
  // The code and the latest registration must both allow it, since the standing may have changed
  // after the code was verified.
  const isPossible =
    !command.confirmed && preview?.registration.canApply === true && registration?.canApply === true;
  // A kept command blocks too: it has to be resumed or discarded before a new application.
  const isBlocked = !fresh || !writable || !command.ready || command.busy || command.pending !== null;

  function apply() {
    if (isBlocked || !isPossible) return;
    // These come from the latest registration, not from the code, which supplies only the store's
    // id.
    const { expectedRevision, expectedBase, expectedBinding, requestKey } = registration;
    void command.send(
      {
        action: 'applyEmployee',
        merchantId,
        storeId: preview.storeId,
        expectedRevision,
        expectedBase,
        expectedBinding,
        requestKey,
      },
      merchantName,
    );
  }

  return {
    registration,
    command,
    apply,
    refresh() {
      command.hush();
      return read();
    },
    fresh,
    loading,
    error: failure ? employeeMessage(failure, unread) : '',
    isPossible,
    isBlocked,
    /** The service takes no requests at the moment. */
    isClosed: fresh && !writable,
  };
}
