/*
 * Drives the support panel against a simulated service and checks what becomes of a command whose
 * answer is lost, refused or late. The panel tests queue failures with circuit.fail before the
 * press that meets them, then look at the screen, the requests sent and the keystore. The last two
 * tests leave the screen out and give replies and commands straight to the checks of support.ts.
 */
import { act, screen } from '@testing-library/react-native';
import { Back, backTable } from '#/ui/NativeBack';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { keystore } from '#dev/testing/keystore';
import { failuresOnMutations } from '#dev/testing/mutations';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { SupportChatPanel } from './SupportChatPanel';
import { readSupportList, readSupportThread, supportCommand, validateSupportThread } from './support';

jest.mock('#/platform/toast');

const openSupport = () =>
  open((account) => <SupportChatPanel {...account} onClose={jest.fn()} onHistory={jest.fn()} />);

test('a message whose answer is lost stays locked until it is sent again or discarded', async () => {
  const { circuit } = openSupport();
  // Gives the raw request texts of one action, so that comparing them also compares the requestKey
  // inside.
  const sent = (action: string) =>
    circuit.requests.filter(({ text }) => text.includes(`"${action}"`)).map(({ text }) => text);
  await press(/^Manca una bibita/);
  expect(sent('markRead')).toHaveLength(1);

  await write('Scrivi un messaggio', ' In punti, grazie. ');
  // Two losses are needed, because useSupport wraps the sending in sentOnceMore: after a single
  // one, the second attempt could still succeed.
  circuit.fail({ path: 'personal-support', kind: 'lost' });
  circuit.fail({ path: 'personal-support', kind: 'lost' });
  await press('Invia');
  expect(screen.getByLabelText('Scrivi un messaggio').props).toMatchObject({ editable: false });
  expect([canPress('Invia'), canPress('Chiudi chat')]).toEqual([false, false]);
  await press('Riprova l’invio');
  // The attempts must carry the same text, key included; a new key would make the retry a
  // different request.
  expect(new Set(sent('send')).size).toBe(1);
  expect(screen.getAllByText('In punti, grazie.')).toHaveLength(1);
  expect(screen.getByLabelText('Scrivi un messaggio').props.value).toBe('');

  await write('Scrivi un messaggio', 'Altro');
  // This code is not final for useSupport, so the command stays in the keystore until Scarta is
  // pressed.
  circuit.fail({
    path: 'personal-support',
    kind: 'refused',
    status: 404,
    code: 'PERSONAL_SUPPORT_UNAVAILABLE',
  });
  await press('Invia');
  screen.getByText(/L’operazione è salvata sul telefono\.$/);
  expect(keystore.size).toBe(1);
  await press('Scarta');
  expect(keystore.size).toBe(0);
  expect(canPress('Invia')).toBe(true);
});

test('a new request that could not be read yet counts as made, and can be read again there', async () => {
  const { circuit } = openSupport();
  await press('Nuova richiesta');
  await write('Oggetto', 'Punti mancanti');
  // The command goes to personal-support and succeeds; these refusals of /me hit the readings that
  // follow it.
  for (let reading = 0; reading < 2; reading++) circuit.fail({ path: '/me', kind: 'refused', status: 503 });
  await press('Crea richiesta');
  screen.getByText(/^Operazione confermata\./);
  expect(screen.queryByText(/^Dati non disponibili/)).toBeNull();
  await press('Aggiorna');
  screen.getByText('Punti mancanti');
  expect(screen.queryByText(/^Operazione confermata\./)).toBeNull();
});

test('why a request was not made is said where it was written', async () => {
  const { circuit } = openSupport();
  await press('Nuova richiesta');
  await write('Oggetto', 'Punti mancanti');
  circuit.fail({ path: 'personal-support', kind: 'refused', status: 409, code: 'SUPPORT_CLOSED' });
  await press('Crea richiesta');
  screen.getByRole('alert');
  await press('‹ Supporto');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('only what was neither sent nor kept, nor written in a closed chat, counts as unsaved', async () => {
  const back = backTable();
  const onClose = jest.fn();
  const { circuit } = open((account) => (
    <Back value={back}>
      <SupportChatPanel {...account} onClose={onClose} onHistory={jest.fn()} />
    </Back>
  ));
  await press(/^Manca una bibita/);
  await write('Scrivi un messaggio', 'Grazie');
  act(() => expect(back.ask()).toBe(true));
  circuit.fail({ path: '/me', kind: 'late', milliseconds: 200 });
  await press('Invia');
  await settled();
  expect(back.ask()).toBe(false);
  await write('Scrivi un messaggio', 'Altro');
  // Closing empties what was typed in that conversation, so Altro no longer counts as unsent.
  await press('Chiudi chat');
  await press('Nuova richiesta');
  // The trailing space matters: unsent trims the draft before looking for it among the values of
  // the kept command.
  await write('Oggetto', 'Punti mancanti ');
  circuit.fail({ path: 'personal-support', kind: 'lost' });
  circuit.fail({ path: 'personal-support', kind: 'lost' });
  await press('Crea richiesta');
  // The first back leaves the form for the list; the second closes the panel, as the request is
  // kept and nothing is unsaved.
  act(() => back.press());
  expect(onClose).not.toHaveBeenCalled();
  act(() => back.press());
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('replies are taken whole or not at all', async () => {
  const account = signedIn(createCircuit(), 'Giulia Ferrari');
  const { signal } = new AbortController();
  const { items } = await readSupportList(account.origin, account.getToken, signal);
  const [{ id } = { id: '' }] = items;
  const thread = await readSupportThread(account.origin, account.getToken, signal, id);
  // canReply stays as it was while the status becomes resolved, and the check wants the two to
  // agree.
  expect(() => validateSupportThread({ ...thread, status: 'resolved' })).toThrow('INVALID_SUPPORT_RESPONSE');
  expect(failuresOnMutations(thread, validateSupportThread)).toEqual(['Error: INVALID_SUPPORT_RESPONSE']);
});

const key = '5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05';
const creation = { requestKey: key, action: 'create', subject: 'Punti' };
const about = { requestKey: key, conversationId: key };

// The first item says whether the command is sound. An order with a merchantId and a close with a
// rating fail for the extra field, 4.5 for not being whole, and 4001 characters for being one too
// many.
test.each([
  [true, { ...creation, type: 'pv_specific', merchantId: key }],
  [false, { ...creation, type: 'pv_specific' }],
  [false, { ...creation, type: 'order', merchantId: key }],
  [false, { ...creation, type: 'order', subject: ' ' }],
  [true, { ...about, action: 'send', content: 'Uno\n\tdue' }],
  [false, { ...about, action: 'send', content: 'Uno\u0007' }],
  [false, { ...about, action: 'send', content: 'x'.repeat(4001) }],
  [false, { ...about, action: 'rate', rating: 4.5 }],
  [false, { ...about, action: 'close', rating: 4 }],
])('%s: %j', (isSound, command) => {
  const check = () => supportCommand(command);
  if (isSound) expect(check()).toBe(command);
  else expect(check).toThrow('INVALID_SAVED_COMMAND');
});
