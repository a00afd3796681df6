import { type OperationsView, validateWorkData } from './operationsView';
import { operationalPresence, personalWork, workMoney } from './personalWork';

const luca = { id: 'p1', kind: 'employee', display_name: 'Luca', status: 'active', user_id: 'luca' };
const view: OperationsView = {
  profiles: [{ ...luca, id: 'p0', kind: 'driver' }, luca, { ...luca, id: 'p2' }],
  attendance: [
    {
      id: 's1',
      employee_id: 'p1',
      clock_in: '2026-03-02T16:28:00Z',
      clock_out: '2026-03-02T21:30:00Z',
      duration_minutes: 302,
      earned_minor: '0012',
      plan_id: 'plan1',
      source_shift_id: 'h1',
      star_reward: { stars: 4, reward_points: 40 },
    },
    { id: 's2', employee_id: 'p2', clock_in: '2026-03-05T08:00:00Z', clock_out: null },
  ],
  plans: [
    { id: 'plan1', employee_id: 'p1', starts_at: '2026-03-02T16:30:00Z', ends_at: '2026-03-02T21:30:00Z' },
    { id: 'plan2', employee_id: 'p1', starts_at: '2026-03-07T16:30:00Z', ends_at: '2026-03-07T21:30:00Z' },
  ],
  history: [
    { id: 'h1', kind: 'shift', profile_id: 'p1', source_snapshot: { status: 'completed' } },
    {
      id: 'h2',
      kind: 'shift',
      profile_id: 'p1',
      source_snapshot: {
        status: 'in_progress',
        actual_clock_in_time: '',
        clock_in_time: '2026-03-05T09:00:00Z',
      },
    },
    {
      id: 'h3',
      kind: 'shift',
      profile_id: 'p1',
      source_snapshot: { status: 'scheduled', clock_in_time: '2026-03-06T09:00:00Z', duration_minutes: '90' },
    },
  ],
  canManage: false,
};

test('a person’s own work is listed once, whatever recorded it', () => {
  const work = personalWork(view, 'luca', 'nobody', Date.parse('2026-03-05T12:00:00Z'));
  expect(work.profiles.map(({ id }) => id)).toEqual(['p1', 'p2']);
  expect(work.shifts.map(({ id }) => id)).toEqual(['h2', 's1']);
  expect(work.shifts[1]).toMatchObject({
    amount: '0012',
    minutes: 302,
    stars: 4,
    plannedStart: '2026-03-02T16:30:00Z',
    state: 'completed',
  });
  expect(work.plans.map(({ id, minutes }) => [id, minutes])).toEqual([
    ['h3', null],
    ['plan2', null],
  ]);
  expect([work.current.map(({ id }) => id), work.review]).toEqual([['h2'], []]);
  expect(personalWork(view, 'anna')).toEqual({
    profiles: [],
    shifts: [],
    plans: [],
    current: [],
    review: [],
  });
});

test.each([
  ['18 hours on one day', '2026-03-05T05:00:00Z', '2026-03-05T22:59:00Z', 'current'],
  ['begun before midnight', '2026-03-05T22:50:00Z', '2026-03-05T23:10:00Z', 'review'],
  ['18 hours and a minute', '2026-10-24T22:30:00Z', '2026-10-25T16:31:00Z', 'review'],
  ['not begun yet', '2026-03-05T12:00:01Z', '2026-03-05T12:00:00Z', 'review'],
  ['in no zone', '2026-03-05T08:00:00', '2026-03-05T12:00:00Z', 'review'],
] as const)('an open shift %s', (_case, clock_in, now, list) => {
  const row = { clock_in, clock_out: null };
  expect(operationalPresence([row, { clock_in, clock_out: '' }], new Date(now))[list]).toEqual([row]);
});

test('a view whose lists can’t be read is refused whole', () => {
  expect(validateWorkData(view)).toBe(view);
  const [row] = view.history;
  for (const spoilt of [
    { canManage: 'true' },
    { plans: null },
    { history: [{ ...row, source_snapshot: [] }] },
  ]) {
    expect(() => validateWorkData({ ...view, ...spoilt })).toThrow('INVALID_OPERATIONS_RESPONSE');
  }
});

test('money is written to the cent', () => {
  expect(['1234', '0012', '900719925474099399', null].map(workMoney)).toEqual([
    '12,34 €',
    '0,12 €',
    '9007199254740993,99 €',
    '—',
  ]);
});
