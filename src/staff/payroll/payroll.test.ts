/*
 * Checks how payroll figures are written and which answers of the service are believed. The
 * formatting tests call the functions directly; the others read a real page from a simulated
 * circuit, then spoil one thing at a time in a copy. Each spoiled copy starts from the sound one,
 * so a refusal can be traced to its change.
 */
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { pizzeria } from '#dev/circuit/town/stores';
import { readEmployeePayroll } from './payroll';
import { payrollDate, payrollInteger, payrollMoney, payrollSum } from './payrollFormats';
import {
  commandFor,
  confirmsPayroll,
  type PayrollPage,
  type PayrollRow,
  payrollPage,
} from './payrollRecords';

// Twenty nines are more than a number can hold exactly, so these rows fail if the amount passes
// through one on its way. The spaces are evened out because formatters may put a non-breaking one
// before the currency sign.
test.each([
  [null, 'it-IT', '—'],
  ['12.5', 'it-IT', '—'],
  ['5', 'it-IT', '0,05 €'],
  ['123456789', 'en-GB', '€1,234,567.89'],
  ['9'.repeat(20), 'it-IT', '999.999.999.999.999.999,99 €'],
  ['9'.repeat(20), 'en-GB', '€999,999,999,999,999,999.99'],
])('%s cents in %s are %s', (minor, locale, written) => {
  expect(payrollMoney(minor, locale).replace(/\s/g, ' ')).toBe(written);
});

test('an amount is digits, a sum with an unknown one is unknown, and a date is the store’s', () => {
  // Forty digits are the longest accepted. Leading zeros, signs, decimals, an empty text and a
  // real number are all refused.
  const amounts = ['0', '9'.repeat(40), '007', '', '-1', '1.5', '9'.repeat(41), 7];
  expect(amounts.map(payrollInteger)).toEqual([true, true, ...Array(6).fill(false)]);
  // 9007199254740993 is 2 to the 53rd plus 1, which a number cannot represent; the right sum shows
  // that the digits are added exactly.
  expect([payrollSum(['9007199254740993', '1']), payrollSum(['1', null])]).toEqual([
    '9007199254740994',
    null,
  ]);
  // Half past eleven at night in UTC is already the next day in the store's time zone, one hour
  // ahead in January.
  expect(payrollDate('2027-01-01T23:30:00Z')).toBe('02/01/2027, 00:30');
  expect([payrollDate(''), payrollDate('ieri')]).toEqual(['—', '—']);
});

/**
 * Each call builds a new circuit, so the tests share no state.
 */
async function pizzeriaPage() {
  const { origin, actorId, getToken } = signedIn(createCircuit(), 'Marco Esposito');
  const scope = { origin, actorId, merchantId: pizzeria.id };
  return { scope, page: await readEmployeePayroll(scope, getToken, 'unpaid') };
}

test('a register that doesn’t add up is refused whole', async () => {
  const { scope, page } = await pizzeriaPage();
  const [row] = page.rows as [PayrollRow];
  // Contradicts itself: one amount is unknown, yet the total claims to be complete.
  const unpaid = { count: '1', knownAmountMinor: '5', unknownAmountCount: '1', amountComplete: true };
  const unsound: Partial<Record<keyof PayrollPage, unknown>>[] = [
    { rows: [row, row] },
    { rows: Array(26).fill(row) },
    { rows: [{ ...row, canMarkPaid: true, amountMinor: null }] },
    { rows: [{ ...row, paid: true, canMarkPaid: false, canReview: false }] },
    { rows: [{ ...row, provenance: 'imported' }] },
    { hasMore: true, nextCursor: null },
    { totals: { ...page.totals, unpaid } },
    { capabilities: { ...page.capabilities, moneyTransfer: true } },
    { merchantId: scope.actorId },
  ];
  const read = (change: object) => () => payrollPage({ ...page, ...change }, scope, 'unpaid', 'all');
  // The control case: the page is accepted when nothing follows and the cursor is empty, so the
  // refusals below come from the changes.
  expect(read({ hasMore: false, nextCursor: '' })).not.toThrow();
  for (const change of unsound) expect(read(change)).toThrow('PAYROLL_INVALID_RESPONSE');
});

test('a payment counts as confirmed only with its shift paid, at the same revision', async () => {
  const { scope, page } = await pizzeriaPage();
  const [row] = page.rows as [PayrollRow];
  const command = commandFor(row, scope.merchantId);
  const { actorId, merchantId } = scope;
  const { action, requestKey, target } = command;
  const paid = { ...row, revision: '8', paid: true, canMarkPaid: false, canReview: false };
  const about = { saved: true, actorId, merchantId, action, requestKey, target };
  const receipt = { ...about, revision: '8', alreadyPaid: false, row: paid };
  // Only the first receipt agrees in everything. The others have a revision that differs from
  // their row's, a row still unpaid, and the key of another request.
  const confirmed = [
    receipt,
    { ...receipt, revision: '9' },
    { ...receipt, row: { ...row, revision: '8' } },
    { ...receipt, requestKey: actorId },
  ].map((answer) => confirmsPayroll(answer, command, scope));
  expect(confirmed).toEqual([true, false, false, false]);
});
