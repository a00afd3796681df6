import assert from 'node:assert/strict';
import { clockFenceOf, clockQr } from '../dev/circuit/town/clockQr';
import { staffOf } from '../dev/circuit/town/staff';
import { pizzeria } from '../dev/circuit/town/stores';
import { fillIn, openOwnMission, openStoreMissions } from './support/missions';
import { type Phone, walk } from './support/walk';

/** Scans the code that the store shows now, and confirms what it says. */
async function clock(phone: Phone, button: string, title: string) {
  await phone.pointCameraAt(clockQr(pizzeria, phone.circuit.now()).storeQr);
  await phone.press(button);
  await phone.sees(title);
  await phone.press('Conferma timbratura');
}

walk('an employee reads the rules and is clocked in once, whatever happens on the way', async (phone) => {
  const { circuit, page, press, sees } = phone;
  await page.context().grantPermissions(['camera', 'geolocation']);
  clockFenceOf(pizzeria, circuit).enabled = true;
  await phone.signIn('Emma Dubois');
  await press('Altro');
  await press(/^Turni/);
  await press(/^Emma Dubois/);
  await press('Ho letto e accetto');
  await sees('Operazione confermata. Stato aggiornato.');

  await clock(phone, 'Scansiona QR per Timbro', 'Conferma ingresso');
  await sees(/^Sei fuori dal locale/);
  await press('Chiudi invio rifiutato');
  await sees(/^Invio rifiutato chiuso/);

  const { latitude, longitude } = pizzeria;
  await page.context().setGeolocation({ latitude, longitude });
  circuit.fail({ action: 'clockIn', kind: 'lost' });
  await clock(phone, 'Scansiona QR per Timbro', 'Conferma ingresso');
  await sees(/^Esito non confermato/);
  await phone.restart();
  await press('Altro');
  await press(/^Turni/);
  await press('Timbra Uscita');
  await press(/^Emma Dubois/);
  await press('Riprendi richiesta conservata');
  await sees('Operazione confermata. Stato aggiornato.');
  await sees('Turno in corso');
  const emma = staffOf(circuit).profiles.find(({ displayName }) => displayName === 'Emma Dubois');
  assert.equal(emma?.sessions.filter(({ clockOut }) => clockOut === null).length, 1);
});

walk('an employee leaves once the mission of the shift is answered', async (manager) => {
  await manager.signIn('Marco Esposito');
  await openStoreMissions(manager);
  await manager.page
    .getByRole('button', { name: 'Assegna missione', exact: true })
    .and(manager.page.locator(':not([aria-disabled=true])'))
    .click();
  await manager.press('Verifica operazione');
  await manager.press('Conferma operazione');
  await manager.sees('Luca Moretti · Da compilare');

  const worker = await manager.another();
  await worker.page.context().grantPermissions(['camera', 'geolocation']);
  await worker.signIn('Luca Moretti');
  await openOwnMission(worker);
  await worker.press('Ho letto la guida');
  await worker.press('Conferma operazione');
  await worker.sees(/^Guida confermata: /);
  await fillIn(worker);
  await worker.press('Riepilogo e invio');
  await worker.press('Confermo la dichiarazione e invio');
  await worker.sees('Luca Moretti · Inviato con anomalie');
  await worker.press('Indietro');

  await clock(worker, 'Timbra Uscita', 'Conferma uscita');
  await worker.sees('Pronto per iniziare?');
  await worker.press('Storico completo');
  await worker.sees('Completato · ZEFO');
});
