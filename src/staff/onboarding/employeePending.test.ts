/*
 * Exercises the keeping of a person's own application: one record for each scope, and one index
 * entry for each account that names the store. The tests call the persist, restore and clear
 * functions against the test keystore and count its entries. With one application kept the size is
 * 2, index and record; 0 means that both have gone.
 */
import { hexadecimal } from '#/core/kept/hexadecimal';
import { keystore } from '#dev/testing/keystore';
import type { EmployeeScope } from '../lifecycle/employeeClient';
import type { EmployeeCommand } from '../lifecycle/employeeCommands';
import {
  clearEmployeePending,
  type EmployeePending,
  employeeCommandStore,
  employeePendingKey,
  persistEmployeePending,
  restoreEmployeePending,
  restoreEmployeeSelfPending,
} from './employeePending';

jest.mock('#/platform/files');

const origin = 'https://api.zefo.test';
const actorId = '10000000-0000-4000-8000-00000000000a';
const store = (digit: number) => `${digit}0000000-0000-4000-8000-00000000000b`;
const own = (digit: number): EmployeeScope => ({ origin, actorId, merchantId: store(digit), mode: 'self' });
/**
 * Spells out the same key that the index is kept under. It holds origin and account but no store,
 * so a test can plant an index that has no record behind it.
 */
const index = `zefo.employee-self-index.${hexadecimal(JSON.stringify([origin, actorId]), 4)}`;

/**
 * Two calls with the default key give equal applications; passing 'd' changes the request key,
 * which makes another application for the same store.
 */
function application(scope: EmployeeScope, key = 'c'): EmployeePending {
  const command: EmployeeCommand = {
    action: 'applyEmployee',
    merchantId: scope.merchantId,
    requestKey: `30000000-0000-4000-8000-00000000000${key}`,
    storeId: 'vesuvio',
    expectedRevision: '0',
    expectedBase: '',
    expectedBinding: '',
  };
  return employeeCommandStore(scope).record(command, 'Pizzeria Vesuvio');
}

test('an account keeps one application at a time, and finds it before it knows the store', async () => {
  const first = application(own(1));
  // All four start before the first has finished and take their turns in call order. The first is
  // kept, the second meets an index that names store 1, the third meets a different command in its
  // own scope, and the fourth repeats the first, which is allowed.
  const outcomes = await Promise.allSettled([
    persistEmployeePending(own(1), first),
    persistEmployeePending(own(2), application(own(2))),
    persistEmployeePending(own(1), application(own(1), 'd')),
    persistEmployeePending(own(1), first),
  ]);
  expect(outcomes.map((outcome) => ('reason' in outcome ? outcome.reason.message : outcome.value))).toEqual([
    true,
    'EMPLOYEE_PENDING_EXISTS',
    'EMPLOYEE_PENDING_EXISTS',
    true,
  ]);
  await expect(restoreEmployeeSelfPending(origin, actorId)).resolves.toEqual(first);
  await expect(clearEmployeePending(own(1), first)).resolves.toBe(true);
  expect(keystore.size).toBe(0);
  await expect(persistEmployeePending(own(2), application(own(2)))).resolves.toBe(true);
});

test('an index without its application goes; one of another store stays when a scope is cleared', async () => {
  keystore.set(index, JSON.stringify({ merchantId: store(1) }));
  // The index names store 1 and the scope is store 2, so the entry must survive.
  await clearEmployeePending(own(2), application(own(2)));
  expect(keystore.size).toBe(1);
  // Restoring follows the index to store 1, finds no record there and removes the index, so the
  // size falls from 1 to 0.
  await expect(restoreEmployeeSelfPending(origin, actorId)).resolves.toBeNull();
  expect(keystore.size).toBe(0);
});

test('what can’t be read blocks its scope, and stays', async () => {
  await persistEmployeePending(own(1), application(own(1)));
  const key = employeePendingKey(own(1));
  // Only the record is spoilt. The index can still be read, so all three attempts fail at the
  // record.
  keystore.set(key, `${keystore.get(key)} .`);
  for (const attempt of [
    restoreEmployeePending(own(1)),
    restoreEmployeeSelfPending(origin, actorId),
    persistEmployeePending(own(1), application(own(1))),
  ]) {
    await expect(attempt).rejects.toThrow('INVALID_SAVED_COMMAND');
  }
  expect(keystore.size).toBe(2);
});

test('a screen that has closed keeps nothing, and a manager’s store takes no application', async () => {
  // The caller has left from the start, so persisting ends before the index is written.
  await expect(persistEmployeePending(own(1), application(own(1)), () => false)).resolves.toBe(false);
  const manager: EmployeeScope = { ...own(1), mode: 'manager' };
  await expect(persistEmployeePending(manager, application(manager))).rejects.toThrow(
    'INVALID_SAVED_COMMAND',
  );
  expect(keystore.size).toBe(0);
});
