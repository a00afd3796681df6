import { checkForm, draftOf, emptyForm, formOf, type RunForm, withTicket } from './runForm';

const place = { merchantId: 'store', driverUserId: null, requestKey: 'key' };
const sound: RunForm = { ...emptyForm, address: 'Via 5', amount: '18,50' };

function sent(changes: Partial<RunForm>) {
  const form = { ...sound, ...changes };
  checkForm(form);
  return JSON.parse(JSON.stringify(draftOf(form, place)));
}

test.each<[Partial<RunForm>, object]>([
  [
    { address: ' Via 5 ', eta: '0' },
    { address: 'Via 5', amountMinor: 1850, pickupEtaMinutes: 0 },
  ],
  [
    { distance: '2,5', reference: ' A 1 ' },
    { oneWayMeters: 2500, receiptReference: ' A 1 ' },
  ],
  [
    { distance: '100', amount: '50000' },
    { oneWayMeters: 100_000, amountMinor: 5_000_000 },
  ],
  [
    { pay: 'already_paid', amount: ' ' },
    { paymentMode: 'already_paid', amountMinor: 0 },
  ],
])('the form %j is sent as %j', (changes, draft) => expect(sent(changes)).toMatchObject(draft));

test('what was not filled in is not sent', () => {
  const members = Object.keys(sent({ eta: ' ', reference: ' ' }));
  expect(members.join()).toBe(
    'merchantId,driverUserId,requestKey,address,customerName,customerPhone,amountMinor,paymentMode,notes',
  );
});

test.each<[Partial<RunForm>, string]>([
  [{ address: 'Via Roma' }, 'INVALID_DELIVERY'],
  [{ address: '12' }, 'INVALID_DELIVERY'],
  [{ distance: '0' }, 'INVALID_DELIVERY'],
  [{ distance: '100,001' }, 'INVALID_DELIVERY'],
  [{ eta: '241' }, 'INVALID_DELIVERY'],
  [{ eta: '12.5' }, 'INVALID_DELIVERY'],
  [{ amount: '' }, 'INVALID_AMOUNT'],
  [{ amount: '50000,01' }, 'INVALID_AMOUNT'],
])('the form %j is refused', (changes, code) => expect(() => sent(changes)).toThrow(code));

test('a kept draft fills the form that it came from', () => {
  const form = { ...sound, amount: '18.50', distance: '2.5', reference: '7', memberId: 'm', eta: '' };
  expect(formOf(draftOf(form, place))).toEqual(form);
  const paid: RunForm = { ...form, pay: 'already_paid', amount: '' };
  expect(formOf(draftOf(paid, place))).toEqual(paid);
});

test.each([
  ['', 'a', '', '7'],
  ['a', 'a', '', '7'],
  ['a', 'b', '', ''],
  ['a', 'b', '8', '8'],
])('after the photo "%s", the photo "%s" with the number "%s" leaves "%s"', (last, next, read, left) => {
  const form = { ...sound, fingerprint: last, reference: '7' };
  expect(withTicket(form, { fingerprint: next, reference: read }).reference).toBe(left);
});
