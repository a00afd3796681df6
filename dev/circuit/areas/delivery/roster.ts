import { type DriverDecision, driverLifecycleCommand } from '#/drivers/lifecycle/driverCommands';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { isOpen } from '../../town/deliveries';
import { bindingOf, changed, type Driver, driversOf, driverView } from '../../town/drivers';
import { tellWorker } from '../staff/news';
import { needManager, runsAt } from './runs';

/** The drivers of a store with those who want to be, page by page. */
export function driverRoster(command: Command<{ merchantId: string; limit: number; cursor?: string }>) {
  needManager(command);
  const { person, body, circuit } = command;
  const { merchantId, limit, cursor } = body;
  const drivers = driversOf(circuit).filter((driver) => driver.merchantId === merchantId);
  const from = Number(cursor ?? 0);
  const to = from + limit;
  const complete = to >= drivers.length;
  return {
    actorId: person.userId,
    merchantId,
    enabled: true,
    drivers: drivers.slice(from, to).map((driver) => driverView(driver, decisions(driver))),
    complete,
    nextCursor: complete ? null : String(to),
  };
}

function decisions({ status, userId }: Driver): string[] {
  if (!userId) return [];
  if (status === 'pending') return ['approve', 'reject'];
  return status === 'approved' ? ['remove'] : [];
}

const outcomes = { approve: 'approved', reject: 'rejected', remove: 'removed' } as const;

const news = {
  approve: 'Sei tra i driver del punto vendita',
  reject: 'Candidatura driver non accolta',
  remove: 'Non sei più tra i driver del punto vendita',
};

export function decide(command: Command<DriverDecision>) {
  needManager(command);
  const { body, circuit } = command;
  needSound(() => driverLifecycleCommand(body, true));
  const { merchantId, driverUserId, decision } = body;
  const driver = driversOf(circuit).find(
    (candidate) => candidate.merchantId === merchantId && candidate.userId === driverUserId,
  );
  need(driver, 'DRIVER_ROSTER_CHANGED');
  need(body.expectedBinding === bindingOf(driver), 'DRIVER_BINDING_CHANGED');
  need(body.expectedRevision === driver.revision, 'DRIVER_LIFECYCLE_CHANGED');
  need(decisions(driver).includes(decision), 'DRIVER_STATE_CONFLICT');

  need(decision !== 'remove' || !hasOpenRuns(driver, circuit), 'DRIVER_HAS_OPEN_DELIVERIES');

  changed(driver, { status: outcomes[decision], declaredOnline: false });
  tellWorker(driver, news[decision], circuit);
  return {
    merchantId,
    userId: driverUserId,
    requestKey: body.requestKey,
    action: decision,
    revision: driver.revision,
    declaredOnline: false,
    applicationSubmitted: false,
    status: driver.status,
  };
}

export function hasOpenRuns({ userId, merchantId }: Driver, circuit: Circuit): boolean {
  return runsAt(merchantId, circuit).some((run) => isOpen(run) && userId && run.driverUserId === userId);
}
