import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { CommandRules } from '#/core/kept/commandRun';
import { keptCommand } from '#/core/kept/keptCommand';
import { keptValue } from '#/core/kept/keptValue';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import type { Ended } from '#/core/screen/useReading';
import { setItem } from '#/platform/secureStorage';
import { keystore } from '#dev/testing/keystore';
import { Button } from './Button';
import { RecoveryCard } from './RecoveryCard';

type Shift = { requestKey: string; day: string };
const send = jest.fn<Promise<unknown>, [Shift]>();
const refresh = jest.fn<Promise<Ended>, []>();
let presses = 0;

type Rules = Partial<CommandRules<Shift, Shift, unknown>>;
type Props = { scope?: string; rules?: Rules; question?: { text: string; yes: string; no: string } };

/** A screen that asks for a shift. */
function Shifts({ scope = 'luca', rules, question }: Props) {
  const command = useKeptCommand<Shift, Shift, unknown>({
    store: keptCommand(
      keptValue<Shift>(`zefo.shift.${scope}`, { parse: JSON.parse, unreadable: 'stays' }),
      'OTHER',
    ),
    record: (shift) => shift,
    send,
    isFinal: (failure) => (failure as Error).message === 'TAKEN',
    message: (failure) => (failure as Error).message,
    refresh,
    ...rules,
  });
  const isOff = !command.ready || command.busy || command.pending !== null;
  const ask = () => void command.send({ requestKey: `key ${++presses}`, day: 'lunedì' });
  return (
    <>
      <Button disabled={isOff} message="Chiedi turno" onPress={ask} />
      <RecoveryCard command={command} name={command.pending?.day} question={question} />
    </>
  );
}

const settled = () => act(async () => {});
async function open(props: Props = {}) {
  render(<Shifts {...props} />);
  await settled();
}
async function press(name: string) {
  fireEvent.press(screen.getByText(name));
  await settled();
}
const sent = () => send.mock.calls.map(([{ requestKey }]) => requestKey);

beforeEach(() => {
  presses = 0;
  send.mockReset().mockResolvedValue('ok');
  refresh.mockReset().mockResolvedValue({});
});

test('a command without an answer stays, and goes again as it was', async () => {
  send.mockRejectedValueOnce(new Error('LOST'));
  await open();
  await press('Chiedi turno');
  screen.getByText('LOST');
  screen.getByText('lunedì');
  expect(screen.queryByText('Chiudi invio rifiutato')).toBeNull();
  await press('Chiedi turno');

  screen.unmount();
  await open();
  await press('Riprendi richiesta conservata');
  expect(sent()).toEqual(['key 1', 'key 1']);
  screen.getByText('Operazione confermata. Stato aggiornato.');
  expect([keystore.size, screen.queryByText('Operazione conservata')]).toEqual([0, null]);
});

test('a refused command is closed by the person, once the screen shows how things are', async () => {
  send.mockRejectedValueOnce(new Error('TAKEN'));
  await open({ question: { text: 'Chiudere?', yes: 'Sì', no: 'No' } });
  await press('Chiedi turno');
  await press('Riprendi richiesta conservata');
  expect(sent()).toEqual(['key 1']);

  refresh.mockResolvedValueOnce({ failure: new Error() });
  for (const answer of ['No', 'Sì']) {
    await press('Chiudi invio rifiutato');
    await press(answer);
    expect(keystore.size).toBe(1);
  }
  await press('Chiudi invio rifiutato');
  await press('Sì');
  expect(keystore.size).toBe(0);
  await press('Chiedi turno');
  expect(sent()).toEqual(['key 1', 'key 2']);
});

test('what was pressed is brought to its end though the person leaves, and told on their return', async () => {
  let answer = (_: unknown) => {};
  send.mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  await open();
  await press('Chiedi turno');
  screen.unmount();

  // Meanwhile another person's screen knows nothing of it.
  await open({ scope: 'anna' });
  expect(screen.queryByText('Operazione conservata')).toBeNull();
  screen.unmount();

  await open();
  expect(screen.getByText('Chiedi turno')).toBeDisabled();
  expect(screen.queryByText('Operazione conservata')).toBeNull();
  await act(async () => answer('ok'));
  screen.getByText('Operazione confermata. Stato aggiornato.');
  expect([refresh.mock.calls.length, keystore.size]).toEqual([1, 0]);
});

test('whoever leaves before the list was read again is not told to press a button there', async () => {
  let answer = (_: Ended) => {};
  refresh.mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const tell = jest.fn();
  await open({ rules: { tell } });
  await press('Chiedi turno');
  screen.unmount();
  await act(async () => answer({ failure: new Error() }));
  expect(tell.mock.calls).toMatchObject([[{ message: 'Operazione confermata. Stato aggiornato.' }, {}]]);
});

test('a member may drop a command of their own whenever they want; a refused one goes by itself', async () => {
  send.mockRejectedValueOnce(new Error('LOST')).mockRejectedValueOnce(new Error('TAKEN'));
  await open({ rules: { closing: 'any time', refused: 'goes' } });
  await press('Chiedi turno');
  refresh.mockClear();
  await press('Chiudi invio rifiutato');
  // It may have been carried out.
  expect([keystore.size, refresh.mock.calls.length]).toEqual([0, 1]);
  await press('Chiedi turno');
  screen.getByText('TAKEN');
  expect([keystore.size, screen.queryByText('Operazione conservata')]).toEqual([0, null]);
});

test('what can’t be read holds everything back, until the person has seen how things are and lets it go', async () => {
  keystore.set('zefo.shift.luca', '{');
  refresh.mockResolvedValueOnce({ failure: new Error() });
  await open();
  screen.getByText('INVALID_SAVED_COMMAND');
  await press('Chiedi turno');
  expect(screen.queryByText('Scarta richiesta')).toBeNull();
  await press('Riprova recupero');
  expect(keystore.get('zefo.shift.luca')).toBe('{');
  await press('Scarta richiesta');
  screen.getByText('Richiesta scartata. Verifica i dati aggiornati prima di riprovare.');
  await press('Chiedi turno');
  expect(sent()).toEqual(['key 1']);
});

test('a phone without room sends nothing, and says so', async () => {
  await open();
  jest.mocked(setItem).mockRejectedValueOnce(new Error('Could not encrypt the value'));
  await press('Chiedi turno');
  screen.getByText('Impossibile salvare la richiesta sul dispositivo. Nessun invio eseguito.');
  expect(sent()).toEqual([]);
  await press('Chiedi turno');
  expect(sent()).toEqual(['key 2']);
});
