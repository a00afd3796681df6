/*
 * Keeps employee commands on the phone, one for each scope, until they are cleared or discarded.
 * For a scope in mode self, an index entry also names the store of the account's one application,
 * so that it can be found when the store isn't known. Persisting writes the index before the
 * record, while clearing and discarding remove the record first, so an interruption leaves an
 * index without a record rather than a record that nothing points to. Operations on an account's
 * own applications share one queue, because they all touch the same index.
 */
import { exactObject } from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import { inOrder } from '#/core/kept/inOrder';
import { isUnsound } from '#/core/kept/kept';
import type { CommandStore, IsCurrent } from '#/core/kept/keptCommand';
import { keptValue } from '#/core/kept/keptValue';
import { type PendingCommand, workCommands } from '#/core/kept/workCommands';
import { cashUuid } from '#/core/requests/commands';
import { type EmployeeScope, employeePendingCommand } from '../lifecycle/employeeClient';
import type { EmployeeCommand } from '../lifecycle/employeeCommands';

export type EmployeePending = PendingCommand<EmployeeScope, EmployeeCommand>;

/**
 * Used for two conflicts, another command in the same scope and an application for another store,
 * so callers see one code for both.
 */
const otherKept = 'EMPLOYEE_PENDING_EXISTS';

const commandsOf = workCommands<EmployeeScope, EmployeeCommand>({
  key: 'zefo.employee-lifecycle.',
  folder: 'zefo-employee-pending',
  scope: ['origin', 'actorId', 'merchantId', 'mode'],
  most: 16_000,
  otherKept,
  check: employeePendingCommand,
});

export const employeePendingKey = (scope: EmployeeScope): string => commandsOf(scope).key;

export function validateEmployeePending(record: unknown, scope: EmployeeScope): EmployeePending {
  return commandsOf(scope).validate(record);
}

/** Where a scope's command is kept until the service has confirmed it. */
export function employeeCommandStore(scope: EmployeeScope): CommandStore<EmployeePending> & {
  record(command: EmployeeCommand, label: string): EmployeePending;
} {
  const { key, record } = commandsOf(scope);
  return {
    key,
    record,
    // These go through the functions below and not straight to the scope's store, so that the
    // index is kept in step with the record.
    restore: () => restoreEmployeePending(scope),
    persist: (pending, isCurrent) => persistEmployeePending(scope, pending, isCurrent),
    clear: (pending, isCurrent) => clearEmployeePending(scope, pending, isCurrent),
    discard: () => discardEmployeePending(scope),
  };
}

export function restoreEmployeePending(scope: EmployeeScope): Promise<EmployeePending | null> {
  return inTurn(scope, async () => {
    // Unreadable, it would keep every new application from being kept.
    if (scope.mode === 'self') await selfIndex(scope).read();
    return commandsOf(scope).restore();
  });
}

function discardEmployeePending(scope: EmployeeScope): Promise<void> {
  return inTurn(scope, async () => {
    await commandsOf(scope).discard();
    // An index that can't be read doesn't say which store it names, so it is cleared whole; one
    // that names another store stays.
    if (scope.mode === 'self') await unname(scope).catch(clearUnsound(scope));
  });
}

/** Lets go of a person's own application that can't be read, whichever store it is for. */
export function discardEmployeeSelfPending(origin: string, actorId: string): Promise<void> {
  const index = selfIndex({ origin, actorId });
  // The same queue name as in inTurn, so this can't run between the two writes of an application
  // being persisted.
  return inOrder(`self ${index.key}`, async () => {
    const named = await index.read().catch(clearUnsound({ origin, actorId }));
    if (!named) return;
    // The record goes while the index still names it. The other way round, a failure in between
    // would leave a record whose store nobody knows.
    await commandsOf({ origin, actorId, ...named, mode: 'self' }).discard();
    await index.clear();
  });
}

/**
 * Clears the index only when its content is unsound. Other failures are thrown on, so a keystore
 * that fails for a moment doesn't cost the account its index.
 */
const clearUnsound = (account: Account) => (failure: unknown) => {
  if (!isUnsound(failure)) throw failure;
  return selfIndex(account).clear();
};

/** Keeps a command; false when the caller left before anything was written. */
export function persistEmployeePending(
  scope: EmployeeScope,
  pending: EmployeePending,
  isCurrent: IsCurrent = always,
): Promise<boolean> {
  const store = commandsOf(scope);
  return inTurn(scope, async () => {
    // Comes before any write, so an invalid command leaves neither index nor record.
    store.validate(pending);
    if (scope.mode === 'self') {
      // The result isn't needed, only the failure: a record that can't be read rejects here,
      // before the index is touched.
      await store.restore();
      // Asked after the wait, since the screen may have closed in the meantime.
      if (!isCurrent()) return false;
      // An index for the same store is written again unchanged, so a repeated call does no harm.
      // If it names store 1 and the scope is store 2, this throws, and no record is written for
      // store 2.
      await selfIndex(scope).change((index) => {
        if (index && index.merchantId !== scope.merchantId) throw new Error(otherKept);
        return { merchantId: scope.merchantId };
      });
    }
    return store.persist(pending, isCurrent);
  });
}

export function clearEmployeePending(
  scope: EmployeeScope,
  pending: EmployeePending,
  isCurrent: IsCurrent = always,
): Promise<boolean> {
  return inTurn(scope, async () => {
    const isCleared = await commandsOf(scope).clear(pending, isCurrent);
    // Only once the record has gone: without the index, restoreEmployeeSelfPending couldn't find a
    // record that is still there.
    if (isCleared && scope.mode === 'self') await unname(scope);
    // False can also mean that the record was cleared but the caller has left since.
    return isCleared && isCurrent();
  });
}

/** A person's own application that is still kept, whichever store it is for. */
export function restoreEmployeeSelfPending(origin: string, actorId: string): Promise<EmployeePending | null> {
  const index = selfIndex({ origin, actorId });
  return inOrder(`self ${index.key}`, async () => {
    const named = await index.read();
    if (named === null) return null;
    const pending = await commandsOf({ origin, actorId, ...named, mode: 'self' }).restore();
    // An index alone would block applications to other stores, so it is dropped here.
    if (pending === null) await index.clear();
    return pending;
  });
}

type Account = Pick<EmployeeScope, 'origin' | 'actorId'>;

const index = exactObject({ merchantId: cashUuid });

/** Names the store of an account's own application, since there is one application at a time. */
function selfIndex({ origin, actorId }: Account) {
  // JSON keeps the two parts apart: the pairs "ab", "c" and "a", "bc" would be the same text if
  // they were simply joined.
  return keptValue(`zefo.employee-self-index.${hexadecimal(JSON.stringify([origin, actorId]), 4)}`, {
    parse(text) {
      const value: unknown = JSON.parse(text);
      if (!index(value)) throw new Error('INVALID_SAVED_COMMAND');
      return value;
    },
    most: 128,
    unreadable: 'stays',
  });
}

/**
 * Null removes the entry. An index that names another store is handed back as it was, and a
 * missing one stays missing.
 */
const unname = (scope: EmployeeScope) =>
  selfIndex(scope).change((index) => (index?.merchantId === scope.merchantId ? null : index));

/** An account's own applications wait for each other whatever the store: the index and the record go together. */
function inTurn<T>(scope: EmployeeScope, operation: () => Promise<T>): Promise<T> {
  // A manager's scope has no index to share, so its operation starts at once.
  return scope.mode === 'self' ? inOrder(`self ${selfIndex(scope).key}`, operation) : operation();
}

const always = () => true;
