/*
 * Checks the JSON rows themselves, read straight from their two folders and not through the
 * catalogues. The lists under "rows" become the separate tables, those under "more" are the
 * fallback, and both are also poured into one run for the checks of form. Most checks gather the
 * offending keys and expect an empty list, so a failure names the rows to mend. Counts and shared
 * keys are written out in full and change together with the data.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';

type Row = [
  key: string,
  italian: string | null,
  french: string,
  english: string | null,
  spanish: string | null,
];

/**
 * The file name gives the table its name: "attendanceRows.json" becomes "attendance". Both folders
 * have a list of that name, which is why each folder gets a map of its own.
 */
function listsIn(folder: string) {
  const files = readdirSync(join(__dirname, folder));
  const nameOf = (file: string) => file.replace('Rows', '').replace('.json', '');
  return new Map<string, Row[]>(files.map((file) => [nameOf(file), require(join(__dirname, folder, file))]));
}

const lists = listsIn('rows');
const more = listsIn('more');
const names = [...lists.keys()];
const rows = [...lists, ...more].flatMap(([name, list]) => list.map((row) => ({ name, row })));
/**
 * Looks in the "rows" folder only; a name without a table there gives no keys.
 */
const keysOf = (...of: string[]) => of.flatMap((name) => (lists.get(name) ?? []).map((row) => row[0]));
const wrong = (isWrong: (row: Row, name: string) => boolean) =>
  rows.filter(({ name, row }) => isWrong(row, name)).map(({ name, row }) => `${name}: ${row[0]}`);
/**
 * Gives each repeat after the first, so a key that stands three times is listed twice.
 */
const twice = (keys: string[]) => keys.filter((key, index) => keys.indexOf(key) !== index);
const coverage = names.filter((name) => name.startsWith('coverage'));

test('every table has its number of rows', () => {
  // A file added to or taken from the folder fails here as well as a changed number of rows. Being
  // in the folder doesn't put a list to use: catalogues.ts must import it too.
  expect(Object.fromEntries(names.map((name) => [name, lists.get(name)?.length]))).toEqual({
    attendance: 106,
    chatMeetup: 8,
    clockGeofence: 17,
    coverageA1: 130,
    coverageA2: 136,
    coverageA3: 137,
    coverageA4: 154,
    coverageA5: 231,
    coverageB1: 182,
    coverageB2: 244,
    coverageB3: 34,
    coverageB4: 8,
    driver: 143,
    employee: 153,
    homeNb: 58,
    networkReferral: 40,
    offer: 29,
    payroll: 99,
    permissions: 25,
    pointsNotice: 15,
    profileMenu: 9,
    pvApplication: 96,
    qrDialog: 15,
    scheduling: 119,
    service: 34,
    storyReaction: 9,
    supervision: 133,
    teamShell: 20,
    uiMember: 620,
    uiWork: 431,
  });
});

test('no key stands twice in a table', () => {
  for (const name of names) expect([name, twice(keysOf(name))]).toEqual([name, []]);
  // The coverage files are merged into one table, where a repeated key would silently lose its
  // earlier text. The same goes for the two ui files below.
  expect(twice(keysOf(...coverage))).toEqual([]);
  expect(twice(keysOf('uiMember', 'uiWork'))).toEqual([]);
});

test('the further lists hold each key once, and none that a table answers', () => {
  // Rows without English are left out: their table answers in French only, so a further list may
  // hold the same key for the other languages. The set drops keys that several tables share, which
  // are not at issue here.
  const whole = [...lists.values()].flat().filter(([, , , english]) => english !== null);
  const further = [...more.values()].flat();
  expect(twice([...new Set(whole.map(([key]) => key)), ...further.map(([key]) => key)])).toEqual([]);
});

test('every row has a text in each language; some texts of the work panels are French only', () => {
  expect(wrong((row) => row.length !== 5 || row.some((text) => text?.trim() === ''))).toEqual([]);
  // English and Spanish are both there or both missing; French may not be missing.
  expect(wrong(([, , french, english, spanish]) => !french || !english !== !spanish)).toEqual([]);
  expect(new Set(rows.filter(({ row }) => !row[3]).map(({ name }) => name))).toEqual(new Set(['uiWork']));
});

test('digits and placeholders are those of the key', () => {
  // Sorted, because another language may put them in another order. counted in filled.ts relies on
  // the digits: it looks for the 1 in the translation of "1 prodotti" to put the number in its
  // place.
  const figures = (text: string) => (text.match(/\d+|\{\w+\}/g) ?? []).sort().join();
  expect(
    wrong(([key, , ...texts]) => texts.some((text) => text !== null && figures(text) !== figures(key))),
  ).toEqual([]);
});

test('blanks and apostrophes follow each language', () => {
  const straightInFrench = ['In attesa di approvazione', 'DA DOVE ARRIVANO', 'Dove sono, a colpo d’occhio'];
  // The rows keep ordinary blanks; shownIn.ts puts the no-break ones into French. The next check
  // wants a blank before French signs: "Activité :" passes, "Activité:" doesn't, and "12:30" does,
  // as no blank or end follows its colon.
  expect(wrong((row) => row.some((text) => /[\u00a0\u202f]/.test(text ?? '')))).toEqual([]);
  expect(wrong(([, , french]) => /[^\s:;?!][:;?!]+(\s|$)/.test(french) && french !== 'Copié!')).toEqual([]);
  expect(
    wrong(
      ([key, , ...texts], name) =>
        texts.some((text) => text?.includes("'")) &&
        !straightInFrench.includes(key.replace("'", '’')) &&
        name !== 'networkReferral',
    ),
  ).toEqual([]);
});

test('the long coverage run is sorted by code point', () => {
  const run = keysOf('coverageB1', 'coverageB2');
  // Plain string comparison, not the order of a dictionary: capitals come before small letters,
  // and "é" after "z". An equal neighbour fails too, and the first key of B2 must follow the last
  // of B1.
  expect(run.filter((key, index) => index > 0 && key <= (run[index - 1] ?? ''))).toEqual([]);
});

/** A key that two tables hold by accident hides the later text, everywhere in the app. */
test('tables share only the keys they are meant to share', () => {
  const order = names.filter((name) => !name.startsWith('ui'));
  // Compares each pair of tables once, in the order of the folder. That order doesn't tell who
  // answers: of "employee scheduling 10", scheduling comes first in translate.ts.
  const shared = order.flatMap((name, index) =>
    order.slice(index + 1).flatMap((other) => {
      const held = new Set(keysOf(other));
      const count = keysOf(name).filter((key) => held.has(key)).length;
      return count > 0 ? [[name, other, count].join(' ')] : [];
    }),
  );
  expect(shared).toEqual([
    'attendance employee 2',
    'attendance supervision 1',
    'coverageA1 homeNb 1',
    'coverageA2 networkReferral 1',
    'coverageA3 permissions 1',
    'employee payroll 1',
    'employee profileMenu 1',
    'employee pvApplication 2',
    'employee scheduling 10',
    'employee service 2',
    'employee teamShell 2',
    'homeNb pvApplication 1',
    'payroll scheduling 3',
    'permissions service 1',
    'pvApplication scheduling 3',
    'pvApplication supervision 1',
    'scheduling teamShell 1',
  ]);
});
