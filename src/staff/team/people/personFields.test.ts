/*
 * Checks how the typed text of a person form becomes the fields of a command, and with which code
 * it is refused. Most cases change one thing in a valid draft for a new person, so the code that
 * comes back belongs to that change. The last test goes the other way too, from a record to a
 * draft and back.
 */
import type { EmployeeProfile } from '../../lifecycle/employeeRecords';
import { employeeFormDraft, employeeFormFields } from './personFields';

const newcomer = { ...employeeFormDraft(), displayName: ' Anna Conti ' };
/**
 * Null stands for a value that was never recorded, which the form treats differently from a person
 * who has no record yet.
 */
const unknown = { rateMinor: null, expectedStart: null, expectedEnd: null };
const recorded = (known: Partial<EmployeeProfile>) =>
  ({ displayName: 'Anna', email: '', phone: '', ...unknown, ...known }) as EmployeeProfile;

test('a newcomer has the usual rate and hours unless told otherwise', () => {
  expect(employeeFormFields(newcomer)).toEqual({
    displayName: 'Anna Conti',
    email: '',
    phone: '',
    rateMinor: 1200,
    expectedStart: '18:00',
    expectedEnd: '23:00',
  });
});

// The first row sits on the upper limit, which is still accepted, and zero is a valid rate.
test.each([
  ['1000,0', 100_000],
  ['0', 0],
  ['12,5', 1250],
  ['0012.05', 1205],
  ['19.99', 1999],
])('a rate of %s is %d cents', (rate, cents) => {
  expect(employeeFormFields({ ...newcomer, rate }).rateMinor).toBe(cents);
});

// The first row breaks both the name and the rate: the name is checked first, so its code wins.
test.each([
  [{ displayName: ' ', rate: 'x' }, 'EMPLOYEE_FORM_INVALID'],
  [{ email: 'anna@zefo' }, 'EMPLOYEE_FORM_INVALID'],
  [{ email: 'an na@zefo.test' }, 'EMPLOYEE_FORM_INVALID'],
  [{ phone: '12\n34' }, 'EMPLOYEE_FORM_INVALID'],
  [{ rate: '' }, 'EMPLOYEE_FORM_RATE'],
  [{ rate: '1000.01' }, 'EMPLOYEE_FORM_RATE'],
  [{ rate: '12.345' }, 'EMPLOYEE_FORM_RATE'],
  [{ rate: '12.' }, 'EMPLOYEE_FORM_RATE'],
  [{ start: '9:00' }, 'EMPLOYEE_FORM_TIME'],
  [{ end: '24:00' }, 'EMPLOYEE_FORM_TIME'],
  [{ end: '18:00' }, 'EMPLOYEE_FORM_TIME'],
  [{ end: '' }, 'EMPLOYEE_FORM_TIME'],
])('%j is refused', (typed, code) => {
  expect(() => employeeFormFields({ ...newcomer, ...typed })).toThrow(code);
});

test('what was never recorded may stay unknown; what was can’t be erased', () => {
  const nothing = recorded({});
  expect(employeeFormFields(employeeFormDraft(nothing), nothing)).toEqual({
    displayName: 'Anna',
    email: '',
    phone: '',
  });
  // A shift past midnight is valid, as only equal times are refused.
  const person = recorded({ rateMinor: 1250, expectedStart: '22:00', expectedEnd: '02:00' });
  const draft = employeeFormDraft(person);
  expect(draft.rate).toBe('12.50');
  expect(employeeFormFields(draft, person)).toMatchObject({ rateMinor: 1250, expectedEnd: '02:00' });
  expect(() => employeeFormFields({ ...draft, rate: '' }, person)).toThrow('EMPLOYEE_FORM_RATE');
  expect(() => employeeFormFields({ ...draft, start: '' }, person)).toThrow('EMPLOYEE_FORM_TIME');
});
