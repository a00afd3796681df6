/*
 * Turns a person's record into the text of a form, and the typed text back into fields for a
 * command. The way back trims everything and checks the person, then the rate, then the hours, and
 * throws an Error whose message is the code of the first check that fails. That code is then
 * turned into an Italian sentence for the screen. The draft and the record passed with it must be
 * of the same person, since the record decides which fields may be blank.
 */
import { printable, timeOfDay } from '#/core/checks/check';
import { decimalEuros, typedHundredths } from '#/core/formats/money';
import type { EmployeeFields } from '../../lifecycle/employeeCommands';
import { employeeEmail } from '../../lifecycle/employeeCommands';
import type { EmployeeProfile } from '../../lifecycle/employeeRecords';

/** What stands in the fields of the person form, as typed. */
export type EmployeeFormDraft = {
  displayName: string;
  email: string;
  phone: string;
  /** Euros, with "." or "," before the cents. */
  rate: string;
  start: string;
  end: string;
};

/** A value that was never recorded may stay so; once recorded, it can be changed and not erased. */
export type RecordedFields = Pick<EmployeeFields, 'displayName' | 'email' | 'phone'> &
  Partial<Pick<EmployeeFields, 'rateMinor' | 'expectedStart' | 'expectedEnd'>>;

/**
 * Every draft for a new person is this same object, so edits must go into a copy or they would
 * change the defaults.
 */
const newcomer = { displayName: '', email: '', phone: '', rate: '12.00', start: '18:00', end: '23:00' };

/**
 * Nulls become empty fields, which employeeFormFields can match again with the nulls of the
 * record.
 */
export function employeeFormDraft(person?: EmployeeProfile): EmployeeFormDraft {
  if (!person) return newcomer;
  const { displayName, email, phone, rateMinor, expectedStart, expectedEnd } = person;
  return {
    displayName,
    email,
    phone,
    rate: rateMinor === null ? '' : decimalEuros(rateMinor),
    start: expectedStart ?? '',
    end: expectedEnd ?? '',
  };
}

/** The fields for a command; fails with the code of what is wrong first. `initial` is the person as recorded. */
export function employeeFormFields(draft: EmployeeFormDraft, initial?: EmployeeProfile): RecordedFields {
  const displayName = draft.displayName.trim();
  const email = draft.email.trim();
  const phone = draft.phone.trim();
  const isPerson = displayName !== '' && displayName.length <= 150 && printable(displayName);
  if (!isPerson || !employeeEmail(email) || phone.length > 80 || !printable(phone)) {
    throw new Error('EMPLOYEE_FORM_INVALID');
  }

  const rateMinor = centsOf(draft.rate.trim());
  // Without a record `initial?.rateMinor` is undefined and not null, so a new person needs a rate.
  // Only a recorded null lets a blank through; the hours below follow the same rule.
  if (rateMinor === undefined && initial?.rateMinor !== null) throw new Error('EMPLOYEE_FORM_RATE');

  const expectedStart = draft.start.trim();
  const expectedEnd = draft.end.trim();
  const isMissing =
    (expectedStart === '' && initial?.expectedStart !== null) ||
    (expectedEnd === '' && initial?.expectedEnd !== null);
  // An end before the start is allowed, for a shift such as 22:00 to 02:00.
  const isSame = expectedStart !== '' && expectedStart === expectedEnd;
  const areTimes = [expectedStart, expectedEnd].every((time) => time === '' || timeOfDay(time));
  if (isMissing || isSame || !areTimes) throw new Error('EMPLOYEE_FORM_TIME');

  // Blank values are left out and not sent as undefined. The rate is compared with undefined
  // because 0 is valid and would be lost in a plain truth test.
  return {
    displayName,
    email,
    phone,
    ...(rateMinor !== undefined && { rateMinor }),
    ...(expectedStart && { expectedStart }),
    ...(expectedEnd && { expectedEnd }),
  };
}

function centsOf(rate: string): number | undefined {
  if (rate === '') return undefined;
  const cents = typedHundredths(rate, 4);
  // The limit is 1000 euros, itself included.
  if (cents === undefined || cents > 100_000) throw new Error('EMPLOYEE_FORM_RATE');
  return cents;
}

const texts: Record<string, string> = {
  EMPLOYEE_FORM_RATE: 'Inserisci una tariffa valida, con al massimo due decimali.',
  EMPLOYEE_FORM_TIME: 'Usa orari validi nel formato HH:MM.',
};

/**
 * EMPLOYEE_FORM_INVALID has no entry in `texts`, so it gets the general sentence, as does anything
 * thrown that is not one of the known codes.
 */
export function personFormMessage(failure: unknown): string {
  const code = failure instanceof Error ? failure.message : '';
  return texts[code] ?? 'Inserisci il nome e controlla email e telefono.';
}
