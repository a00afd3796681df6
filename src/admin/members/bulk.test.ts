/*
 * Checks how pasted addresses are sorted into valid and invalid ones, and how members are written
 * out as CSV.
 */
import { parseEmails } from './bulk';
import { bulkCSV, exportIn } from './memberCsv';

test('a pasted list gives each address once, and what is none by itself', () => {
  const longest = `${'a'.repeat(248)}@b.com`;
  const lines = [' Anna@Zefo.test\r', '', 'anna@zefo.test', 'a@b@c', 'a b@c', '@c', longest, `a${longest}`];
  expect(parseEmails(lines.join('\n'))).toEqual({
    valid: ['anna@zefo.test', longest],
    invalid: ['a@b@c', 'a b@c', '@c', `a${longest}`],
    tooMany: false,
  });
  // The place keeps the addresses distinct; equal ones would count once and never pass 50.
  const many = (count: number) =>
    Array.from({ length: count }, (_, place) => `m${place}@zefo.test`).join('\n');
  expect([parseEmails(many(50)).tooMany, parseEmails(many(51)).tooMany]).toEqual([false, true]);
});

test('the exported members open in a spreadsheet with every digit and no live formula', () => {
  const row = { email: 'a@b', name: 'Anna "Nini"', earned: 7, sponsorEmail: '', active: true };
  // The long balance is a string, as a number would lose its last digits. Texts that start like a
  // formula get an apostrophe, the number -5 does not.
  const rows = [
    { ...row, balance: '12345678901234567890' },
    { ...row, name: '-2+HYPERLINK("x")', balance: -5, sponsorEmail: '=b@c', active: false },
  ];
  expect(bulkCSV(rows)).toBe(
    [
      'Email,Nome,Balance NB,Totale accreditato,Sponsor Email,Attivo',
      '"a@b","Anna ""Nini""",12345678901234567890,7,"",Si',
      `"a@b","'-2+HYPERLINK(""x"")",-5,7,"'=b@c",No`,
    ].join('\n'),
  );
  expect(() => exportIn({ rows: [...rows, { ...row, name: null }] })).toThrow();
});
