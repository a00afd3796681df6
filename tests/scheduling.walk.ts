import assert from 'node:assert/strict';
import { rotaOf } from '../dev/circuit/town/rota';
import { staffOf } from '../dev/circuit/town/staff';
import type { Phone } from './support/browser';
import { confirm, openOwnShifts, openStoreShifts, writeOffer } from './support/shifts';
import { walk } from './support/walk';

// A Wednesday. Nobody at the pizzeria works on Mondays.
const at = '2027-01-06T10:00:00Z';

/** The days on which a waiter is looked for from six to nine. */
function offered({ circuit }: Phone): string[] {
  return rotaOf(circuit)
    .openShifts.filter(({ endsAt }) => endsAt.endsWith('T20:00:00.000Z'))
    .map(({ startsAt }) => startsAt.slice(0, 10));
}

walk(
  'an offer for several days goes out day by day, and whoever applies is taken on',
  async (manager) => {
    const { circuit, press, sees, seesNo } = manager;
    await manager.signIn('Marco Esposito');
    await openStoreShifts(manager);
    const worker = await manager.another();
    await worker.signIn('Luca Moretti');
    await openOwnShifts(worker, 'Aperti');

    await writeOffer(manager, ['18 gennaio 2027', '11 gennaio 2027', '25 gennaio 2027']);
    await press(/^Confermo i dati/);
    await press('Persone');
    await sees(/^Modifiche non salvate/);
    circuit.fail({ action: 'createOpenShift', kind: 'lost' });
    await press('Pubblica al team (3)');
    await sees("2 giorni dell'offerta ancora da pubblicare");
    await press('Riprendi richiesta conservata');
    await seesNo(/ancora da pubblicare/);
    await sees('Operazione confermata. Stato aggiornato.');
    assert.deepEqual(offered(manager), ['2027-01-11', '2027-01-18', '2027-01-25']);

    await worker.sees('lunedì 25 gennaio');
    await worker.press('Candidati Ora');
    await worker.type('Messaggio per il manager (opzionale)', 'Arrivo puntuale.');
    await confirm(worker);
    await sees('Arrivo puntuale.');
    await press('Approva Luca Moretti');
    await confirm(manager);
    await worker.sees('Candidatura accettata');
  },
  { at },
);

walk(
  'a refusal ends an offer, and the days that are out show',
  async (manager) => {
    const { circuit, press, sees } = manager;
    await manager.signIn('Marco Esposito');
    await openStoreShifts(manager);
    await writeOffer(manager, ['11 gennaio 2027', '18 gennaio 2027', '25 gennaio 2027']);
    await press(/^Confermo i dati/);
    const refusal = { kind: 'refused', status: 409, code: 'SCHEDULING_NOT_FUTURE' } as const;
    circuit.fail({ action: 'createOpenShift', ...refusal });
    await press('Pubblica al team (3)');
    await sees('Il turno deve iniziare nel futuro.');
    await press('Chiudi invio rifiutato');
    await sees(/^Invio rifiutato chiuso/);
    assert.deepEqual(offered(manager), []);
  },
  { at },
);

walk(
  'shifts are planned, exchanged and offered, and each decision shows on the other phone',
  async (manager) => {
    const { press, sees, seesNo } = manager;
    await manager.signIn('Marco Esposito');
    await openStoreShifts(manager);
    const worker = await manager.another();
    await worker.signIn('Luca Moretti');
    await openOwnShifts(worker, 'Scambi');

    await press('2027-01-11');
    await press('Assegna turno');
    await press('Luca Moretti');
    await confirm(manager);
    await worker.sees('Hai un nuovo turno');
    await worker.sees('lunedì 11 gennaio');

    await worker.press('Richiedi Scambio');
    await worker.press(/^lunedì 11 gennaio .* Luca Moretti/);
    await worker.type('Cerca per nome o giorno…', '12 gennaio');
    await worker.press(/^\S+ 12 gennaio · \S+ → \S+ · (?!Luca)/);
    await confirm(worker);
    await sees('Scambio');
    await press('Rifiuta Luca Moretti');
    await manager.type('Motivo', 'Siamo già in pochi.');
    await confirm(manager);
    await worker.sees('Rifiutato');

    await worker.press('Richieste');
    await worker.press('2027-01-18');
    await worker.type('Note (opzionali)', 'Solo la sera.');
    await confirm(worker);
    await sees('Solo la sera.');
    await worker.press('Annulla');
    await confirm(worker);
    await seesNo('Solo la sera.');
  },
  { at },
);

walk(
  'on the last days of a month somebody applies for the next one’s shifts, and takes it back',
  async (worker) => {
    const { circuit, press, sees, seesNo } = worker;
    // Nobody has planned February yet.
    const staff = staffOf(circuit);
    staff.plans = staff.plans.filter(({ startsAt }) => startsAt < '2027-02');
    await worker.signIn('Luca Moretti');
    await openOwnShifts(worker, 'Aperti');
    await press('Mese successivo');
    await sees('martedì 02 febbraio');
    await worker.page.getByText('Candidati Ora').first().click();
    await confirm(worker);
    await sees('Candidatura in attesa...');

    await press('Turni e disponibilità');
    await press('Richieste e storia');
    await press('Ritira richiesta');
    await confirm(worker);
    await sees('Operazione confermata. Stato aggiornato.');
    await worker.back();
    await sees('Turni Disponibili (0)');
    await press('Mese successivo');
    await sees('martedì 02 febbraio');
    await seesNo('Candidatura in attesa...');
  },
  { at: '2027-01-30T10:00:00Z' },
);
