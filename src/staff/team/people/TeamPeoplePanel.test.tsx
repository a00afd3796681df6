import { act, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { type Activation, staffOf } from '#dev/circuit/town/staff';
import { pizzeria } from '#dev/circuit/town/stores';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { TeamPeoplePanel } from './TeamPeoplePanel';

jest.mock('#/platform/files');

let circuit: ReturnType<typeof createCircuit>;
beforeEach(() => {
  circuit = createCircuit();
});

function show(inline = true, onClose = () => {}) {
  return open(
    (account) => <TeamPeoplePanel {...account} inline={inline} merchantId={pizzeria.id} onClose={onClose} />,
    'Marco Esposito',
    circuit,
  );
}

const named = (name: string) =>
  staffOf(circuit).profiles.filter(
    ({ merchantId, displayName }) => merchantId === pizzeria.id && displayName === name,
  );
const sent = (action: string) =>
  circuit.requests
    .map(({ text }) => (text?.startsWith('{') ? JSON.parse(text) : {}))
    .filter((command) => command.action === action);

/** Giulia asks to join the pizzeria's team. */
function applicant(): Activation {
  const [request] = staffOf(circuit).activations as [Activation];
  const { userId: accountId, name: displayName } = circuit.person('Giulia Ferrari');
  return Object.assign(request, { accountId, displayName });
}

test('whoever asks to join is added with a rate, linked after the preview, and approved as that person', async () => {
  const { accountId } = applicant();
  show();
  await press('Aggiungi persona');
  await write('Nome completo *', 'Giulia F.');
  await write('Tariffa oraria (€)', '14,50');
  await press('Verifica dati persona');
  screen.getByText(/^Tariffa oraria \(€\): 14,50/);
  await press('Annulla conferma');
  expect(screen.getByLabelText('Nome completo *').props.value).toBe('Giulia F.');
  await press('Verifica dati persona');
  await press('Conferma operazione');
  await screen.findByText('Operazione confermata. Stato aggiornato.');

  await press('Apri persona Giulia F.');
  expect(screen.queryByText(/^Operazione confermata/)).toBeNull();
  await press('Collega account');
  await write('UUID account ZEFO', `ZEFO:ACCOUNT:${accountId.toUpperCase()}`);
  await press('Verifica account');
  await screen.findByText('Giulia Ferrari');
  expect(canPress('Conferma operazione')).toBe(false);
  await press('Ho verificato la persona e l’account');
  await press('Conferma operazione');
  await screen.findByText(`Account collegato: ${accountId}`);

  await press('Torna alle persone');
  await press('Approva Giulia Ferrari');
  await press('Collega al profilo esistente Giulia F.');
  await press('Verifica decisione');
  await press('Ho verificato la persona e l’account');
  await press('Conferma operazione');
  await screen.findByText('Operazione confermata. Stato aggiornato.');
  expect(named('Giulia F.')).toEqual([
    expect.objectContaining({ userId: accountId, rateMinor: 1450, status: 'active' }),
  ]);
  expect(staffOf(circuit).activations[0]).toMatchObject({ status: 'approved' });
  expect(canPress('Approva Giulia Ferrari')).toBe(false);
});

test('what was typed on data that have changed meanwhile can’t be sent, and is opened anew', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  show();
  await press('Apri persona Elena Ricci');
  await press('Modifica persona');
  await write('Telefono', '1');
  await press('Verifica dati persona');
  const [elena] = named('Elena Ricci');
  Object.assign(elena ?? {}, { rateMinor: 1999 });
  for (const [, changed] of listen.mock.calls) {
    act(() => changed('background'));
    act(() => changed('active'));
  }
  await settled();
  expect(canPress('Conferma operazione')).toBe(false);
  expect(canPress('Verifica dati persona')).toBe(false);
  await press('Riapri con dati aggiornati');
  expect(screen.getByLabelText('Tariffa oraria (€)').props.value).toBe('19.99');
  await press('Verifica dati persona');
  await press('Conferma operazione');
  await screen.findByText('Operazione confermata. Stato aggiornato.');
  expect(sent('updateEmployee')).toHaveLength(1);
});

test('a lost answer keeps every decision closed until the same request is resumed', async () => {
  const { activationId } = applicant();
  show();
  await press('Rifiuta Giulia Ferrari');
  await write('Motivo del rifiuto', '  ');
  await press('Verifica decisione');
  await screen.findByText('Inserisci il motivo del rifiuto.');
  await write('Motivo del rifiuto', ' Team al completo ');
  await press('Verifica decisione');
  circuit.fail({ action: 'reviewEmployee', kind: 'lost' });
  await press('Conferma operazione');
  await screen.findByText('Operazione conservata');
  await settled();
  expect(canPress('Aggiungi persona')).toBe(false);
  await press('Riprendi richiesta conservata');
  await screen.findByText('Operazione confermata. Stato aggiornato.');
  expect(canPress('Aggiungi persona')).toBe(true);
  const [first, again] = sent('reviewEmployee');
  expect(again).toEqual(first);
  expect(first).toMatchObject({ activationId, decision: 'reject', rejectionReason: 'Team al completo' });
});

test('imported people and newcomers are approved or refused, and whoever leaves is archived', async () => {
  const { accountId } = applicant();
  show();
  await press('Rifiuta Chloé Martin');
  await write('Motivo del rifiuto', 'Mai arrivata');
  await press('Verifica decisione');
  await press('Conferma operazione');
  await press('Apri persona Fatima El Idrissi');
  await press('Archivia persona');
  await press('Conferma operazione');
  await press('Torna alle persone');
  await press('Approva Giulia Ferrari');
  await press('Verifica decisione');
  await press('Ho verificato la persona e l’account');
  await press('Conferma operazione');
  await screen.findByText('Operazione confermata. Stato aggiornato.');
  const outcome = ['Chloé Martin', 'Fatima El Idrissi', 'Giulia Ferrari'].map((name) =>
    named(name).map(({ status, userId }) => [status, userId]),
  );
  expect(outcome).toEqual([[['rejected', null]], [['inactive', null]], [['active', accountId]]]);
});

test('a first reading that fails is tried again; a page of its own leads back step by step', async () => {
  const onClose = jest.fn();
  circuit.fail({
    action: 'employeeRoster',
    kind: 'refused',
    status: 503,
    code: 'EMPLOYEE_LIFECYCLE_UNAVAILABLE',
  });
  show(false, onClose);
  await screen.findByText('Persone e attivazioni non sono ancora disponibili sul servizio.');
  expect(canPress('Aggiungi persona')).toBe(false);
  expect(screen.queryByText('Nessuna persona trovata')).toBeNull();
  await press('Aggiorna persone');
  await press('Apri persona Elena Ricci');
  await press('Indietro');
  await press('Attiva con QR');
  await screen.findByText('Condividi codice attivazione');
  await press('Indietro');
  expect(onClose).not.toHaveBeenCalled();
  await press('Indietro');
  expect(onClose).toHaveBeenCalled();
});
