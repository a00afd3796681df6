import {
  also,
  type Checked,
  distinct,
  exactObject,
  list,
  nullable,
  oneOf,
  readableDate,
  text,
  whole,
} from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import { isSame } from '#/core/kept/kept';
import { keptFile } from '#/core/kept/keptFile';
import { cashUuid } from '#/core/requests/commands';
import { payrollInteger } from './payrollFormats';
import { commandFor, keyOf, type PayrollRow, type PayrollScope, payrollCommand } from './payrollRecords';

const item = also(
  exactObject({
    key: text(),
    name: text(1000),
    amountMinor: nullable(payrollInteger),
    command: payrollCommand,
  }),
  ({ key, amountMinor, command }) =>
    key === keyOf(command.target) && (command.action === 'reviewEmployeePayroll' || amountMinor !== null),
);

const payrollBatch = also(
  exactObject({
    version: oneOf(1),
    id: cashUuid,
    origin: text(),
    actorId: text(),
    merchantId: text(),
    createdAt: readableDate,
    items: list(item, 5000, 1),
  }),
  ({ id, merchantId, items }) => {
    const commands = items.map(({ command }) => command);
    const [first] = commands;
    return (
      id === first?.requestKey &&
      commands.every((command) => command.action === first.action && command.merchantId === merchantId) &&
      (first.action === 'markEmployeePayrollPaid' || items.length === 1) &&
      distinct(items.map(({ key }) => key)) &&
      distinct(commands.map(({ requestKey }) => requestKey))
    );
  },
);

/** What a manager confirmed at once: payments that were made outside the app, or one rating. */
export type PayrollBatch = Checked<typeof payrollBatch>;

/** A batch on the phone. The service has confirmed its first items, so many; of the others nobody knows. */
export type KeptBatch = { batch: PayrollBatch; completed: number };

/** The commands for these shifts, in their order: payments, or with stars a rating. */
export function batchFor(
  rows: readonly PayrollRow[],
  { origin, actorId, merchantId }: PayrollScope,
  unnamed: string,
  stars?: number,
): PayrollBatch {
  return {
    version: 1,
    id: rows[0]?.requestKey ?? '',
    origin,
    actorId,
    merchantId,
    createdAt: new Date().toISOString(),
    items: rows.map((row) => ({
      key: row.key,
      name: row.displayName || unnamed,
      amountMinor: row.amountMinor,
      command: commandFor(row, merchantId, stars),
    })),
  };
}

export function validatePayrollBatch(value: unknown, scope: PayrollScope): PayrollBatch {
  const isOwn =
    payrollBatch(value) &&
    value.origin === scope.origin &&
    value.actorId === scope.actorId &&
    value.merchantId === scope.merchantId;
  if (!isOwn) throw new Error('INVALID_SAVED_COMMAND');
  return value;
}

const most = 4_000_000;

const spelled = ({ origin, actorId, merchantId }: PayrollScope) =>
  hexadecimal(JSON.stringify([origin, actorId, merchantId]), 4);

export const payrollPendingKey = (scope: PayrollScope): string => `zefo.payroll.${spelled(scope)}`;

/** The batch lies in a file. How far it has come stands in the pointer alone, so that each step is a short write. */
function keptBatch(scope: PayrollScope) {
  const folders = spelled(scope).match(/.{1,96}/g) ?? [];
  return keptFile<KeptBatch, { completed: number }>({
    key: payrollPendingKey(scope),
    folder: `documents/zefo-payroll-pending/${folders.join('/')}`,
    most,
    pack: ({ batch, completed }) => ({ id: batch.id, text: JSON.stringify(batch), note: { completed } }),
    unpack(stored, { completed }) {
      const batch = validatePayrollBatch(JSON.parse(stored), scope);
      if (!whole(0, batch.items.length)(completed)) throw new Error('INVALID_SAVED_COMMAND');
      return { batch, completed };
    },
  });
}

/** Whether the screen that asks is still open: one that has closed changes nothing. */
type IsCurrent = () => boolean;

export const restorePayrollPending = (scope: PayrollScope): Promise<KeptBatch | null> =>
  keptBatch(scope).read();

/** Keeps a new batch, before its first command is sent. Null when the screen has closed. */
export async function persistPayrollBatch(
  scope: PayrollScope,
  batch: PayrollBatch,
  isCurrent: IsCurrent,
): Promise<KeptBatch | null> {
  validatePayrollBatch(batch, scope);
  if (new TextEncoder().encode(JSON.stringify(batch)).length > most) {
    throw new Error('PAYROLL_BATCH_TOO_LARGE');
  }
  return changed(scope, isCurrent, (held) => {
    if (held && !isSame(held.batch, batch)) throw new Error('PAYROLL_PENDING_EXISTS');
    return held ?? { batch, completed: 0 };
  });
}

/** Counts an item that the service has confirmed. */
export function advancePayrollPending(
  scope: PayrollScope,
  batch: PayrollBatch,
  index: number,
  isCurrent: IsCurrent,
): Promise<KeptBatch | null> {
  return changed(scope, isCurrent, (held) => {
    if (!held || !isSame(held.batch, batch)) throw new Error('PAYROLL_PENDING_EXISTS');
    if (index > held.completed || index >= batch.items.length) throw new Error('INVALID_SAVED_COMMAND');
    return { batch, completed: Math.max(held.completed, index + 1) };
  });
}

/** Lets a batch go: it is done, or what is left of it was refused. True when it has gone. */
export async function clearPayrollPending(
  scope: PayrollScope,
  batch: PayrollBatch,
  isCurrent: IsCurrent,
): Promise<boolean> {
  let isCleared = false;
  await changed(scope, isCurrent, (held) => {
    if (held && !isSame(held.batch, batch)) throw new Error('PAYROLL_PENDING_EXISTS');
    isCleared = true;
    return null;
  });
  return isCleared && isCurrent();
}

/** Lets go of whatever is kept, also of what can't be read. */
export const discardPayrollPending = (scope: PayrollScope): Promise<void> => keptBatch(scope).clear();

async function changed(
  scope: PayrollScope,
  isCurrent: IsCurrent,
  next: (held: KeptBatch | null) => KeptBatch | null,
): Promise<KeptBatch | null> {
  let hasLeft = false;
  const kept = await keptBatch(scope).change((held) => {
    hasLeft = !isCurrent();
    return hasLeft ? held : next(held);
  });
  return hasLeft ? null : kept;
}
