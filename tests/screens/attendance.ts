import { clockQr } from '../../dev/circuit/town/clockQr';
import { pizzeria } from '../../dev/circuit/town/stores';
import { screens } from '../support/shots';

screens('attendance', async (phone, shot) => {
  const { press, sees } = phone;
  await phone.page.context().grantPermissions(['camera', 'geolocation']);
  await phone.signIn('Emma Dubois');
  await press('Altro');
  await press(/^Turni/);
  await sees(/^Emma Dubois ·/);
  await shot('01-profiles');
  await press(/^Emma Dubois/);
  await sees('Ho letto e accetto');
  await shot('02-rules', { height: 1200 });
  await press('Ho letto e accetto');
  await sees('Pronto per iniziare?');
  await shot('03-ready', { height: 1200 });
  await phone.pointCameraAt(clockQr(pizzeria, phone.circuit.now()).storeQr);
  await press('Scansiona QR per Timbro');
  await sees('Conferma ingresso');
  await shot('04-confirm', { height: 1000 });
  phone.circuit.fail({ action: 'clockIn', kind: 'lost' });
  await press('Conferma timbratura');
  await sees('Operazione conservata');
  await shot('05-kept', { height: 1500 });
  await press('Riprendi richiesta conservata');
  await sees('Turno in corso');
  await press('Dettagli del profilo');
  await shot('06-working', { height: 2300 });
  await press('Storico completo');
  await shot('07-history', { height: 1300 });
});

screens('attendance-fr', async (phone, shot) => {
  const { press, sees } = phone;
  await phone.signIn('Luca Moretti');
  await press('Altro');
  await press('Français');
  await press(/^Services/);
  await press('Pointer la sortie');
  await press(/^Luca Moretti ·/);
  await sees('Service en cours');
  await shot('01-working', { width: 360, height: 1300 });
});
