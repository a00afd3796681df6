/*
 * Runs the driver chat panel against a simulated server and checks what goes over the line as well
 * as what is on the screen. Each test opens the panel through show(), plants faults on the
 * circuit, writes and sends, and then looks at the field, the bubbles or the recorded requests.
 * Most of it turns on the request key: a repeat of the same message has to carry the key of the
 * first try, and a new message a fresh one. A planted fault has to stand before the request that
 * it is meant for.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { encodeJpeg, pickPicture } from '#/platform/pictures';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { pizzeria } from '#dev/circuit/town/stores';
import { open, press, settled, write } from '#dev/testing/screen';
import { DriverChatPanel } from './DriverChatPanel';

// Jest lifts this above the imports, so the panel gets the mocked picture functions too and no
// real picker opens.
jest.mock('#/platform/pictures');

const none = () => {};

/**
 * Karim is the driver of the conversation on both sides; only the account that is signed in
 * changes. The panel reads as soon as it opens, so a test whose first reading must fail passes a
 * circuit that already has the fault.
 */
function show(side: 'driver' | 'pv', circuit = createCircuit()) {
  const { userId } = circuit.person('Karim Benali');
  open(
    (account) => (
      <DriverChatPanel
        driverName="Karim Benali"
        driverUserId={userId}
        merchantId={pizzeria.id}
        onClose={none}
        scope={account}
        side={side}
        title="Chat"
      />
    ),
    side === 'driver' ? 'Karim Benali' : 'Marco Esposito',
    circuit,
  );
  return circuit;
}

/**
 * Requests without a body become {} and drop out at the filter. A command without a key still
 * leaves an entry, so the length also counts actions of which only the number matters, such as
 * "list".
 */
const keysOf = ({ requests }: ReturnType<typeof createCircuit>, action: string) =>
  requests
    .map(({ text }) => (text ? JSON.parse(text) : {}))
    .filter((command) => command.action === action)
    .map(({ requestKey }) => requestKey);

const message = 'Scrivi un messaggio';

// One press makes up to two tries. Round one loses both (2 requests), round two loses one answer
// and gets through on the second try (2), round three loses both (2), round four needs one: 7 in
// all. The space after "Arrivo" doesn't make it another message, so the first four share a key.
// Once that has arrived, the same word is a new message.
test('a message without an answer goes again under its key, and another one under another', async () => {
  const circuit = show('driver');
  for (const [text, ...faults] of [
    ['Arrivo', 'unreachable', 'unreachable'],
    // Only the answer gets lost, and the conversation can't be read after it.
    ['Arrivo ', 'lost'],
    ['Arrivo', 'unreachable', 'unreachable'],
    ['Arrivo tra poco'],
  ] as const) {
    for (const kind of faults) circuit.fail({ action: 'send', kind });
    // Without this the conversation could show that the message is there; now only the second try
    // under the same key can settle it.
    if (faults[0] === 'lost') circuit.fail({ action: 'list', kind: 'unreachable' });
    await write(message, text);
    await press('Invia');
    const open = 'Esito non ricevuto. Controlla la conversazione prima di ripetere.';
    // Two faults use up both tries and leave the outcome open; with one or none the message
    // arrives and the field empties.
    if (faults.length > 1) await screen.findByText(open);
    else await waitFor(() => expect(screen.getByLabelText(message).props.value).toBe(''));
  }
  await screen.findByText('Arrivo tra poco');
  // Round two left one bubble although it was sent twice, and round three never reached the
  // server.
  expect(screen.getAllByText('Arrivo')).toHaveLength(1);
  const keys = keysOf(circuit, 'send');
  // Picks the entries 0, 4 and 6, where each message begins.
  const [first, , , , second, , third] = keys;
  expect(keys).toEqual([first, first, first, first, second, second, third]);
  // The comparison above would also hold if all three keys were equal.
  expect(new Set(keys).size).toBe(3);
});

// Both answers get lost but the messages arrive, so here it is the conversation that tells of it.
test('a message that arrived without an answer leaves the field, and the same words go out anew', async () => {
  const circuit = show('driver');
  await settled();
  for (const kind of ['lost', 'lost'] as const) circuit.fail({ action: 'send', kind });
  await write(message, 'Ok');
  await press('Invia');
  await waitFor(() => expect(screen.getByLabelText(message).props.value).toBe(''));
  expect(screen.queryByText(/^Esito non ricevuto/)).toBeNull();
  await write(message, 'Ok');
  await press('Invia');
  await waitFor(() => expect(screen.getAllByText('Ok')).toHaveLength(2));
});

// The opening reading fails, so there is no earlier conversation to compare with. Emptying the
// field in between is what makes the second "Ok" a message of its own.
test('the same words written anew go out anew, though nobody could tell whether the first ones arrived', async () => {
  const circuit = createCircuit();
  circuit.fail({ action: 'list', kind: 'unreachable' });
  show('driver', circuit);
  await settled();
  for (const kind of ['lost', 'lost'] as const) circuit.fail({ action: 'send', kind });
  await write(message, 'Ok');
  await press('Invia');
  await screen.findByText('Ok');
  await write(message, '');
  await write(message, 'Ok');
  await press('Invia');
  await waitFor(() => expect(screen.getAllByText('Ok')).toHaveLength(2));
});

// The alert has to speak of the reading, not of the sending, which went well.
test('a message that has arrived is not called failed where the conversation can’t be read', async () => {
  const circuit = createCircuit();
  for (let readings = 0; readings < 2; readings++) circuit.fail({ action: 'list', kind: 'unreachable' });
  show('driver', circuit);
  await settled();
  await write(message, 'Arrivo');
  await press('Invia');
  await waitFor(() => expect(screen.getByLabelText(message).props.value).toBe(''));
  expect(screen.getByRole('alert')).toHaveTextContent(/^Dati non disponibili/);
});

test('whoever leaves while a message goes out reads no answer to it', async () => {
  const circuit = show('driver');
  await settled();
  // The promise's executor runs at once, so this holds the real resolve before the fault is
  // planted.
  let arrive = () => {};
  const until = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  circuit.fail({ action: 'send', kind: 'late', until });
  await write(message, 'Arrivo');
  await press('Invia');
  screen.unmount();
  // Counted after the unmount and before the answer is let through, so any further reading would
  // come from the closed panel.
  const readings = keysOf(circuit, 'list').length;
  arrive();
  for (let turns = 0; turns < 10; turns++) await settled();
  expect(keysOf(circuit, 'list')).toHaveLength(readings);
});

test('the store answers with a quick reply and a photo, and reads who wrote', async () => {
  jest.mocked(pickPicture).mockResolvedValue({ uri: 'file:///foto.jpg', width: 4000, height: 3000 });
  const jpeg = (base64: string) => ({ uri: 'file:///piccola.jpg', width: 1280, height: 960, base64 });
  // 520,001 characters, which the panel must refuse before anything is sent. It holds for one call
  // only; the second photo gets the small picture set below.
  jest.mocked(encodeJpeg).mockResolvedValueOnce(jpeg('/9j/'.padEnd(520_001, 'A')));
  const circuit = show('pv');
  await screen.findAllByText('Karim Benali');
  await press('Invia una foto');
  expect(await screen.findByText('Foto troppo grande, scegline una più leggera.')).toBeOnTheScreen();
  expect(keysOf(circuit, 'sendPhoto')).toEqual([]);

  jest.mocked(encodeJpeg).mockResolvedValue(jpeg('/9j/AAAA'));
  await press('Invia una foto');
  expect(await screen.findByLabelText('Foto')).toBeOnTheScreen();
  expect(screen.queryByText('📷 Foto')).toBeNull();
  expect(encodeJpeg).toHaveBeenLastCalledWith('file:///foto.jpg', { quality: 0.6, width: 1280 });

  // A quick reply only fills the field, so a single "send" is expected after both presses. The
  // photo went out as "sendPhoto" and isn't counted.
  await press('Ordine pronto, puoi passare a ritirarlo.');
  await press('Invia');
  await settled();
  expect(keysOf(circuit, 'send')).toHaveLength(1);
});
