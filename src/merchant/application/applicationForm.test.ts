/*
 * Checks the form's rules without a screen: what validateApplication finds missing or malformed,
 * and how the enterprise number is derived from the VAT number and then follows it. The cases
 * start from an empty form or from a sound one that is changed one field at a time.
 */
import {
  companyNumberFromVat,
  emptyApplication,
  validateApplication,
  withVatNumber,
} from './applicationForm';

const sound = {
  ...emptyApplication({ name: 'Giulia Ferrari', phone: '+32 470 41 28 16' }),
  store_name: 'Forno Giulia',
  business_name: 'Forno Giulia SRL',
  legal_form: 'SRL',
  vat_number: 'BE 0123 456 789',
  company_number: '0123 456 789',
  address: 'Rue Neuve 1',
  city: 'Liège',
  postal_code: '4000',
  email: 'ciao@forno.test',
  category: 'pizzeria',
};

// Ten required texts and the two numbers make 12 of the 14 fields. The VAT number starts as 'BE',
// so it fails on its format and not as empty.
test('an empty form lacks everything but the delivery and the bank account', () => {
  const errors = validateApplication(emptyApplication());
  expect(Object.keys(errors)).toHaveLength(12);
  expect(errors).toMatchObject({
    vat_number: 'Formato: BE + 10 cifre',
    company_number: 'Formato: 10 cifre',
    email: 'Obbligatorio',
  });
});

// Dots are refused here, since only blanks are taken out before the check; companyNumberFromVat
// drops both.
test.each([
  [{}, undefined],
  [{ vat_number: 'be0123456789' }, 'Formato: BE + 10 cifre'],
  [{ vat_number: 'BE0123.456.789' }, 'Formato: BE + 10 cifre'],
  [{ email: 'GIULIA@zefo.test' }, "Usa un'email aziendale diversa da quella personale"],
])('with %j the first error is %s', (changes, error) => {
  expect(Object.values(validateApplication({ ...sound, ...changes }, 'giulia@zefo.test'))[0]).toBe(error);
});

test.each([
  ['BE 0123.456.789', '0123456789'],
  ['BE123456789', '0123456789'],
  ['be0123456789', null],
  ['BE12345678', null],
  ['', null],
])('the VAT number "%s" carries %s', (vat, number) => {
  expect(companyNumberFromVat(vat)).toBe(number);
});

test('the enterprise number follows the VAT number until another one is typed', () => {
  const filled = withVatNumber(emptyApplication(), 'BE0123456789');
  expect(filled.company_number).toBe('0123456789');
  // The nine digits 012345678 are padded in front to 0012345678. The number follows because it
  // still equals the one derived from the previous VAT number.
  expect(withVatNumber(filled, 'BE012345678').company_number).toBe('0012345678');
  const own = { ...filled, company_number: '0999999999' };
  expect(withVatNumber(own, 'BE0888888888').company_number).toBe('0999999999');
});
