import { useState } from 'react';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { readDriverRoster } from '../../lifecycle/driverClient';
import type { DriverDecision } from '../../lifecycle/driverCommands';
import { driverReadMessage } from '../../lifecycle/driverMessages';
import type { DriverView } from '../../lifecycle/driverRecords';
import type { DriverConsoleScope } from '../../storeDrivers';
import { useDriverCommand } from '../../useDriverCommand';

export type Decision = DriverDecision['decision'];

/** A store's drivers and applicants, page by page, and the decisions about them. */
export function useDriverRoster({ getToken, ...store }: DriverConsoleScope) {
  const scope = { ...store, manager: true };
  const paging = useOneAction();
  const [problem, setProblem] = useState('');
  const reading = useReading({
    about: [store.origin, getToken, store.actorId, store.merchantId],
    read: () => readDriverRoster(scope, getToken),
  });
  const command = useDriverCommand(scope, getToken, () => {
    setProblem('');
    return reading.read();
  });
  const { value: roster, failure, loading } = reading;

  function silence() {
    setProblem('');
    command.hush();
  }

  const more = () =>
    paging.run(async () => {
      const cursor = roster?.nextCursor;
      silence();
      try {
        const page = await readDriverRoster(scope, getToken, cursor);
        reading.change((known) =>
          known.nextCursor === cursor ? { ...page, drivers: [...known.drivers, ...page.drivers] } : known,
        );
      } catch (error) {
        setProblem(driverReadMessage(error));
      }
    });

  async function decide(driver: DriverView, decision: Decision) {
    const { userId, expectedBinding, revision, requestKey, allowedActions } = driver;
    if (!userId || !allowedActions.includes(decision)) return;
    const { merchantId } = store;
    await command.send({
      action: 'driverLifecycle',
      merchantId,
      driverUserId: userId,
      decision,
      expectedBinding,
      expectedRevision: revision,
      requestKey,
    });
  }

  const isReading = loading || paging.busy;
  return {
    roster,
    command,
    /** Something is on its way. */
    busy: isReading || command.busy,
    mayDecide: !isReading && !command.busy && command.ready && !command.pending && roster?.enabled === true,
    problem: problem || (failure ? driverReadMessage(failure) : ''),
    more,
    decide,
    refresh() {
      silence();
      return reading.read();
    },
  };
}

export type DriverRosterDesk = ReturnType<typeof useDriverRoster>;
