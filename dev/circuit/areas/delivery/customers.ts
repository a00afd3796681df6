/*
 * Finds customers among a store's own runs, by the member code read at the counter or by a typed
 * name or phone number. Both ways give rows of the same shape, at most 20.
 */
import { need } from '../../machine/refusal';
import type { Run } from '../../town/deliveries';
import { memberById } from '../../town/members';
import { type AtStore, needOperator, runsAt } from './runs';

/** The member whose QR was read, with what the store brought them before. */
export function customerPreview(command: AtStore<{ memberId: string }>) {
  needOperator(command);
  const { body, circuit } = command;
  const member = memberById(String(body.memberId).trim().toLowerCase(), circuit);
  // A suspended member gets the same refusal as an unknown one.
  need(member && member.status !== 'suspended', 'CUSTOMER_NOT_FOUND');
  const runs = runsAt(body.merchantId, circuit).filter(
    ({ customerMemberId }) => customerMemberId === member.id,
  );
  return {
    member: { member_id: member.id, display_name: member.name },
    history: runs.slice(0, mostCustomers).map(customerRow),
  };
}

const mostCustomers = 20;

export function findCustomers(command: AtStore<{ query: string }>) {
  needOperator(command);
  const { body, circuit } = command;
  const query = body.query.trim().toLowerCase();
  need(query.length >= 3 && query.length <= 100, 'INVALID_SEARCH');
  // Drops the leading zero, so 0470 00 00 01 becomes 470000001 and is also found in +32 470 00 00
  // 01. Under six digits the number is left out and the name alone is searched.
  const digits = query.replace(/\D/g, '').replace(/^0/, '');
  const found = runsAt(body.merchantId, circuit).filter(
    ({ customerName, customerPhone }) =>
      customerName.toLowerCase().includes(query) ||
      (digits.length >= 6 && customerPhone.replace(/\D/g, '').includes(digits)),
  );
  return { history: found.slice(0, mostCustomers).map(customerRow) };
}

function customerRow(run: Run) {
  return {
    id: run.id,
    customer_name: run.customerName,
    customer_phone: run.customerPhone,
    address: run.address,
    created_at: new Date(run.createdAt).toISOString(),
    amount_minor: run.amountMinor,
  };
}
