/*
 * Drives the administrators' member tools through their screens against a simulated circuit, then
 * compares what the screen says with what the circuit holds. Each test opens a tool as Chiara
 * Romano, who is an administrator, and works it by its visible Italian texts. Failures are lined
 * up with circuit.fail before the press that is to meet them, so their order and number matter.
 * The requests recorded by the circuit show what was sent again and under which key.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { ApiError } from '#/core/requests/apiError';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { Share } from '#/platform/share';
import { Alert } from '#/ui/kit';
import { registerOf } from '#dev/circuit/areas/admin/register';
import type { Circuit } from '#dev/circuit/machine/call';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { balanceOf } from '#dev/circuit/town/ledger';
import { emailOf } from '#dev/circuit/town/mail';
import { childrenOf, type Member, memberOf, membersOf } from '#dev/circuit/town/members';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { BulkAdmin } from './BulkAdmin';
import { MemberTransferAdmin } from './MemberTransferAdmin';
import { PlayerManagementAdmin } from './PlayerManagementAdmin';

/**
 * The bodies sent for one action, in the order of sending, lost ones included. A request without a
 * body is read as {} and so drops out.
 */
const commands = (circuit: { requests: { text: string }[] }, action: string) =>
  circuit.requests.map(({ text }) => JSON.parse(text || '{}')).filter((sent) => sent.action === action);

/**
 * Must be the circuit's own record and not a copy: tests read it again after a command, and one
 * changes its status by hand.
 */
const named = (name: string, circuit: Circuit) => memberOf(circuit.person(name), circuit) as Member;

/**
 * Leaves the tool with that member chosen; the search must find them, or the last press has
 * nothing to hit.
 */
async function pick(label: string, query: string, member: string | RegExp) {
  await write(label, query);
  await press('Cerca');
  await press(member);
}

// Covers the way from a refused player to a finished move. Marco can't be moved since he has 2
// children, so the second card stays away until Luca is chosen in his place.
test('a member without a network moves below a full sponsor once, though the answer was lost', async () => {
  const { circuit } = open((account) => <MemberTransferAdmin {...account} />, 'Chiara Romano');
  const [luca, giulia] = [named('Luca Moretti', circuit), named('Giulia Ferrari', circuit)];
  const above = named('Marco Esposito', circuit);
  const balance = balanceOf(above, circuit);
  await press('Cerca');
  expect(screen.getByText('Scrivi almeno 2 caratteri.')).toBeTruthy();
  await pick('Cerca player', 'marco.esp', 'Marco Esposito');
  expect(screen.getByText(/^Impossibile spostare: il player ha 2 figli/)).toBeTruthy();
  expect(screen.queryByText('2. Nuovo sponsor')).toBeNull();
  await press('Cambia player');
  await pick('Cerca player', 'luca.moretti', 'Luca Moretti');
  await pick('Cerca sponsor', 'giulia.ferrari', 'Giulia Ferrari');
  expect(screen.getByText(/^Matrice piena/)).toBeTruthy();
  // Six characters, but trimmed only 4, one short of the 5 that isReason asks for.
  await write('Motivo del trasferimento', ' abcd ');
  expect(canPress('Conferma trasferimento')).toBe(false);
  await write('Motivo del trasferimento', 'Sponsor sbagliato');
  // Two losses are needed, because a command whose answer is lost is sent once more at once. With
  // a single one the repeat would succeed and the screen would never report an unknown outcome.
  circuit.fail({ action: 'transfer', kind: 'lost' });
  circuit.fail({ action: 'transfer', kind: 'lost' });
  await press('Conferma trasferimento');
  await screen.findByText('Esito non ricevuto. Controlla lo stato prima di ripetere.');
  await settled();
  await press('Conferma trasferimento');
  await screen.findByText(/^Trasferimento completato: lo sponsor ha la rete piena/);
  await settled();

  // Three requests in all: two from the first press, one from the second. They must be equal down
  // to the last field, so that the circuit can tell a repeat from a second move.
  const [first, ...again] = commands(circuit, 'transfer');
  expect(again).toEqual([first, first]);
  // Giulia stays the sponsor on record although her own places are full and Luca is placed further
  // down.
  expect(luca.sponsorId).toBe(giulia.id);
  // The refusal further up counted 2 children for Marco; one is left, and his balance is as it
  // was.
  expect(childrenOf(above.id, circuit)).toHaveLength(1);
  expect(balanceOf(above, circuit)).toBe(balance);
  expect(registerOf(circuit)[0]?.reason).toBe('Sponsor sbagliato');
});

// The outcome can't be shown on a screen that is gone, so it must come as an alert, with the title
// and text that the tool gives as its success.
test('who leaves while a member is moved hears that it was done', async () => {
  const told = jest.spyOn(Alert, 'alert').mockImplementation();
  const { circuit } = open((account) => <MemberTransferAdmin {...account} />, 'Chiara Romano');
  await pick('Cerca player', 'luca.moretti', 'Luca Moretti');
  await pick('Cerca sponsor', 'giulia.ferrari', 'Giulia Ferrari');
  await write('Motivo del trasferimento', 'Sponsor sbagliato');
  circuit.fail({ action: 'transfer', kind: 'late', milliseconds: 50 });
  // Pressed directly and not awaited: the screen has to go before the answer, which comes 50
  // milliseconds late.
  fireEvent.press(screen.getByText('Conferma trasferimento'));
  screen.unmount();
  await waitFor(() =>
    expect(told).toHaveBeenCalledWith(
      'Trasferisci un player',
      expect.stringMatching(/^Trasferimento completato/),
    ),
  );
});

// Sharing is replaced by a mock that succeeds at once, so the message can be read from its first
// call. It must end with the sponsor's code in the link and then their first name.
test('a sponsor’s invitation is shared under their name, and nobody gets a code by it', async () => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' });
  const { circuit } = open((account) => <PlayerManagementAdmin {...account} />, 'Chiara Romano');
  await pick('Cerca sponsor', 'GIULIA', 'Giulia Ferrari');
  await press('Condividi invito');
  await screen.findByText('Invito condiviso.');
  // The next search is refused, and after it the row from the earlier answer must not be
  // pressable, or a sponsor could be picked who doesn't match the text in the field.
  circuit.fail({ action: 'genealogy', kind: 'refused', status: 503 });
  await write('Cerca sponsor', 'Marco');
  await press('Cerca');
  await screen.findByText('Operazione non riuscita. Riprova.');
  expect(canPress('Giulia Ferrari')).toBe(false);
  expect(share.mock.calls[0]?.[0]).toMatchObject({ message: expect.stringMatching(/ref=GIULIA\n— Giulia$/) });

  // Any active member without a code will do. They can be found and picked, but there is no link
  // to share, and the tool must not make one.
  const stranger = membersOf(circuit).find(
    ({ referralCode, status }) => !referralCode && status === 'active',
  ) as Member;
  await pick('Cerca sponsor', emailOf(stranger, circuit), stranger.name);
  await screen.findByText(/non ha ancora un codice invito/);
  expect(canPress('Condividi invito')).toBe(false);
});

// Of four addresses two can be suspended: Chiara is an administrator and x is unknown. Luca's
// answer is lost on both tries, yet the run goes on to Emma, which gives 1 done and 1 not
// completed.
test('a pasted list is suspended one by one, and who could not be is named', async () => {
  const circuit = createCircuit();
  open((account) => <BulkAdmin {...account} onNavigate={() => {}} />, 'Chiara Romano', circuit);
  await press('Sospensione multipla');
  await write('Email', 'luca.moretti@zefo.test\nemma.dubois@zefo.test\nchiara.romano@zefo.test\nx@zefo.test');
  await press('Cerca Player');
  await screen.findByText('Non trovati: x@zefo.test');
  expect(screen.getByText(/ADMIN, escluso$/)).toBeTruthy();
  await write('Motivo', 'Account doppi');
  // The word to confirm with counts only in capitals.
  await write('Conferma', 'sospendi');
  expect(canPress('Sospendi account')).toBe(false);
  await write('Conferma', 'SOSPENDI');
  circuit.fail({ action: 'suspend', kind: 'lost' });
  circuit.fail({ action: 'suspend', kind: 'lost' });
  await press('Sospendi account');
  await screen.findByText(
    '1 sospesi; 1 non completati — luca.moretti@zefo.test: Esito non confermato: riprova per verificarlo.',
  );
  // The second press goes through the whole list again, Emma included, and so reports 2.
  await press('Sospendi account');
  await screen.findByText('2 sospesi. Nessuno storico è stato eliminato.');
  await settled();

  // The order is Luca, Luca at once again, Emma, then Luca and Emma from the second press. Luca's
  // outcome was unknown, so his request keeps its key; Emma's was answered, so hers gets a new
  // one.
  const [luca, lucaAtOnce, emma, lucaAgain, emmaAgain] = commands(circuit, 'suspend');
  expect([lucaAtOnce, lucaAgain]).toEqual([luca, luca]);
  expect(emmaAgain.requestKey).not.toBe(emma.requestKey);
  expect(named('Luca Moretti', circuit).status).toBe('suspended');
  expect(screen.queryByText(/sarà sospeso/)).toBeNull();
});

// Guards against a kept key that outlives its purpose: an unconfirmed suspension is repeated under
// the same key, but not once the list has been looked up anew.
test('whoever a colleague has taken back meanwhile is suspended again', async () => {
  const { circuit } = open((account) => <BulkAdmin {...account} onNavigate={() => {}} />, 'Chiara Romano');
  const luca = named('Luca Moretti', circuit);
  await press('Sospensione multipla');
  await write('Email', 'luca.moretti@zefo.test');
  await press('Cerca Player');
  await write('Motivo', 'Account doppio');
  await write('Conferma', 'SOSPENDI');
  // Uses up both the first try and the automatic repeat, so the outcome stays unconfirmed.
  for (const _ of ['first', 'second']) circuit.fail({ action: 'suspend', kind: 'lost' });
  await press('Sospendi account');
  await screen.findByText(/Esito non confermato/);
  // Plays the colleague who lifts the suspension between the two presses.
  luca.status = 'active';
  // This lookup makes the next suspension a new one. Repeated under the old key it could pass for
  // already done, and Luca would stay active.
  await press('Cerca Player');
  await press('Sospendi account');
  await screen.findByText(/^1 sospesi/);
  expect(luca.status).toBe('suspended');
});

// Signing out stops the run after the first of two suspensions. How far it came is kept in the
// keystore and told at the next opening.
test('who signs out amid a list of suspensions hears of it when they are back', async () => {
  const circuit = createCircuit();
  let isBack = false;
  // Turns true as soon as the first suspension has been sent, which puts the sign-out between the
  // two members.
  const hasLeft = () => !isBack && commands(circuit, 'suspend').length > 0;
  const { account } = open(
    ({ origin, getToken }) => {
      // Answers like an ended session from then on, so Emma's suspension gets no token.
      const token = async () => {
        if (hasLeft()) throw new ApiError(401);
        return getToken();
      };
      // The tool reads hasLeft and subject from the token function itself, so the wrapper has to
      // carry both.
      const leaving = Object.assign(token, { hasLeft, subject: getToken.subject });
      return <BulkAdmin getToken={leaving} onNavigate={() => {}} origin={origin} />;
    },
    'Chiara Romano',
    circuit,
  );
  await press('Sospensione multipla');
  await write('Email', 'luca.moretti@zefo.test\nemma.dubois@zefo.test');
  await press('Cerca Player');
  await write('Motivo', 'Account doppi');
  await write('Conferma', 'SOSPENDI');
  fireEvent.press(await screen.findByText('Sospendi account'));
  screen.unmount();
  // The progress is written only after the run has broken off, so the return has to wait for it.
  await waitFor(() => expect(keystore.size).toBe(1));

  // The return is with the same account, as the kept progress is filed under origin and subject.
  // Once told, it must be gone from the keystore, or it would be told at each opening.
  isBack = true;
  render(<BulkAdmin {...account} onNavigate={() => {}} />);
  await screen.findByText(/^Sei uscito dall’account durante la sospensione multipla: 1 di 2 sospesi/);
  await waitFor(() => expect(keystore.size).toBe(0));
});

// The groups of equal names appear without any search. Chiara's own group is listed too, but her
// accounts can't be ticked.
test('whoever signed up twice is suspended, but for administrators', async () => {
  const { circuit } = open((account) => <BulkAdmin {...account} onNavigate={() => {}} />, 'Chiara Romano');
  await screen.findByText(/^Chiara Romano \(2\)/);
  expect(canPress(/chiara.romano@/)).toBe(false);
  await press(/esposito.marco@/);
  await write('Motivo', 'Si è iscritto due volte');
  await press('Sospendi 1 selezionati');
  await screen.findByText('1 sospesi. Nessuno storico è stato eliminato.');
  expect(screen.queryByText(/^Marco Esposito \(2\)/)).toBeNull();
  expect(commands(circuit, 'suspend')).toHaveLength(1);
});

// Here the member is ticked first and suspended elsewhere afterwards; the tick must not survive
// the list that it was made on.
test('a ticked member who is no duplicate any more is not suspended', async () => {
  const { circuit } = open((account) => <BulkAdmin {...account} onNavigate={() => {}} />, 'Chiara Romano');
  await press(/esposito.marco@/);
  await write('Motivo', 'Si è iscritto due volte');
  expect(canPress('Sospendi 1 selezionati')).toBe(true);
  const twin = membersOf(circuit).find((member) => emailOf(member, circuit).startsWith('esposito.marco@'));
  // Without a twin this changes nothing, and the last expectation would fail.
  Object.assign(twin ?? {}, { status: 'suspended' });
  // Makes the open screen take in the change. It runs inside act because it sets off updates in
  // the rendered tool.
  act(emitEndedElsewhere);
  await waitFor(() => expect(screen.queryByText(/^Sospendi 1/)).toBeNull());
});
