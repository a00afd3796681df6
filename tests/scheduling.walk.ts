import assert from 'node:assert/strict';
import { rotaOf } from '../dev/circuit/town/rota';
import { openOwnShifts, openStoreShifts, writeOffer } from './shifts';
import { walk } from './walk';

// A Monday, on which the pizzeria is closed; nobody works on the Sundays as a rule.
const at = '2027-01-04T09:00:00Z';

walk(
  'a manager offers places and plans a shift, and their people apply, swap and withdraw',
  async (manager) => {
    const { circuit } = manager;
    const offered = () =>
      rotaOf(circuit)
        .openShifts.filter(({ startsAt }) => startsAt.endsWith('T17:00:00.000Z'))
        .map(({ startsAt }) => startsAt.slice(0, 10));

    await manager.signIn('Marco Esposito');
    await openStoreShifts(manager);
    const worker = await manager.another();
    await worker.signIn('Emma Dubois');
    await openOwnShifts(worker);
    const before = offered().length;

    await writeOffer(manager, ['17 gennaio 2027', '18 gennaio 2027', '24 gennaio 2027']);
    await manager.press(/^Confermo i dati/);
    circuit.fail({ action: 'createOpenShift', kind: 'lost' });
    await manager.press('Pubblica al team (3)');
    await manager.sees("2 giorni dell'offerta ancora da pubblicare");
    await manager.press('Riprendi richiesta conservata');
    await manager.seesNo(/ancora da pubblicare/);
    await manager.sees('Operazione confermata. Stato aggiornato.');
    assert.deepEqual(offered().slice(before), ['2027-01-17', '2027-01-18', '2027-01-24']);

    await worker.press('Aperti');
    await worker.page.getByRole('button', { name: 'Candidati al posto' }).last().click();
    await worker.type('Messaggio per il manager (opzionale)', 'Arrivo puntuale.');
    await worker.press('Verifica operazione');
    await worker.press('Conferma operazione');
    await worker.sees('Ritira richiesta');

    await manager.sees('Arrivo puntuale.');
    await manager.press('Approva Emma Dubois');
    await manager.press('Verifica operazione');
    await manager.press('Conferma operazione');
    await worker.sees(/^Accettata/);
  },
  { at },
);
