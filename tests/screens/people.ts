import { applicant, openPeople } from '../support/applicants';
import { screens } from '../support/shots';

screens('people', async (phone, shot) => {
  const { circuit, press, sees, type } = phone;
  const small = { height: 640, width: 360 };
  const tall = { height: 2000 };
  const { accountId } = applicant(circuit);
  await phone.signIn('Marco Esposito');
  await openPeople(phone);
  await sees('Richieste da approvare (1)');
  await shot('01-people', tall);
  await shot('01-people-small', small);
  await press(/^Apri persona Luca/);
  await shot('02-person', tall);
  await press('Modifica persona');
  await shot('03-form', { height: 1200 });
  await shot('03-form-small', { height: 1200, width: 360 });
  await press('Verifica dati persona');
  await shot('04-confirmation');
  await press('Annulla conferma');
  await press('Annulla');
  await phone.back();

  await press('Approva Giulia Ferrari');
  await sees('Crea una nuova persona nel team');
  await shot('05-request', { height: 1200 });
  await press('Verifica decisione');
  await shot('06-approval');
  await press('Annulla conferma');
  await press('Annulla decisione');
  await press('Approva Chloé Martin');
  await type('UUID account ZEFO', accountId);
  await shot('07-imported');
  await press('Annulla decisione');

  await press('Attiva con QR');
  await sees('📱 Come Funziona');
  await shot('08-activation', tall);
  await shot('08-activation-small', { height: 1500, width: 360 });
});
