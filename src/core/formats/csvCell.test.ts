import { csvCell } from './csvCell';

test.each([
  ['=1+1', `"'=1+1"`],
  [' @SUM(A1)', `"' @SUM(A1)"`],
  ['x;=1+1', `"x;'=1+1"`],
  ['x;"=1+1;y', `"x;'""=1+1;y"`],
  ['Rossi, "Gigi"', '"Rossi, ""Gigi"""'],
  [-12.5, '"-12.5"'],
])('%s runs in no spreadsheet', (value, cell) => {
  expect(csvCell(value)).toBe(cell);
});
