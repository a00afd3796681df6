import { confirm, openOwnShifts, openStoreShifts, writeOffer } from '../support/shifts';
import { screens } from '../support/shots';

/** A Wednesday. */
const at = '2027-01-06T10:00:00Z';

screens(
  'scheduling-store',
  async (manager, shot) => {
    const { press, sees } = manager;
    await manager.signIn('Marco Esposito');
    await openStoreShifts(manager);
    await shot('01-month', { height: 2600 });
    await press('2027-01-08');
    await shot('02-day', { height: 3300 });
    await press('Assegna turno');
    await press('Emma Dubois');
    await shot('03-assignment');
    await confirm(manager);
    await sees('L’orario si sovrappone a un altro turno.');
    await shot('04-overlap', { height: 1300 });
    await press('Chiudi invio rifiutato');
    await sees(/^Invio rifiutato chiuso/);
    await press('Settimana');
    await sees('04 gen — 10 gen');
    await shot('05-week', { height: 2800 });
  },
  { at },
);

screens(
  'scheduling-offer',
  async (manager, shot) => {
    const { press, sees } = manager;
    await manager.signIn('Marco Esposito');
    await openStoreShifts(manager);
    await press('Pubblica Turno Scoperto');
    await shot('01-templates', { height: 1100 });
    await press('Cameriere/a');
    await shot('02-information', { height: 1200 });
    await press('Annulla');
    await writeOffer(manager, ['11 gennaio 2027', '18 gennaio 2027']);
    await press(/^Confermo i dati/);
    await shot('05-summary', { height: 1300 });
    await press('Indietro');
    await shot('04-times');
    await press('Indietro');
    await shot('03-days');
    await press('Continua');
    await press('Continua');
    manager.circuit.fail({ action: 'createOpenShift', kind: 'lost' });
    await press('Pubblica al team (2)');
    await sees('Riprendi richiesta conservata');
    await shot('06-unanswered', { height: 1300 });
    await press('Riprendi richiesta conservata');
    await sees('Operazione confermata. Stato aggiornato.');
    await press(/^Approva /);
    await press('Verifica operazione');
    await shot('07-confirmation');
  },
  { at },
);

screens(
  'scheduling-own',
  async (worker, shot) => {
    const { press } = worker;
    await worker.signIn('Luca Moretti');
    await openOwnShifts(worker, 'Richieste');
    await shot('01-month', { height: 1200 });
    await press('2027-01-18');
    await shot('02-availability', { height: 1200 });
    await press('Annulla');
    await press('Scambi');
    await shot('03-swaps', { height: 1400 });
  },
  { at },
);

screens(
  'scheduling-own-french',
  async (worker, shot) => {
    const { page, press, sees } = worker;
    const small = { width: 360 };
    await worker.signIn('Luca Moretti');
    await press('Altro');
    await press('Français');
    await page.getByRole('radio', { name: 'Français', checked: true }).waitFor();
    await press('Services');
    await press('Demandes');
    await sees('janvier 2027');
    await shot('01-month', { ...small, height: 1200 });
    await press('Ouverts');
    await sees(/place/);
    await shot('02-places', { ...small, height: 2000 });
    await press('Échanges');
    await press('Demander un échange');
    await shot('03-exchange', { ...small, height: 2300 });
  },
  { at },
);
