/*
 * Exercises how a payroll batch is kept, counted, read back and let go, and which batches
 * validation turns away. The builders derive every id, key and request key from one number, so a
 * test can make two distinct batches or break a chosen rule. The storage tests also look into the
 * keystore directly, to see what is left or to spoil a stored count.
 */
import { keystore } from '#dev/testing/keystore';
import {
  advancePayrollPending,
  clearPayrollPending,
  type PayrollBatch,
  payrollPendingKey,
  persistPayrollBatch,
  restorePayrollPending,
  validatePayrollBatch,
} from './payrollBatch';

jest.mock('#/platform/files');

const id = (number: number) => `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`;
const scope = { origin: 'https://api.zefo.test', actorId: id(1), merchantId: id(2) };
const open = () => true;

function item(number: number): PayrollBatch['items'][number] {
  // The key has to equal keyOf of the target. Request keys start 1000 higher, so item 1 has target
  // id(1) and request id(1001).
  return {
    key: `native:${id(number)}`,
    name: 'Luca Moretti',
    amountMinor: '7600',
    command: {
      action: 'markEmployeePayrollPaid',
      merchantId: scope.merchantId,
      target: { kind: 'native', id: id(number) },
      expectedRevision: '0',
      expectedBase: 'a'.repeat(64),
      requestKey: id(1000 + number),
      confirmed: true,
    },
  };
}

function batch(count: number, first = 1): PayrollBatch {
  const items = Array.from({ length: count }, (_, place) => item(first + place));
  // A batch bears the request key of its first item: batch(1, 9) gets id(1009), the key that
  // item(9) carries.
  return { version: 1, id: id(1000 + first), ...scope, createdAt: '2027-01-01T10:00:00.000Z', items };
}

test('counts what was confirmed, never back and never ahead', async () => {
  const three = batch(3);
  await persistPayrollBatch(scope, three, open);
  await expect(persistPayrollBatch(scope, batch(1, 9), open)).rejects.toThrow('PAYROLL_PENDING_EXISTS');
  await advancePayrollPending(scope, three, 0, open);
  await advancePayrollPending(scope, three, 1, open);
  // Counting item 0 again after two are confirmed keeps the larger number: max(2, 0 + 1) is 2.
  await advancePayrollPending(scope, three, 0, open);
  await expect(advancePayrollPending(scope, three, 3, open)).rejects.toThrow('INVALID_SAVED_COMMAND');
  await expect(advancePayrollPending(scope, three, 2, () => false)).resolves.toBeNull();
  // Persisting the same batch again gives back the held one with its count, so a second attempt
  // doesn't start from 0.
  await expect(persistPayrollBatch(scope, three, open)).resolves.toEqual({ batch: three, completed: 2 });

  const other = { ...scope, merchantId: id(3) };
  await expect(restorePayrollPending(other)).resolves.toBeNull();
  await expect(clearPayrollPending(scope, three, open)).resolves.toBe(true);
  expect(keystore.size).toBe(0);
  await expect(advancePayrollPending(scope, three, 0, open)).rejects.toThrow('PAYROLL_PENDING_EXISTS');
});

test('a count beyond the batch blocks the register, and stays', async () => {
  await persistPayrollBatch(scope, batch(1), open);
  const key = payrollPendingKey(scope);
  // One item allows a count of 0 or 1, so 2 is out of range although the batch itself is sound.
  const pointer = (keystore.get(key) ?? '').replace('"completed":0', '"completed":2');
  keystore.set(key, pointer);
  await expect(restorePayrollPending(scope)).rejects.toThrow('INVALID_SAVED_COMMAND');
  await expect(persistPayrollBatch(scope, batch(1), open)).rejects.toThrow('INVALID_SAVED_COMMAND');
  expect(keystore.get(key)).toBe(pointer);
});

const one = batch(1);
const two = batch(2);
const review = (number: number) => {
  // A review command has no confirmed field, and its exact check refuses extra ones.
  const { confirmed: _, ...command } = item(number).command as { confirmed: true };
  return { ...item(number), command: { ...command, action: 'reviewEmployeePayroll', stars: 4 } };
};

test.each<[string, unknown]>([
  ['an unknown amount to pay', { ...one, items: [{ ...item(1), amountMinor: null }] }],
  ['two ratings', { ...two, items: [review(1), review(2)] }],
  ['a payment and a rating', { ...two, items: [item(1), review(2)] }],
  ['a shift twice', { ...two, items: [item(1), item(1)] }],
  ['another first request', { ...one, id: id(7) }],
  ['another store', { ...one, merchantId: id(3) }],
  ['too many shifts', batch(5001)],
])('never keeps %s', (_case, value) => {
  expect(() => validatePayrollBatch(value, scope)).toThrow('INVALID_SAVED_COMMAND');
});

test('a batch too large for the phone is told as such', async () => {
  const large = batch(5000);
  // Each é takes two bytes in UTF-8, so the names alone fill 5000 × 400 × 2 = 4,000,000 bytes, and
  // the rest of the JSON goes over the limit.
  for (const one of large.items) one.name = 'é'.repeat(400);
  await expect(persistPayrollBatch(scope, large, open)).rejects.toThrow('PAYROLL_BATCH_TOO_LARGE');
  expect(keystore.size).toBe(0);
});
