/*
 * Plays the support desk against a simulated circuit and checks both the screen and the
 * conversation as the customer has it. Failures are queued with circuit.fail before the press that
 * makes the call, so the order of the lines matters. Most of the tests turn on one question: what
 * became of a command whose answer was lost or late, and whether the words written for it are
 * kept, cleared or sent twice.
 */
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { Back, backTable } from '#/ui/NativeBack';
import { requestsOf } from '#dev/circuit/areas/member/support';
import type { Circuit } from '#dev/circuit/machine/call';
import { canPress, open, press, write } from '#dev/testing/screen';
import { SupportAdmin } from './SupportAdmin';

jest.mock('#/platform/toast');

/**
 * Every test here opens its conversation by pressing this text in the list.
 */
const waiting = 'Il trasferimento non arriva';

/** The next answer gets through, but no word of it comes back, and the conversation can't be looked at either. */
function loseAnswer(circuit: Circuit) {
  // Both attempts of one press have to be lost. The thread must fail too, or the answer would be
  // found there and no unknown result reported, as the second test shows.
  for (const _ of ['first', 'second']) circuit.fail({ action: 'reply', kind: 'lost' });
  circuit.fail({ action: 'thread', kind: 'refused', status: 503 });
}

test('a customer gets one answer, however often it was sent, and never sees a note', async () => {
  const { circuit } = open((account) => <SupportAdmin {...account} />, 'Chiara Romano');
  // The customer's side comes from the circuit and not from the screen, so a note that reached it
  // would be seen.
  const [request] = requestsOf(circuit.person('Luca Moretti'), circuit);
  await press(waiting);
  await write('Risposta al cliente', 'Il trasferimento è partito.');
  loseAnswer(circuit);
  await press('Invia risposta');
  await screen.findByText('Esito non ricevuto. Controlla la conversazione prima di ripetere.');
  // Writing a note in between must not turn the waiting answer into a new one: the next press
  // repeats the same reply.
  await write('Nota interna', 'Controllare');
  // It was applied. The thread can't be read again after the second attempt, and the answer is still not lost.
  circuit.fail({ action: 'thread', kind: 'refused', status: 503 });
  await press('Invia risposta');
  await screen.findByText('Messaggi non disponibili.');
  expect(screen.getByLabelText('Risposta al cliente').props.value).toBe('');
  await press('Riprova');
  expect(await screen.findAllByText('Il trasferimento è partito.')).toHaveLength(1);

  await write('Nota interna', 'Controllare domani');
  await press('Salva nota');
  await screen.findByText(/^Nota interna \(solo staff\) · /);
  expect(request?.items.map(({ content }) => content)).not.toContain('Controllare domani');
  // The check above catches a leaked note; the count catches a second copy of the answer as well.
  expect(request?.items).toHaveLength(2);
});

test('an answer that stands in the conversation is not asked for again', async () => {
  const { circuit } = open((account) => <SupportAdmin {...account} />, 'Chiara Romano');
  await press(waiting);
  await write('Risposta al cliente', 'Ecco.');
  // Unlike in loseAnswer, the thread stays readable, so the lost reply is found there and the box
  // is emptied.
  for (const _ of ['first', 'second']) circuit.fail({ action: 'reply', kind: 'lost' });
  await press('Invia risposta');
  await screen.findByText('Ecco.');
  await waitFor(() => expect(screen.getByLabelText('Risposta al cliente').props.value).toBe(''));
  expect(screen.queryByText(/^Esito non ricevuto/)).toBeNull();
});

test('the same words written anew are another answer, whatever became of the first', async () => {
  const { circuit } = open((account) => <SupportAdmin {...account} />, 'Chiara Romano');
  await press(waiting);
  loseAnswer(circuit);
  // loseAnswer refuses the thread once, for the check after the lost reply. This second refusal
  // keeps it unreadable afterwards, so that Riprova is there to press.
  circuit.fail({ action: 'thread', kind: 'refused', status: 503 });
  await write('Risposta al cliente', 'Ecco.');
  await press('Invia risposta');
  await screen.findByText(/^Esito non ricevuto/);
  await press('Riprova');
  // Emptying the box is what makes the same words a new answer. In the first test the text was
  // left alone, and the repeat counted as the same one.
  await write('Risposta al cliente', '');
  await write('Risposta al cliente', 'Ecco.');
  await press('Invia risposta');
  await waitFor(() => expect(screen.getAllByText('Ecco.')).toHaveLength(2));
});

test('what is written to one customer stands in their conversation alone', async () => {
  open((account) => <SupportAdmin {...account} />, 'Chiara Romano');
  const box = (label: string) => screen.getByLabelText(label).props.value;
  await press(waiting);
  await write('Risposta al cliente', 'Il suo IBAN è sbagliato.');
  await write('Nota interna', 'Chiamare la banca');
  await press('‹ Conversazioni');
  await press('Punti della cena non accreditati');
  // Drafts are kept by conversation: another one starts empty, and the first has its reply back on
  // return.
  expect([box('Risposta al cliente'), box('Nota interna')]).toEqual(['', '']);
  await press('‹ Conversazioni');
  await press(waiting);
  expect(box('Risposta al cliente')).toBe('Il suo IBAN è sbagliato.');
});

test('a closed conversation is opened again before it is answered', async () => {
  const { circuit } = open((account) => <SupportAdmin {...account} />, 'Chiara Romano');
  await press(waiting);
  await press('Chiusa');
  // Blanks alone don't count as an answer, because the button looks at the trimmed text.
  await write('Risposta al cliente', '  ');
  expect(canPress('Invia risposta')).toBe(false);
  await write('Risposta al cliente', 'Eccoci.');
  await press('Invia risposta');
  await screen.findByText('La conversazione è chiusa o risolta: riaprila prima di rispondere.');
  await press('In corso');
  // Nothing is typed again: the refused answer is still in its box.
  await press('Invia risposta');
  await screen.findByText('Eccoci.');
  expect(requestsOf(circuit.person('Luca Moretti'), circuit)[0]?.status).toBe('waiting_customer');
});

test('nothing is said against a state that the conversation has by now', async () => {
  const { circuit } = open((account) => <SupportAdmin {...account} />, 'Chiara Romano');
  await press(waiting);
  // The change is applied although both answers are lost, so the selected chip is the outcome and
  // no message appears.
  for (const _ of ['first', 'second']) circuit.fail({ action: 'setStatus', kind: 'lost' });
  await press('Chiusa');
  await screen.findByRole('button', { name: 'Chiusa', selected: true });
  expect(screen.queryByText(/^Esito non ricevuto/)).toBeNull();
});

test('who leaves is asked about an answer until that is on its way, and finds it in the conversation', async () => {
  const back = backTable();
  const { account, circuit } = open(
    (account) => (
      <Back value={back}>
        <SupportAdmin {...account} />
      </Back>
    ),
    'Chiara Romano',
  );
  await press(waiting);
  await write('Risposta al cliente', 'Il trasferimento è partito.');
  circuit.fail({ action: 'setPriority', kind: 'late', milliseconds: 100 });
  await press('Alta');
  // The draft still holds the user back while another command is running; only sending the reply
  // itself ends that.
  act(() => expect(back.ask()).toBe(true));
  circuit.fail({ action: 'reply', kind: 'late', milliseconds: 500 });
  await press('Invia risposta');
  expect(back.ask()).toBe(false);
  screen.unmount();
  render(<SupportAdmin {...account} />);
  await press(waiting);
  // The first screen was gone before the reply's 500 ms were over, so the wait is longer here.
  await screen.findByText('Il trasferimento è partito.', {}, { timeout: 3_000 });
});
