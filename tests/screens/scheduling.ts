import { openStoreShifts, writeOffer } from '../shifts';
import { screens } from '../shots';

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
    await press('Verifica operazione');
    await press('Conferma operazione');
    await sees('L’orario si sovrappone a un altro turno.');
    await shot('04-overlap', { height: 1300 });
    await press('Chiudi invio rifiutato');
    await sees(/^Invio rifiutato chiuso/);
    await press('Settimana');
    await sees('04 gen — 10 gen');
    await shot('05-week', { height: 2800 });
    await writeOffer(manager, ['11 gennaio 2027', '18 gennaio 2027']);
    await press(/^Confermo i dati/);
    await shot('06-offer', { height: 1300 });
  },
  { at },
);

screens(
  'scheduling-own',
  async (worker, shot) => {
    const { page, press, sees } = worker;
    await worker.signIn('Luca Moretti');
    await press('Altro');
    await press('Français');
    await page.getByRole('radio', { name: 'Français', checked: true }).waitFor();
    await press('Services');
    await press('Horaires et disponibilités');
    await sees('janvier 2027');
    await shot('01-month', { height: 1400 });
    await press('Ouverts');
    await shot('02-places', { height: 2000 });
    await press('Échanges');
    await press('Demander un échange');
    await shot('03-exchange', { height: 2300 });
  },
  { at },
);
