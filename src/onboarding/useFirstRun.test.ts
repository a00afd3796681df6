/*
 * Runs the first-run hook against a simulated circuit and an in-memory keystore, to see when a
 * person is let in, when the welcome is needed and what the phone remembers. `start` prepares both
 * before it renders the hook, and hands back the circuit, the hook's result and the key under
 * which that identity would be remembered.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import type { Fault } from '#dev/circuit/machine/faults';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { keystore } from '#dev/testing/keystore';
import { useFirstRun } from './useFirstRun';

/** "a|b" as the app stores it is 617c62. */
const keyOf = (text: string) => `zefo.linked.${Buffer.from(text).toString('hex')}`;

function start(name: string, { isKnown = false, fault }: { isKnown?: boolean; fault?: Fault } = {}) {
  const circuit = createCircuit();
  if (fault) circuit.fail(fault);
  const { origin, getToken } = signedIn(circuit, name);
  const { subject } = circuit.person(name);
  const key = keyOf(`${origin}|${subject}`);
  // Must be stored before the hook renders, since its probe reads the key before it asks the
  // service.
  if (isKnown) keystore.set(key, '1');
  const { result } = renderHook(() => useFirstRun(origin, getToken, subject, true));
  return { circuit, result, key };
}

test('a linked identity is remembered, one without a profile needs the welcome', async () => {
  const linked = start('Giulia Ferrari');
  expect(linked.result.current.state).toBe('unknown');
  await waitFor(() => expect(linked.result.current.state).toBe('done'));
  expect(keystore.get(linked.key)).toBe('1');

  const newcomer = start('Davide Conti');
  await waitFor(() => expect(newcomer.result.current.state).toBe('needs'));
  // The need for a welcome isn't stored, so a later start would ask the service again.
  expect(keystore.has(newcomer.key)).toBe(false);
  act(() => newcomer.result.current.finish());
  expect(newcomer.result.current.state).toBe('done');
  expect(keystore.get(newcomer.key)).toBe('1');
});

test('who is remembered is let in without asking', async () => {
  const { circuit, result } = start('Davide Conti', { isKnown: true });
  await waitFor(() => expect(result.current.state).toBe('done'));
  // An empty request list shows that the stored flag alone decided. Without it this person would
  // get "needs", as in the test above.
  expect(circuit.requests).toEqual([]);
});

test.each<Fault>([
  { kind: 'refused', status: 503, code: 'SERVICE_UNAVAILABLE' },
  { kind: 'malformed' },
  { kind: 'unreachable' },
])('a failing probe locks nobody out, and is not remembered: %j', async (fault) => {
  const { result } = start('Davide Conti', { fault });
  await waitFor(() => expect(result.current.state).toBe('done'));
  // Counts the whole keystore, so an entry left under another key would fail the test too.
  expect(keystore.size).toBe(0);
});

test('a probe without an answer ends after 15 seconds', async () => {
  jest.useFakeTimers();
  // A token that never comes stalls the probe before any request, which leaves the time limit as
  // the only way out.
  const never = () => new Promise<string>(() => {});
  const { result } = renderHook(() => useFirstRun('https://circuit.zefo.test', never, 'zefo|1', true));
  // The async form also lets pending promises run between timers. One millisecond short of 15,000
  // the state is still open, and the next one turns the timeout into "done".
  await act(() => jest.advanceTimersByTimeAsync(14_999));
  expect(result.current.state).toBe('unknown');
  await act(() => jest.advanceTimersByTimeAsync(1));
  expect(result.current.state).toBe('done');
  jest.useRealTimers();
});
