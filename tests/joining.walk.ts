import assert from 'node:assert/strict';
import { driversOf } from '../dev/circuit/town/drivers';
import { staffOf } from '../dev/circuit/town/staff';
import { pizzeria } from '../dev/circuit/town/stores';
import { driverStoreQrValue } from '../src/drivers/onboarding/driverRegistrationQr';
import { openPeople } from './support/applicants';
import { comesUp } from './support/comesUp';
import { type Phone, walk } from './support/walk';

const teamCode = JSON.stringify({ type: 'employee_activation', punto_vendita_id: pizzeria.id });

async function scan({ press, page, pointCameraAt }: Phone, door: string, code: string) {
  await page.context().grantPermissions(['camera', 'notifications', 'geolocation']);
  await pointCameraAt(code);
  await press(door);
  await press('Apri Fotocamera');
}

walk('somebody joins a team by its code, and sees the owner take them in', async (phone) => {
  const { circuit, press, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await press('Altro');
  await scan(phone, 'Lavora in un locale', teamCode);
  await sees('In attesa di approvazione');
  await press('Chiudi');
  await press('Turni');
  await press('Attivazione Team');
  await press(pizzeria.name);
  await sees('In attesa di approvazione');

  const owner = await phone.another();
  await owner.page.setViewportSize({ width: 360, height: 640 });
  await owner.signIn('Marco Esposito');
  await openPeople(owner);
  await owner.press('Approva Giulia Ferrari');
  await owner.press('Crea una nuova persona nel team');
  await comesUp(owner.button('Verifica decisione'));
  await owner.press('Verifica decisione');
  await owner.press('Ho verificato la persona e l’account');
  await owner.press('Conferma operazione');
  await owner.sees('Operazione confermata. Stato aggiornato.');

  await sees('Il profilo è già attivo. La scansione non crea una seconda persona.');
  const { userId } = circuit.person('Giulia Ferrari');
  const joined = staffOf(circuit).profiles.filter((profile) => profile.userId === userId);
  assert.deepEqual(
    joined.map(({ merchantId, status }) => [merchantId, status]),
    [[pizzeria.id, 'active']],
  );
});

walk('who applies as a driver is heard once, though the answer is lost and the app dies', async (phone) => {
  const { circuit, press, sees } = phone;
  const code = driverStoreQrValue(pizzeria.id);
  await phone.signIn('Giulia Ferrari');
  await press('Altro');
  circuit.fail({ action: 'apply', kind: 'lost' });
  await scan(phone, 'Diventa driver', code);
  await sees('Esito non confermato. L’invio è conservato: riprendi lo stesso comando.');
  await phone.restart();
  await press('Altro');
  await scan(phone, 'Diventa driver', code);
  await press('Riprendi invio');
  await sees('Candidatura inviata: attendi l’approvazione del titolare');

  const { userId } = circuit.person('Giulia Ferrari');
  const applications = driversOf(circuit).filter((driver) => driver.userId === userId);
  assert.deepEqual(
    applications.map(({ status, revision }) => [status, revision]),
    [['pending', 1]],
  );
});
