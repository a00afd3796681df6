import type { OperationsView } from '#/staff/hub/operationsView';
import { operationalHours } from './operationalHours';

type Source = Pick<OperationsView, 'profiles' | 'attendance' | 'history'>;

const person = (id: string, kind = 'employee', display_name = id) => ({
  id,
  kind,
  display_name,
  status: 'active',
});

function session(clock_in: string, known: Partial<OperationsView['attendance'][number]> = {}) {
  return {
    id: clock_in,
    employee_id: 'Emma',
    clock_in,
    clock_out: clock_in,
    duration_minutes: 90,
    ...known,
  };
}

function shift(id: string, status: string, profile_id = 'Emma') {
  const clock_in_time = '2026-03-10T09:00:00Z';
  const clock_out_time = '2026-03-10T11:00:00Z';
  return {
    id,
    profile_id,
    kind: 'shift',
    source_snapshot: { status, clock_in_time, clock_out_time, duration_minutes: 120 },
  };
}

const view = (known: Partial<Source>): Source => ({
  profiles: [person('Emma')],
  attendance: [],
  history: [],
  ...known,
});

const emma = (known: Partial<Source>, from?: string, to?: string) => {
  const [total] = operationalHours(view(known), from, to).totals;
  return [total?.minutes, total?.unresolved];
};

test('a shift counts once, and only what is certain adds to the hours', () => {
  const history = [shift('old', 'completed'), shift('planned', 'scheduled')];
  expect(emma({ history })).toEqual([120, 0]);
  const replacing = session('2026-03-10T09:00:00Z', { source_shift_id: 'old' });
  expect(emma({ history, attendance: [replacing] })).toEqual([90, 0]);

  const open = session('2026-03-11T09:00:00Z', { clock_out: null, duration_minutes: null });
  const asDigits = session('2026-03-12T09:00:00Z', { duration_minutes: '90' as never });
  expect(emma({ attendance: [replacing, open, asDigits] })).toEqual([90, 2]);
});

test('a shift belongs to the day on which it began in Brussels', () => {
  const attendance = [session('2026-03-31T23:30:00Z')];
  expect(emma({ attendance }, '2026-04-01', '2026-04-01')).toEqual([90, 0]);
  expect(emma({ attendance }, '', '2026-03-31')).toEqual([0, 0]);
});

test.each([
  ['2026-3-01', ''],
  ['2026-04-02', '2026-04-01'],
  ['', '1/4/2026'],
])('no hours for %s to %s', (from, to) => {
  expect(() => operationalHours(view({}), from, to)).toThrow('INVALID_PERIOD');
});

test('the summary has a line for each employee and each shift, and no name runs in a table', () => {
  const { text } = operationalHours(
    view({
      profiles: [person('Emma', 'employee', '=HYPERLINK("x")\tDubois'), person('Karim', 'driver')],
      attendance: [session('2026-03-12T09:00:00Z')],
      history: [shift('his', 'completed', 'Karim'), shift('lost', 'completed', 'nobody')],
    }),
  );
  expect(text.split('\n').map((line) => line.split('\t'))).toEqual([
    ['Riepilogo ore · Europe/Brussels · inizio storico → oggi'],
    ['Lavoratore', 'Minuti verificati', 'Ore decimali', 'Presenze da verificare'],
    ['\'=HYPERLINK("x") Dubois', '90', '1.50', '0'],
    [''],
    ['Dettaglio presenze'],
    ['Lavoratore', 'Entrata Bruxelles', 'Uscita Bruxelles', 'Minuti', 'Stato'],
    ['Karim', '10/03/2026, 10:00:00', '10/03/2026, 12:00:00', '120', 'completed'],
    ['Profilo non trovato', '10/03/2026, 10:00:00', '10/03/2026, 12:00:00', '120', 'completed'],
    ['\'=HYPERLINK("x") Dubois', '12/03/2026, 10:00:00', '12/03/2026, 10:00:00', '90', 'completed'],
  ]);
});
