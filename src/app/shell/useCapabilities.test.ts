/*
 * Runs `useCapabilities` against mocked readers and checks what it offers after grants, refusals,
 * lost answers, a change of person and the passing of time. The record `areas` holds what
 * `cashRequest` answers for each area: an Error in it is thrown, anything else is returned. A test
 * renders through `use`, changes `areas` or a mock, starts another probe by `probeAgain`, the fake
 * clock, an event or a rerender, and then reads `result.current`. The setup before each test puts
 * the defaults back, since the record is shared and changed in place.
 */
import { act, renderHook } from '@testing-library/react-native';
import { cashRequest } from '#/core/requests/commands';
import { shopRequest } from '#/core/requests/shopRequest';
import { readDriverContext } from '#/drivers/lifecycle/driverClient';
import { emitProfileCreated } from '#/onboarding/profileCreated';
import { readEmployeeContext } from '#/staff/lifecycle/employeeClient';
import { readPayrollContext } from '#/staff/payroll/payroll';
import { readMyQuickTools } from '../quickTools/staffTools';
import { useCapabilities } from './useCapabilities';

// The module's other exports stay real, so just the request itself is replaced.
jest.mock('#/core/requests/commands', () => ({
  ...jest.requireActual<object>('#/core/requests/commands'),
  cashRequest: jest.fn(),
}));
jest.mock('#/drivers/lifecycle/driverClient');
jest.mock('#/staff/lifecycle/employeeClient');
jest.mock('#/core/requests/shopRequest');
jest.mock('#/staff/payroll/payroll');
jest.mock('../quickTools/staffTools');

const stores = { merchants: [{ id: 'store' }] };
/**
 * The probe drops what an area said before only when the failure's code matches its `refusal`
 * pattern. "FORBIDDEN" does, "RESULT_UNKNOWN" does not, and the tests below rest on that
 * difference.
 */
const refused = new Error('FORBIDDEN');
/**
 * Made once, outside any render: the hook hands `getToken` to `useReading` among the values that
 * call for a new reading, so a new function on each render would upset the probe counts.
 */
const getToken = async () => 'token';
type Drivers = Awaited<ReturnType<typeof readDriverContext>>;

const areas: Record<string, unknown> = {};

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  // Delivery is granted here by `operationsMerchants` alone: `merchants` is empty, and one entry
  // in either list is enough.
  Object.assign(areas, { cash: stores, delivery: { merchants: [], operationsMerchants: [{}] } });
  // Looks `areas` up at the time of the call, so a test can change an answer between two probes. A
  // promise stored there is waited for, which lets a test hold a probe open.
  jest.mocked(cashRequest).mockImplementation(async (_origin, _token, _command, _actor, area = 'cash') => {
    if (areas[area] instanceof Error) throw areas[area];
    return areas[area];
  });
  jest.mocked(shopRequest).mockResolvedValue({ actorId: 'shop actor' });
  jest.mocked(readPayrollContext).mockRejectedValue(refused);
  jest.mocked(readEmployeeContext).mockRejectedValue(refused);
  // A registration that is merely pending does not make a driver; the hook wants one that is
  // "approved".
  jest.mocked(readDriverContext).mockResolvedValue({ registrations: [{ status: 'pending' }] } as Drivers);
  jest.mocked(readMyQuickTools).mockResolvedValue(['cash']);
});
afterEach(() => jest.useRealTimers());

async function use(identity = 'anna') {
  const hook = renderHook(
    ({ who, openings }: { who: string; openings: number }) =>
      useCapabilities({ origin: 'https://api.zefo.test', getToken, identity: who, signedIn: true }, openings),
    { initialProps: { who: identity, openings: 0 } },
  );
  // Lets the answers of the first probe settle, so that tests start from a finished reading and
  // not from the loading state.
  await act(async () => {});
  return hook;
}

// Payroll and staff are refused here, yet `error` stays false, because it looks only at whether
// cash, delivery and shop answered in this probe.
test('offers what the contexts grant; payroll, staff and driver failures only withhold', async () => {
  const { result } = await use();
  expect(result.current).toMatchObject({
    capabilities: { cash: true, delivery: true, driver: false, loading: false, error: false },
    shopActor: 'shop actor',
    assigned: ['cash'],
  });
});

test('a failure of the till’s context offers to try again', async () => {
  areas.cash = refused;
  const { result } = await use();
  expect(result.current.capabilities).toMatchObject({ cash: false, error: true });
  // Never settles, so the probe stays under way. The failed probe's value is still held meanwhile,
  // which is why `loading` and `error` are both true.
  areas.cash = new Promise(() => {});
  await act(async () => void result.current.probeAgain());
  expect(result.current.capabilities).toMatchObject({ loading: true, error: true });
  areas.cash = stores;
  await act(async () => void result.current.probeAgain());
  expect(result.current.capabilities).toMatchObject({ cash: true, error: false });
});

// `cash` comes from the replies kept across probes, `error` from those of the latest probe alone.
// After a lost answer the two therefore differ: the tool stays and the retry is offered as well.
test('a lost answer leaves the tools that a person had, a refusal takes them', async () => {
  const { result } = await use();
  areas.cash = new Error('RESULT_UNKNOWN');
  await act(async () => void result.current.probeAgain());
  expect(result.current.capabilities).toMatchObject({ cash: true, error: true });
  areas.cash = refused;
  await act(async () => void result.current.probeAgain());
  expect(result.current.capabilities).toMatchObject({ cash: false, error: true });
});

test('what an area offers comes later when its first answer got lost, and a refusal is not asked again', async () => {
  jest.mocked(readDriverContext).mockRejectedValueOnce(new Error('RESULT_UNKNOWN'));
  const { result } = await use();
  jest.mocked(readDriverContext).mockResolvedValue({ registrations: [{ status: 'approved' }] } as Drivers);
  expect(result.current.capabilities.driver).toBe(false);
  // The lost driver answer left the probe incomplete, so it is repeated without anybody asking.
  // Payroll and staff are still refused at that point, but a refusal counts as an answer, hence no
  // further probe in the next two minutes.
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  expect(result.current.capabilities).toMatchObject({ driver: true, loading: false });
  const probes = jest.mocked(readDriverContext).mock.calls.length;
  await act(() => jest.advanceTimersByTimeAsync(120_000));
  expect(readDriverContext).toHaveBeenCalledTimes(probes);
});

test('an area that the service lacks for good is asked for ever more rarely', async () => {
  // A failure to parse is no refusal, so the probe stays incomplete each time and keeps being
  // repeated.
  jest.mocked(readDriverContext).mockRejectedValue(new SyntaxError('Unexpected token <'));
  await use();
  await act(() => jest.advanceTimersByTimeAsync(3_600_000));
  const probes = jest.mocked(readDriverContext).mock.calls.length;
  // A steady pace of 30 seconds would make about 120 probes in this hour; between 11 and 19 shows
  // that the pauses grow without the asking coming to an end.
  expect(probes).toBeGreaterThan(10);
  expect(probes).toBeLessThan(20);
});

test('who was refused for want of a profile is let in once there is one', async () => {
  areas.cash = refused;
  const { result } = await use();
  areas.cash = stores;
  await act(async () => emitProfileCreated());
  expect(result.current.capabilities).toMatchObject({ cash: true, error: false });
});

test('nothing of one person is offered to the next', async () => {
  const { result, rerender } = await use();
  // Bruno's answer never comes, so any tool shown after the rerender could only be Anna's.
  areas.cash = new Promise(() => {});
  rerender({ who: 'bruno', openings: 0 });
  expect(result.current).toMatchObject({
    capabilities: { cash: false, delivery: false, loading: true },
    shopActor: undefined,
  });
});

// The age counts from the start of the last probe, and 30,000 ms is the first age that suffices.
// The opening at 29,999 ms is passed over, the one a millisecond later probes. `openings` has to
// change each time, since the hook's effect runs on its change and ignores 0.
test('the hub asks again half a minute after the last probe began, not before', async () => {
  const { rerender } = await use();
  const probes = () => jest.mocked(readDriverContext).mock.calls.length;
  await act(() => jest.advanceTimersByTimeAsync(29_999));
  rerender({ who: 'anna', openings: 1 });
  expect(probes()).toBe(1);
  await act(() => jest.advanceTimersByTimeAsync(1));
  await act(async () => rerender({ who: 'anna', openings: 2 }));
  expect(probes()).toBe(2);
});
