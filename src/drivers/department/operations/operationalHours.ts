import { withoutFormulas } from '#/core/formats/csvCell';
import { localDay, shopTimeZone, storeMoment } from '#/core/formats/storeTime';
import type { OperationsView } from '#/staff/hub/operationsView';

export type HoursRow = {
  employeeId: string;
  start?: string | null;
  /** Missing while the shift goes on. */
  end?: string | null;
  /** As its source tells them; only a whole number counts. */
  minutes?: unknown;
  status: string;
};

export type HoursTotal = {
  id: string;
  name: string;
  minutes: number;
  /** Shifts that somebody has to look at before they are paid. */
  unresolved: number;
};

type Source = Pick<OperationsView, 'profiles' | 'attendance' | 'history'>;

const isDay = (day: string) => /^\d{4}-\d\d-\d\d$/.test(day);

/**
 * The hours of a store's employees from one business day to another, for whoever pays them outside the app. An empty
 * day leaves that side open.
 */
export function operationalHours(view: Source, from = '', to = '') {
  if ((from && !isDay(from)) || (to && !isDay(to)) || (from && to && from > to)) {
    throw new Error('INVALID_PERIOD');
  }
  const rows = [...importedShifts(view), ...sessions(view)].filter(({ start }) => {
    const day = start ? localDay(new Date(start)) : '';
    return day !== '' && (!from || day >= from) && (!to || day <= to);
  });
  const totals = view.profiles
    .filter(({ kind }) => kind === 'employee')
    .map(({ id, display_name }) => totalOf(id, display_name, rows));
  return { totals, rows, text: summary(view, totals, rows, from, to) };
}

/** Those that no session of the app stands for. */
function importedShifts({ history, attendance }: Source): HoursRow[] {
  const replaced = new Set(attendance.flatMap(({ source_shift_id }) => source_shift_id || []));
  return history
    .filter(
      ({ id, kind, source_snapshot }) =>
        kind === 'shift' && !replaced.has(id) && source_snapshot.status !== 'scheduled',
    )
    .map(({ profile_id, source_snapshot: shift }) => ({
      employeeId: profile_id,
      start: instant(shift.actual_clock_in_time) ?? instant(shift.clock_in_time),
      end: instant(shift.clock_out_time),
      minutes: shift.duration_minutes,
      status: String(shift.status ?? ''),
    }));
}

const instant = (value: unknown) => (typeof value === 'string' && value ? value : undefined);

function sessions({ attendance }: Source): HoursRow[] {
  return attendance.map(({ employee_id, clock_in, clock_out, duration_minutes }) => ({
    employeeId: employee_id,
    start: clock_in,
    end: clock_out,
    minutes: duration_minutes,
    status: clock_out ? 'completed' : 'in_progress',
  }));
}

const isVerified = (minutes: unknown): minutes is number =>
  Number.isSafeInteger(minutes) && Number(minutes) >= 0;

function totalOf(id: string, name: string, rows: HoursRow[]): HoursTotal {
  const own = rows.filter(({ employeeId }) => employeeId === id);
  const verified = own.flatMap(({ end, minutes }) => (end && isVerified(minutes) ? minutes : []));
  return {
    id,
    name,
    minutes: verified.reduce((sum, minutes) => sum + minutes, 0),
    unresolved: own.length - verified.length,
  };
}

/** Made to be pasted into a table: what people are called neither parts its cells nor runs in it. */
const cell = (text: string) => withoutFormulas(text.replace(/[\t\r\n]+/g, ' '));
const line = (...cells: (string | number)[]) => cells.join('\t');

function summary(
  { profiles }: Source,
  totals: HoursTotal[],
  rows: HoursRow[],
  from: string,
  to: string,
): string {
  const names = new Map(profiles.map(({ id, display_name }) => [id, display_name]));
  return [
    `Riepilogo ore · ${shopTimeZone} · ${from || 'inizio storico'} → ${to || 'oggi'}`,
    line('Lavoratore', 'Minuti verificati', 'Ore decimali', 'Presenze da verificare'),
    ...totals.map(({ name, minutes, unresolved }) =>
      line(cell(name), minutes, (minutes / 60).toFixed(2), unresolved),
    ),
    '',
    'Dettaglio presenze',
    line('Lavoratore', 'Entrata Bruxelles', 'Uscita Bruxelles', 'Minuti', 'Stato'),
    ...rows.map(({ employeeId, start, end, minutes, status }) =>
      line(
        cell(names.get(employeeId) ?? 'Profilo non trovato'),
        storeMoment(start),
        storeMoment(end),
        String(minutes ?? ''),
        cell(status),
      ),
    ),
  ].join('\n');
}
