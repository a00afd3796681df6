import type { WalletMovement } from '#/member/memberFormat';
import { walletCSV } from './walletCsv';

const movement: WalletMovement = {
  id: '3f2a9c1e-5b60-4d2f-8e13-7a4f90c6b101',
  direction: 'debit',
  kind: 'transfer',
  points: '123456',
  level: 2,
  createdAt: new Date(2026, 11, 17, 16, 24).toISOString(),
};

const rowOf = (changes: Partial<WalletMovement>) => walletCSV([{ ...movement, ...changes }]).split('\n')[1];

test('writes a row for each movement below the headings', () => {
  const orderId = movement.id;
  expect(walletCSV([{ ...movement, sourceName: 'Luca "il Rosso"', orderId }])).toBe(
    [
      '"Data","Tipo","Importo NB","Valore sconto","Origine","Ordine"',
      `"17/12/2026 16:24","Trasferimento punti · Liv. 2","-123456","1.234,56\u00a0€","Luca ""il Rosso""","${orderId}"`,
    ].join('\n'),
  );
});

test.each([
  ['=1+1', "'=1+1"],
  ['+39 02', "'+39 02"],
  ['@SUM(A1)', "'@SUM(A1)"],
  ['-x', "'-x"],
  ['-1+HYPERLINK("http://x")', `'-1+HYPERLINK(""http://x"")`],
  ['-250', '-250'],
  [' =1+1', "' =1+1"],
  ['Luca;=1+1;', "Luca;'=1+1;"],
  ['Luca\t=1+1', "Luca\t'=1+1"],
  ['Pizza - 2', 'Pizza - 2'],
])('leaves no formula alive in a name: %s', (sourceName, cell) => {
  expect(rowOf({ sourceName })).toContain(`,"${cell}",""`);
});
