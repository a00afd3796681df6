import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from '#/platform/alert';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press, write } from '#dev/testing/screen';
import { storeRequest } from '../../storeRequest';
import { PVReservationPanel } from './PVReservationPanel';
import { PVRoomPanel } from './PVRoomPanel';
import { reservedAt } from './reservations';
import { partySize, readRoom, roomOverview } from './room';

test('a record that can’t be read hides itself, a missing list is empty', () => {
  const table = { id: 'a', room_id: 'r', table_number: 4, capacity: 2, is_available: true };
  const room = roomOverview({ rooms: [{ id: 'r', name: 'Sala' }, { id: 7 }], tables: [table, null] });
  expect(room).toEqual({
    rooms: [{ id: 'r', name: 'Sala' }],
    tables: [table],
    sessions: [],
    reservations: [],
  });
  expect(() => roomOverview({ rooms: 'Sala' })).toThrow('SERVICE_UNAVAILABLE');
});

test.each([
  ['2026-03-10', '19:30', true],
  ['2026-02-31', '19:30', false],
  ['2026-03-10', '24:00', false],
  ['2026-03-10', '7:30', false],
  ['10/03/2025', '19:30', false],
])('%s %s is a moment: %s', (day, time, isMoment) => {
  expect(reservedAt(day, time)?.getTime()).toBe(
    isMoment ? new Date(2026, 2, 10, 19, 30).getTime() : undefined,
  );
});

test('a party is a whole number of guests', () => {
  expect(['2', ' 12 ', '', '0', '2.5', '1e3'].map(partySize)).toEqual([2, 12, null, null, null, null]);
});

const storeOf = (circuit: ReturnType<typeof createCircuit>) => shopsOf(circuit)[0]?.id as string;

test('a party sits down at two tables and leaves them', async () => {
  const circuit = createCircuit();
  open((account) => <PVRoomPanel {...account} storeId={storeOf(circuit)} />, 'Marco Esposito', circuit);
  await press('4, 4 posti');
  await press('3, 4 posti');
  await screen.findByText(/4 \+ 3/);
  await write('Ospiti', '0');
  await press('Apri sessione');
  await screen.findByText('Seleziona almeno un tavolo e indica il numero di ospiti.');
  await write('Ospiti', '7');
  await press('Apri sessione');
  await screen.findByText('7 ospiti · In corso');
  await screen.findByLabelText('4, Occupato');
  circuit.fail({ action: 'roomOverview', kind: 'unreachable' });
  await press('Chiudi');
  await screen.findByText(/^Operazione confermata. L’elenco non è aggiornato/);
  await press('Aggiorna');
  await screen.findByLabelText('4, 4 posti');
  expect(screen.queryByText(/^Operazione confermata/)).toBeNull();
});

test.each([
  ['TABLE_OCCUPIED', undefined, 'TABLE_OCCUPIED'],
  ['no answer', 'unreachable', /./],
] as const)(
  'a table that another phone has just taken is let go after %s, and the next one can be opened',
  async (_, kind, said) => {
    const circuit = createCircuit();
    const storeId = storeOf(circuit);
    const { account } = open((own) => <PVRoomPanel {...own} storeId={storeId} />, 'Marco Esposito', circuit);
    await press('4, 4 posti');
    const phone = { ...account, storeId };
    const { tables } = await readRoom(phone, new AbortController().signal);
    const table = tables.find(({ table_number: number }) => String(number) === '4');
    const other = { tableIds: [table?.id], numGuests: 2, customerName: 'Anna' };
    await storeRequest(phone, 'openTableSession', other);
    if (kind) circuit.fail({ action: 'openTableSession', kind });
    await press('Apri sessione');
    expect(await screen.findByRole('alert')).toHaveTextContent(said);
    await screen.findByLabelText('4, Occupato');
    await press('3, 4 posti');
    await press('Apri sessione');
    await screen.findByLabelText('3, Occupato');
  },
);

test('a guest reserves, arrives and leaves; a refusal keeps what was typed', async () => {
  const circuit = createCircuit();
  open(
    (account) => <PVReservationPanel {...account} storeId={storeOf(circuit)} />,
    'Marco Esposito',
    circuit,
  );
  await write('Nome cliente', ' Anna ');
  await press('Conferma prenotazione');
  await screen.findByText('Completa nome, telefono, data, ora e numero ospiti.');
  await write('Telefono', '0470 1');
  await write('Data', '2099-03-10');
  circuit.fail({ action: 'createReservation', kind: 'refused', status: 409, code: 'TABLE_ALREADY_RESERVED' });
  await press('Conferma prenotazione');
  await screen.findByText('TABLE_ALREADY_RESERVED');
  await press('Conferma prenotazione');
  await screen.findByText('Anna · 2');
  expect(screen.getByLabelText('Nome cliente').props.value).toBe('');
  await press('Conferma prenotazione');
  await screen.findByText('Prenotazione confermata: Anna.');
  expect(screen.queryByText(/^Completa nome/)).toBeNull();

  await write('Nome cliente', 'Bruno');
  await write('Telefono', '0470 2');
  circuit.fail({ action: 'createReservation', kind: 'lost' });
  await press('Conferma prenotazione');
  await screen.findByText('Prenotazione confermata: Bruno.');

  // The last of the list.
  await press('Arrivato');
  expect(screen.queryByText(/^Prenotazione confermata/)).toBeNull();
  await press('Completa');
  expect(screen.queryByText('Bruno · 2')).toBeNull();
});

test('the next guest’s name can be typed while the last reservation is on its way', async () => {
  const circuit = createCircuit();
  open((own) => <PVReservationPanel {...own} storeId={storeOf(circuit)} />, 'Marco Esposito', circuit);
  await write('Nome cliente', 'Anna');
  await write('Telefono', '0470 1');
  await write('Data', '2099-03-10');
  fireEvent.press(screen.getByText('Conferma prenotazione'));
  await write('Nome cliente', 'Bruno');
  await screen.findByText('Prenotazione confermata: Anna.');
  expect(screen.getByLabelText('Nome cliente').props.value).toBe('Bruno');
});

test('a reservation whose answer was lost is in the list before it could be made again', async () => {
  const circuit = createCircuit();
  // Also where there was no list so far.
  circuit.fail({ action: 'roomOverview', kind: 'unreachable' });
  open((own) => <PVReservationPanel {...own} storeId={storeOf(circuit)} />, 'Marco Esposito', circuit);
  await write('Nome cliente', 'Anna');
  await write('Telefono', '0470 1');
  await write('Data', '2099-03-10');
  circuit.fail({ action: 'createReservation', kind: 'lost' });
  await press('Conferma prenotazione');
  await waitFor(() => expect(canPress('Conferma prenotazione')).toBe(true));
  expect(screen.getByText('Anna · 2')).toBeTruthy();
});

test('a reservation is not made twice where neither its answer nor the list came', async () => {
  const circuit = createCircuit();
  open((own) => <PVReservationPanel {...own} storeId={storeOf(circuit)} />, 'Marco Esposito', circuit);
  await write('Nome cliente', 'Anna');
  await write('Telefono', '0470 1');
  await write('Data', '2099-03-10');
  circuit.fail({ action: 'createReservation', kind: 'lost' });
  circuit.fail({ action: 'roomOverview', kind: 'unreachable' });
  await press('Conferma prenotazione');
  await screen.findByRole('alert');
  await press('Conferma prenotazione');
  await screen.findByText('Prenotazione confermata: Anna.');
  expect(screen.getAllByText('Anna · 2')).toHaveLength(1);
});

test('no refusal passes for a success since the same guest has reserved before, or is expected no more', async () => {
  const circuit = createCircuit();
  const storeId = storeOf(circuit);
  const { account } = open(
    (own) => <PVReservationPanel {...own} storeId={storeId} />,
    'Marco Esposito',
    circuit,
  );
  async function reserve(guests: string) {
    await write('Nome cliente', 'Anna');
    await write('Telefono', '0470 1');
    await write('Data', '2099-03-10');
    await write('Ospiti', guests);
    await press('8 · 2');
    await press('Conferma prenotazione');
  }
  await reserve('2');
  await screen.findByText('Prenotazione confermata: Anna.');
  await reserve('3');
  await screen.findByText('TABLE_ALREADY_RESERVED');
  expect(screen.queryByText(/^Prenotazione confermata/)).toBeNull();

  const phone = { ...account, storeId };
  const { reservations } = await readRoom(phone);
  const reservationId = reservations.at(-1)?.id;
  await storeRequest(phone, 'reservationStatus', { reservationId, status: 'cancelled' });
  // The last of the list.
  await press('Arrivato');
  await screen.findByText('STATE_CONFLICT');
  expect(screen.queryByText('Anna · 2')).toBeNull();
});

test('a double tap cancels one reservation, not the next one too', async () => {
  const circuit = createCircuit();
  open(
    (account) => <PVReservationPanel {...account} storeId={storeOf(circuit)} />,
    'Marco Esposito',
    circuit,
  );
  await screen.findAllByText('Annulla');
  const expected = screen.getAllByText('Annulla').length;
  expect(expected).toBeGreaterThan(1);
  const ask = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  await press('Annulla');
  expect(screen.getAllByText('Annulla')).toHaveLength(expected);
  act(() => ask.mock.lastCall?.[2]?.[1]?.onPress?.());
  await waitFor(() => expect(screen.getAllByText('Annulla')).toHaveLength(expected - 1));
  expect(canPress('Annulla')).toBe(false);
});
