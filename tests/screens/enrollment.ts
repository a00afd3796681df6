import { acceptDocuments } from '../support/documents';
import { screens } from '../support/shots';

const link = 'https://invito.zefo.test/accedi?ref=GIULIA';

screens(
  'enrollment',
  async (phone, shot) => {
    const { circuit, press, type, sees } = phone;
    await phone.signIn('Davide Conti');
    await sees('Benvenuto in ZEFO');
    await shot('01-welcome');
    await type('Nome', 'Davide');
    await type('Cognome', 'Conti');
    await type('Telefono', '0470 99 88 77');
    circuit.fail({ path: 'identity-enrollment', kind: 'refused', code: 'VERIFIED_EMAIL_REQUIRED' });
    await press('Continua');
    await sees(/^Verifica l’email/);
    await shot('02-welcome-refused');
    await press('Continua');

    await sees('Iscrizione e inviti');
    await shot('03-outside');
    await press('Verifica il tuo profilo');
    await sees('Giulia Ferrari (@giulia.ferrari)');
    await shot('04-form', { height: 1250 });
    await press(/^Leggi privacy/);
    await shot('05-privacy');
    await press('Chiudi senza confermare');
    await press(/^Leggi termini/);
    await shot('06-terms', { height: 1050 });
    await press('Chiudi senza confermare');

    await acceptDocuments(phone);
    await type('Codice invito facoltativo', 'NESSUNO');
    await sees(/^Codice non trovato/);
    await type('Telefono', '0470 99 88 77');
    await press('Verifica il numero');
    await type('Codice SMS', '000000');
    await press('Conferma il codice');
    await sees(/^Codice non corretto/);
    await shot('07-refusals', { height: 1500 });
    await type('Codice invito facoltativo', 'GIULIA');
    await type('Codice SMS', '123456');
    await press('Conferma il codice');
    await sees('Numero verificato.');
    await shot('08-ready', { height: 1300 });

    await press('Entra nel circuito ZEFO');
    await sees(/^Sponsor personale/);
    await press('Mostra il mio codice invito');
    await sees('Condividi invito');
    await shot('09-member', { height: 1250 });
  },
  { link },
);

screens('enrollment-without-profile', async (phone, shot) => {
  phone.circuit.fail({
    path: 'network-enrollment',
    kind: 'refused',
    status: 503,
    code: 'SERVICE_UNAVAILABLE',
  });
  await phone.signIn('Davide Conti');
  await phone.press('Rete');
  await phone.press('Verifica il tuo profilo');
  await phone.sees(/^Il tuo primo accesso a ZEFO/);
  await shot('new-profile');
});
