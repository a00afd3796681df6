import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { pizzeria, restaurant } from '#dev/circuit/town/stores';
import {
  type DriverReport,
  driverReportKm,
  type ReportChoice,
  readDriverReport,
  validateReport,
  withNextPage,
} from './driverReport';

const always: ReportChoice = { source: 'zefo_native', period: 'all', granularity: 'week' };

async function read(choice = always, owner = 'Marco Esposito', merchantId = pizzeria.id) {
  return readDriverReport({ ...signedIn(createCircuit(), owner), merchantId }, choice);
}

test('each kind of report is read', async () => {
  expect((await read()).rows.length).toBeGreaterThan(1);
  const imported: ReportChoice = { source: 'imported', period: 'year', granularity: 'month' };
  expect((await read(imported, 'Sophie Lambert', restaurant.id)).trend).toHaveLength(6);
  expect((await read({ ...always, period: 'week' })).window.weekSemantics).toBe('rolling_168_hours');
});

test('a report that is not whole, or another one than was asked for, is refused', async () => {
  const report = await read();
  const [row] = report.rows;
  const check = (changes: object) => () => validateReport({ ...report, ...changes }, pizzeria.id, always);
  expect(check({})).not.toThrow();
  const faults = [
    { merchantId: restaurant.id },
    { period: 'day' },
    { timezone: 'UTC' },
    { totalsComplete: false },
    { trend: report.trend.slice(1) },
    { rows: [row, row] },
    { rows: [{ ...row, identity: { kind: 'imported_profile', id: 'x' } }] },
    { rows: [{ ...row, deliveries: 3 }] },
    { window: { ...report.window, weekSemantics: 'rolling_168_hours' } },
    { hasMore: true, nextCursor: '' },
  ];
  for (const fault of faults) expect(check(fault)).toThrow('INVALID_RESPONSE');
});

test('pages are joined only when they were counted at the same moment', async () => {
  const report = await read();
  const [row] = report.rows;
  const next = { ...report, rows: [row, { ...row, key: 'next' }] } as DriverReport;
  expect(withNextPage(report, next).rows).toHaveLength(report.rows.length + 1);
  const { deliveries, ...others } = report.totals;
  for (const change of [{ asOf: new Date().toISOString() }, { totals: { ...others, deliveries } }]) {
    expect(() => withNextPage(report, { ...next, ...change })).toThrow('DRIVER_REPORT_CHANGED');
  }
});

test.each([
  ['0', '0,0'],
  ['49.99', '0,0'],
  ['50', '0,1'],
  ['149.5', '0,1'],
  ['150', '0,2'],
  ['1000000', '1000,0'],
])('%s metres are %s km', (meters, km) => expect(driverReportKm(meters)).toBe(km));
