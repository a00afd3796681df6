import { screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { applicationsOf, decide } from '#dev/circuit/areas/store/applications';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press, write } from '#dev/testing/screen';
import { emitPvApplicationsChanged, onOpenPvPanel } from './applicationChanges';
import { PV_CONSENT_ITEMS } from './consents';
import { PvApplicationPanel } from './PvApplicationPanel';

const fields: Record<string, string> = {
  'Nome negozio *': 'Forno Giulia',
  'Ragione sociale *': 'Forno Giulia SRL',
  'Numero TVA * (BE0123456789)': 'BE 0123 456 789',
  'Nome del titolare *': 'Giulia Ferrari',
  'Indirizzo *': 'Rue Neuve 1',
  'Città *': 'Liège',
  'CAP *': '4000',
  'Telefono *': '+32 470 41 28 16',
  'Email aziendale *': 'ciao@forno.test',
};

async function fillIn() {
  for (const [label, text] of Object.entries(fields)) await write(label, text);
  await press('SRL');
  await press('Avanti');
  expect(screen.getAllByText('Obbligatorio')).toHaveLength(1);
  await press('🍕 pizzeria');
  await press('Avanti');

  for (const { text, required } of PV_CONSENT_ITEMS) {
    if (!required) continue;
    expect(canPress('Avanti')).toBe(false);
    await press(text);
  }
  await press('Avanti');
}

/** From the last step back to the first, and on again. */
async function rename(name: string) {
  for (const _ of 'ab') await press('Indietro');
  await write('Nome negozio *', name);
  for (const _ of 'ab') await press('Avanti');
}

test('an application whose answer was lost stays one, and leads to the new store', async () => {
  const { circuit, account } = open((account) => <PvApplicationPanel {...account} onClose={() => {}} />);
  await fillIn();
  expect(screen.getByText('Numero BCE: 0123456789')).toBeTruthy();
  expect(screen.queryByText(/^IBAN/)).toBeNull();

  for (const _ of 'ab') circuit.fail({ action: 'submit', kind: 'lost' });
  await press('Invia Candidatura');
  await screen.findByText(/^Connessione interrotta: l’invio potrebbe essere arrivato/);
  await press('Invia Candidatura');
  await screen.findByText('Candidatura inviata!');
  const [application, ...others] = applicationsOf(circuit).filter(
    ({ applicant }) => applicant.userId === account.actorId,
  );
  expect(others).toEqual([]);
  expect(application).toMatchObject({ vat_number: 'BE0123456789', status: 'pending' });

  await press('Le tue attività');
  await screen.findByText('Nessun negozio approvato · 1 in revisione');
  const review = { applicationId: application?.id as string, reason: 'Documenti in ordine' };
  decide({ ...review, decision: 'approve' }, circuit);
  emitPvApplicationsChanged();
  await screen.findByText('1 negozio attivo');
  const opened = jest.fn();
  const forget = onOpenPvPanel(opened);
  await press('Vai al Pannello PV');
  forget();
  expect(opened).toHaveBeenCalledWith(application?.merchant_id);
});

test.each([
  ['lost', 'Forno Giulia', 1],
  ['unreachable', 'Forno Nuovo', 0],
] as const)(
  'changed after its first answers were %s, the application of %s is there',
  async (kind, name, told) => {
    const { circuit, account } = open((account) => <PvApplicationPanel {...account} onClose={() => {}} />);
    await fillIn();
    for (const _ of 'ab') circuit.fail({ action: 'submit', kind });
    await press('Invia Candidatura');
    await screen.findByText(/^Connessione interrotta/);
    await rename('Forno Nuovo');
    await press('Invia Candidatura');
    await screen.findByText('Candidatura inviata!');
    expect(screen.queryAllByText(/^L’invio precedente era già arrivato/)).toHaveLength(told);
    const own = applicationsOf(circuit).filter(({ applicant }) => applicant.userId === account.actorId);
    expect(own.map(({ store_name }) => store_name)).toEqual([name]);
  },
);

test('an earlier application, which the list does not show yet, is not taken for the one that never arrived', async () => {
  const { circuit } = open((account) => <PvApplicationPanel {...account} onClose={() => {}} />);
  await fillIn();
  circuit.fail({ action: 'mine', kind: 'unreachable' });
  await press('Invia Candidatura');
  await screen.findByText('Candidatura inviata!');
  await press('Le tue attività');
  await screen.findByText('Dati non disponibili. Controlla la connessione e riprova.');
  await press('Nuova Candidatura Negozio');
  await fillIn();
  await rename('Forno Due');
  for (const _ of 'ab') circuit.fail({ action: 'submit', kind: 'unreachable' });
  await press('Invia Candidatura');
  await screen.findByText(/^Connessione interrotta/);
  await press('Indietro');
  expect(canPress('Avanti')).toBe(true);
  expect(screen.queryByText('Riprova')).toBeNull();
  await press('Avanti');
  await rename('Forno Tre');
  await press('Invia Candidatura');
  await screen.findByText('Candidatura inviata!');
  expect(applicationsOf(circuit)[0]?.store_name).toBe('Forno Tre');
});

test('what is changed on the way back while an application goes out is kept, and not said to be in it', async () => {
  const { circuit } = open((account) => <PvApplicationPanel {...account} onClose={() => {}} />);
  await fillIn();
  let arrive = () => {};
  const until = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  circuit.fail({ action: 'submit', kind: 'late', until });
  await press('Invia Candidatura');
  for (const _ of 'ab') await press('Indietro');
  await write('Nome negozio *', 'Forno Nuovo');
  arrive();
  await screen.findByText(/^L’invio precedente era già arrivato/);
  await press('Le tue attività');
  await press('Nuova Candidatura Negozio');
  expect(screen.getByLabelText('Nome negozio *').props.value).toBe('Forno Nuovo');
});

test('whoever has left is told that the application arrived', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation();
  const { circuit } = open((account) => <PvApplicationPanel {...account} onClose={() => {}} />);
  await fillIn();
  circuit.fail({ action: 'submit', kind: 'late', milliseconds: 50 });
  await press('Invia Candidatura');
  screen.unmount();
  await waitFor(() =>
    expect(alert).toHaveBeenCalledWith('Candidatura inviata!', expect.stringContaining('in revisione')),
  );
});

test('a first reading that failed can be tried again', async () => {
  const circuit = createCircuit();
  circuit.fail({ path: 'pv-applications', kind: 'refused', code: 'PV_APPLICATION_UNAVAILABLE' });
  open((account) => <PvApplicationPanel {...account} onClose={() => {}} />, 'Giulia Ferrari', circuit);
  await screen.findByText('Le candidature non sono ancora disponibili. Riprova più tardi.');
  expect(canPress('Avanti')).toBe(false);
  await press('Riprova');
  await screen.findByText('Candidatura Negozio');
});
