import { render, screen, within } from '@testing-library/react-native';
import { AppPreferencesProvider } from '#/ui/AppPreferences';
import { preferencesKey } from '#/ui/preferences';
import { keystore } from '#dev/testing/keystore';
import { canPress, press, settled } from '#dev/testing/screen';
import { SchedulingManagerNb } from './SchedulingManagerNb';
import { SchedulingOpenNb } from './SchedulingOpenNb';
import { SchedulingRequestsNb } from './SchedulingRequestsNb';
import { SchedulingSwapNb } from './SchedulingSwapNb';
import { SchedulingTabs } from './SchedulingTabs';
import type { OpenShift, SchedulingRequest, ShiftPlan } from './schedulingRecords';

const today = '2026-03-10';
const shift = {
  openShiftId: 'o1',
  date: '2026-03-12',
  start: '22:00',
  end: '02:00',
  description: '',
  role: 'cuoco',
  urgency: 'urgent',
  offeredRateMinor: 1250,
  capacity: 2,
  remaining: 1,
  status: 'open',
  allowedActions: ['applyOpenShift', 'cancelOpenShift'],
} as OpenShift;
const request = {
  requestId: 'r1',
  displayName: 'Emma Dubois',
  type: 'calendar',
  status: 'pending',
  date: '2026-03-12',
  start: '11:00',
  end: '15:00',
  requestedAt: '2026-03-09T10:00:00Z',
  openShiftId: null,
  originalPlan: null,
  targetPlan: null,
  allowedActions: ['approve', 'reject', 'withdrawRequest'],
} as unknown as SchedulingRequest;
const plan = {
  planId: 'p1',
  profileId: 'luca',
  displayName: 'Luca Moretti',
  date: '2026-03-12',
  start: '17:30',
  end: '22:30',
  status: 'scheduled',
  provenance: 'native',
  allowedActions: ['cancelPlan'],
} as unknown as ShiftPlan;
const handlers = () => ({
  onApply: jest.fn(),
  onAssign: jest.fn(),
  onCancelOpen: jest.fn(),
  onCancelPlan: jest.fn(),
  onCreate: jest.fn(),
  onDay: jest.fn(),
  onMode: jest.fn(),
  onMonth: jest.fn(),
  onPick: jest.fn(),
  onRequest: jest.fn(),
  onReview: jest.fn(),
  onWithdraw: jest.fn(),
});
const shared = { day: today, today, isRead: true, disabled: false, mode: 'month' as const };

test.each<[string, Partial<OpenShift>, SchedulingRequest['status'] | null, string, boolean]>([
  ['a free place', {}, null, '1 posto/i disponibile/i', true],
  ['no place left', { remaining: 0 }, null, 'Completo', false],
  ['what the person may not apply for', { allowedActions: [] }, null, 'Candidati Ora', false],
  ['an application under way', {}, 'pending', 'Candidatura in attesa...', false],
  ['one that was taken back', {}, 'withdrawn', 'Candidati Ora', true],
])('an open shift with %s', (_case, changes, status, text, isOffered) => {
  const requests = status ? [{ ...request, openShiftId: 'o1', status }] : [];
  render(
    <SchedulingOpenNb
      {...shared}
      onApply={jest.fn()}
      onMonth={jest.fn()}
      openShifts={[{ ...shift, ...changes }]}
      requests={requests}
    />,
  );
  expect(screen.getByText(text)).toBeTruthy();
  expect(canPress('Candidati Ora')).toBe(isOffered);
});

test('a day is offered once, from today on, and can be taken back', async () => {
  const on = handlers();
  render(<SchedulingRequestsNb {...shared} {...on} requests={[request]} />);
  expect(['2026-03-09', today, '2026-03-12', '2026-03-13'].map(canPress)).toEqual([false, true, false, true]);
  await press('Annulla');
  await press('2026-03-13');
  await press('Mese successivo');
  expect([on.onWithdraw, on.onPick, on.onMonth].map(({ mock }) => mock.calls)).toEqual([
    [[request]],
    [['2026-03-13']],
    [['2026-04-01']],
  ]);
});

test('only a person’s own next shifts can be exchanged', () => {
  const plans = [
    { ...plan, planId: 'later', date: '2026-03-20' },
    plan,
    { ...plan, planId: 'past', date: '2026-03-09' },
    { ...plan, planId: 'other', profileId: 'emma' },
    { ...plan, planId: 'undated', date: null },
  ];
  const asked = { ...request, type: 'swap', status: 'approved', originalPlanId: 'p1' } as SchedulingRequest;
  const on = handlers();
  render(
    <SchedulingSwapNb {...shared} {...on} options={[]} plans={plans} profileId="luca" requests={[asked]} />,
  );
  expect(screen.getByText('I Miei Turni Futuri (2)')).toBeTruthy();
  expect(screen.getAllByText(/^(Approvato|Disponibile)$/).map(({ props }) => props.children)).toHaveLength(2);
  expect(canPress('Richiedi Scambio')).toBe(false);
});

test('a manager opens a day, decides what was asked for it and plans it', async () => {
  const on = handlers();
  const plans = ['p1', 'p2', 'p3'].map((planId) => ({ ...plan, planId }));
  const gone = { ...plan, planId: 'p4', status: 'cancelled' as const };
  const swap = { ...request, requestId: 'r2', type: 'swap' as const, displayName: 'Hugo Lemaire' };
  render(
    <SchedulingManagerNb
      {...shared}
      {...on}
      openShifts={[shift]}
      plans={[...plans, gone]}
      requests={[request, swap]}
    />,
  );
  expect(within(screen.getByLabelText('2026-03-12')).getByText('+1')).toBeTruthy();
  expect(screen.getByText('22:00 - 02:00 • €12.5/h')).toBeTruthy();
  await press('2026-03-12');
  expect(screen.getAllByText('Luca Moretti')).toHaveLength(3);
  // At the top and in the day; an exchange stands at the top alone.
  expect([/^Approva Emma/, /^Approva Hugo/].map((name) => screen.getAllByLabelText(name).length)).toEqual([
    2, 1,
  ]);
  await press('Rifiuta Emma Dubois');
  await press('Annulla piano');
  await press('Assegna turno');
  expect([on.onReview, on.onCancelPlan, on.onAssign].map(({ mock }) => mock.calls[0])).toEqual([
    [request, 'reject'],
    [plans[2]],
    ['2026-03-12'],
  ]);
  await press('2026-03-09');
  expect(screen.queryByText('Luca Moretti')).toBeNull();
  expect([screen.getByText('Nessun turno programmato'), canPress('Assegna turno')]).toEqual([
    expect.anything(),
    false,
  ]);
});

test('a person’s tabs show a day’s records, and a plan without a day under each', async () => {
  const on = handlers();
  const actions = { ...on, onAvailable: jest.fn(), onSwap: jest.fn() };
  const unsure = { ...plan, planId: 'p9', date: null, start: null, needsReview: true, allowedActions: [] };
  const tabs = (tab: 'calendar' | 'open') => (
    <SchedulingTabs
      {...shared}
      {...on}
      actions={actions}
      onTab={jest.fn()}
      openShifts={[shift]}
      plans={[plan, unsure]}
      requests={[request]}
      tab={tab}
    />
  );
  const { rerender } = render(tabs('calendar'));
  expect(screen.getAllByText('Luca Moretti · Piano')).toHaveLength(1);
  expect(screen.getByText('Dati originali da verificare. Piano non modificabile.')).toBeTruthy();
  await press('2026-03-12 · Piani: 1 · Richieste: 1');
  await press('Periodo precedente');
  expect(on.onDay.mock.calls).toEqual([['2026-03-12'], ['2026-02-01']]);
  rerender(tabs('open'));
  expect(screen.getByText('giovedì 12 marzo · 22:00 → 02:00 (+1)')).toBeTruthy();
  expect(screen.getByText('cuoco · 12.50 €/h · 1/2 posti · Urgente · Aperto')).toBeTruthy();
});

test('the beginning of a name is not taken for a weekday', async () => {
  keystore.set(preferencesKey, JSON.stringify({ version: 1, theme: 'dark', language: 'en' }));
  const marco = { ...plan, displayName: 'Marco Neri' };
  render(
    <AppPreferencesProvider>
      <SchedulingManagerNb {...shared} {...handlers()} openShifts={[]} plans={[marco]} requests={[]} />
    </AppPreferencesProvider>,
  );
  await settled();
  expect(screen.getByText('Tue')).toBeTruthy();
  expect(within(screen.getByLabelText('2026-03-12')).getByText('Mar')).toBeTruthy();
});
