import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { Ended } from '#/core/screen/useReading';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { readSchedulingContext, type SchedulingScope } from './scheduling';
import type { SchedulingCommand } from './schedulingCommands';
import { schedulingCommandStore, useSchedulingCommand } from './useSchedulingCommand';

jest.mock('#/platform/files');

const now = Date.parse('2027-01-06T09:00:00Z');

async function marco() {
  const circuit = createCircuit({ now: () => now });
  const { origin, actorId, getToken } = signedIn(circuit, 'Marco Esposito');
  const { schedulingMerchants } = await readSchedulingContext(origin, getToken);
  const merchantId = schedulingMerchants[0]?.id ?? '';
  const scope: SchedulingScope = { origin, actorId, merchantId, profileId: null, mode: 'manager' };
  const refresh = jest.fn<Promise<Ended>, []>(async () => ({}));
  const opened = () => renderHook(() => useSchedulingCommand(scope, getToken, refresh, () => {}));
  const offer = (date: string): SchedulingCommand => ({
    action: 'createOpenShift',
    merchantId,
    requestKey: crypto.randomUUID(),
    expectedRevision: '0',
    fields: {
      date,
      start: '18:00',
      end: '23:00',
      role: 'cuoco',
      urgency: 'high',
      capacity: 1,
      offeredRateMinor: 1300,
      description: '',
    },
  });
  const sent = () =>
    circuit.requests.map(({ text }) => JSON.parse(text)).filter(({ action }) => action === 'createOpenShift');
  return { circuit, scope, refresh, opened, offer, sent };
}

test('a command whose answer was lost goes again under its key, from another screen too', async () => {
  const { circuit, scope, opened, offer, sent } = await marco();
  const first = opened();
  await waitFor(() => expect(first.result.current.ready).toBe(true));
  circuit.fail({ action: 'createOpenShift', kind: 'lost' });
  await act(async () => void (await first.result.current.send(offer('2027-01-13'), 'Pubblica offerta')));
  first.unmount();
  const self = schedulingCommandStore({ ...scope, mode: 'self', profileId: crypto.randomUUID() });
  await expect(self.restore()).resolves.toBeNull();

  const { result } = opened();
  await waitFor(() => expect(result.current.pending?.label).toBe('Pubblica offerta'));
  await act(async () => void (await result.current.send(offer('2027-01-14'))));
  expect(result.current).toMatchObject({
    pending: null,
    confirmed: true,
    message: 'Operazione confermata. Stato aggiornato.',
  });
  expect(sent().map(({ fields }) => fields.date)).toEqual(['2027-01-13', '2027-01-13']);
  expect(new Set(sent().map(({ requestKey }) => requestKey)).size).toBe(1);
});

test('a refused command stays until the data were read again, from another screen too', async () => {
  const { refresh, opened, offer } = await marco();
  const first = opened();
  await waitFor(() => expect(first.result.current.ready).toBe(true));
  await act(async () => void (await first.result.current.send(offer('2027-01-05'))));
  first.unmount();
  const { result } = opened();
  await act(async () => {});
  expect(result.current).toMatchObject({ rejected: true, message: 'Il turno deve iniziare nel futuro.' });

  refresh.mockResolvedValueOnce({ failure: new Error() });
  await act(async () => void (await result.current.dismiss()));
  expect(result.current.pending).not.toBeNull();
  await act(async () => void (await result.current.dismiss()));
  expect(result.current).toMatchObject({ pending: null, rejected: false });
});
