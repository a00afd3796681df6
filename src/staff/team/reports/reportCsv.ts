/*
 * Writes the employees' figures of a report as CSV text and hands it to the platform for sharing.
 * The days and overall sums stay out, and so do shifts of people without a profile.
 */
import { csvCell } from '#/core/formats/csvCell';
import { shareTable } from '#/platform/shareTable';
import type { AttendanceReport, ReportPeriod } from './attendanceReport';

/**
 * The order must match the cells in reportCsv, which are joined to these headings by position
 * alone.
 */
const headings = [
  'Dipendente',
  'Turni Totali',
  'Completati',
  'Ritardi',
  'Assenze',
  'Ore Totali',
  'Presenza %',
  'Puntualità Media (min)',
];

export function shareReport(report: AttendanceReport, period: ReportPeriod) {
  return shareTable('Report presenze', reportCsv(report, period));
}

/** The report's table as a spreadsheet reads it. */
export function reportCsv({ employeeStats }: AttendanceReport, period: ReportPeriod): string {
  const rows = [
    ['Report Presenze', `Periodo: ${period === 'week' ? 'Settimana' : 'Mese'} Corrente`],
    [],
    headings,
    ...employeeStats.map((person) => [
      person.name,
      person.totalShifts,
      person.completed,
      person.late,
      person.absent,
      person.totalHours,
      person.attendanceRate,
      person.avgPunctuality,
    ]),
  ];
  // csvCell quotes each cell and disarms names that begin like a formula; the empty row becomes a
  // blank line.
  return rows.map((row) => row.map(csvCell).join(',')).join('\n');
}
