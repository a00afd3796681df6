/*
 * Plays three scenes of the supervision panel against a simulated circuit: a worker hands in a
 * register, a worker holds answers to one that changed meanwhile, and a manager replaces a mission
 * and ends a shift. Each test starts from withMission, opens the panel under a person's name and
 * works it by its Italian labels. Test and circuit share the mission and session objects, so the
 * tests change them to set a scene and read them to see what was stored.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { assign, type Mission } from '#dev/circuit/areas/supervision/missions';
import { missionsOf } from '#dev/circuit/areas/supervision/storeMissions';
import type { Circuit } from '#dev/circuit/machine/call';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { openSession, type Profile, type Session, staffOf } from '#dev/circuit/town/staff';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { EmployeeSupervisionPanel } from './EmployeeSupervisionPanel';

jest.mock('#/platform/files');

/**
 * The cast hides an undefined: without a profile of this name, the failure shows up later, where
 * the profile is first used.
 */
const lucaIn = (circuit: Circuit) =>
  staffOf(circuit).profiles.find(({ displayName }) => displayName === 'Luca Moretti') as Profile;

/** A circuit in which Luca has a mission for the shift that he works. */
function withMission(): { circuit: Circuit; mission: Mission } {
  const circuit = createCircuit();
  const luca = lucaIn(circuit);
  const manager = { actorId: circuit.person('Marco Esposito').userId, at: new Date().toISOString() };
  const session = openSession(luca) as Session;
  return { circuit, mission: assign(missionsOf(luca.merchantId, circuit), luca, session, '', manager) };
}

function openOwn(circuit: Circuit, { registerId }: Mission) {
  open(
    (account) => (
      <EmployeeSupervisionPanel {...account} mode="self" onClose={() => {}} registerId={registerId} />
    ),
    'Luca Moretti',
    circuit,
  );
}

test('a register is handed in once its guide is confirmed and all is answered, with every word typed', async () => {
  const { circuit, mission } = withMission();
  // Two items stay and the second is archived, so one is in use and needs an answer.
  mission.items = mission.items.slice(0, 2).map((item, place) => ({ ...item, archived: place === 1 }));
  const [item, archived] = mission.items.map(({ id }) => id);
  const old = {
    value: 'na',
    problem: '',
    action_note: '',
    recipient: '',
    reason: 'Chiuso.',
    photos: [],
  } as const;
  // The archived item has an answer from before, which must survive the sending unchanged. photos
  // is given anew because "as const" makes the list in old readonly.
  mission.answers = { [archived as string]: { ...old, photos: [] } };
  openOwn(circuit, mission);

  await press('Compila il registro');
  expect(canPress('Riepilogo e invio')).toBe(false);
  await press('Annulla');
  await press('Ho letto la guida');
  await press('Conferma operazione');
  await press('Compila il registro');
  // isAnswered takes not_done only with a problem, an action note and a recipient, so the summary
  // is refused for now.
  await press('Non fatto');
  await press('Riepilogo e invio');
  expect(screen.getByText('Completa le risposte e i dettagli richiesti.')).toBeTruthy();
  await write('Problema riscontrato', 'Manca il detersivo.');
  // done needs no details, so the register is complete, yet the problem typed under the other
  // answer has to be kept.
  await press('Fatto');
  await press('Riepilogo e invio');
  await press('Annulla conferma');
  await press('Riepilogo e invio');
  await press('Confermo la dichiarazione e invio');
  await screen.findByText('Luca Moretti · Inviato');
  expect(mission.answers).toMatchObject({
    [item as string]: { value: 'done', problem: 'Manca il detersivo.' },
    [archived as string]: old,
  });
});

test('answers to a register that has changed meanwhile go nowhere', async () => {
  const { circuit, mission } = withMission();
  openOwn(circuit, mission);
  await press('Compila il registro');
  await press('Salva bozza');
  await waitFor(() => expect(canPress('Conferma operazione')).toBe(true));
  // Moves the register on behind the panel's back; the refresh then brings a revision other than
  // the one the answers were begun on.
  mission.revision++;
  await press('Aggiorna registro');
  expect(canPress('Conferma operazione')).toBe(false);
  await press('Annulla conferma');
  expect(canPress('Salva bozza')).toBe(false);
  // Leaving the confirmation is not enough: the form must be closed and opened again before a
  // draft can be saved.
  await press('Annulla');
  await press('Compila il registro');
  expect(canPress('Salva bozza')).toBe(true);
});

test('a new mission takes the place of an open one for a reason, and a shift ends without it at a real time', async () => {
  const { circuit, mission } = withMission();
  const session = openSession(lucaIn(circuit)) as Session;
  const { merchantId } = lucaIn(circuit);
  open(
    (account) => (
      <EmployeeSupervisionPanel {...account} merchantId={merchantId} mode="manager" onClose={() => {}} />
    ),
    'Marco Esposito',
    circuit,
  );
  await press('Assegna missione');
  // An open mission would be replaced, so the command can't go on to its check without a reason.
  expect(canPress('Verifica operazione')).toBe(false);
  await write('Motivo e nota', 'Nuova checklist.');
  await press('Verifica operazione');
  await press('Conferma operazione');
  await screen.findByText('Luca Moretti · Annullato');
  expect(mission.status).toBe('cancelled');
  await press('Apri registro');
  await press('Indietro');
  expect(screen.queryByText(/^Operazione confermata/)).toBeNull();

  await press('Uscita eccezionale');
  await write('Motivo e nota', 'Telefono scarico.');
  // A bare time has neither date nor zone and is turned down.
  await write('Ora reale di uscita (ISO con fuso)', '22:30');
  await press('Verifica operazione');
  expect(screen.getByText('Controlla i campi obbligatori.')).toBeTruthy();
  // One minute after the clock-in can't lie before the shift, and toISOString writes it with its
  // zone.
  const end = new Date(Date.parse(session.clockIn) + 60_000).toISOString();
  await write('Ora reale di uscita (ISO con fuso)', end);
  await press('Verifica operazione');
  await press('Conferma operazione');
  await settled();
  expect(session.clockOut).toBe(end);
});
