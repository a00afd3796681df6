import { screens } from '../shots';

screens('account', async (phone, shot) => {
  const { page, press, type, sees, circuit } = phone;
  await phone.signIn('Marco Esposito');
  await press('Altro');
  await sees('Punto vendita');
  await shot('01-owner', { height: 1300 });
  for (const language of ['Français', 'English', 'Español', 'Italiano']) {
    await press(language);
    await page.getByRole('radio', { name: language, checked: true }).waitFor();
    await shot(`01-owner-${language}`, { height: 1300 });
  }
  await page.getByLabel('Tasti veloci', { exact: true }).first().click();
  await shot('02-quick-tools', { height: 1900 });

  await press('Marco Esposito');
  await press('Lavoro e app');
  await sees('Informazioni Personali & Foto');
  await shot('03-profile', { height: 3100 });
  await type('PERSONE IN FAMIGLIA', '40');
  await type('DATA DI NASCITA', '14/05/1988');
  await press('Salva modifiche');
  await sees(/da correggere/);
  await shot('04-errors', { height: 3100 });
  await type('PERSONE IN FAMIGLIA', '4');
  await type('DATA DI NASCITA', '1988-05-14');
  circuit.fail({ path: 'personal-profile', kind: 'refused', status: 503 });
  await press('Salva modifiche');
  await sees(/non ancora confermata/);
  await shot('05-unanswered', { height: 3100 });
  await press('Riprova l’invio');
  await sees('Modifiche salvate.');
  await shot('06-saved');

  await press('Il mio QR');
  await shot('07-code');
  await press('Indietro');
  await press('Accesso e sessione');
  await shot('08-session');
  await press('Indietro');
  await press('Chi mi vede');
  await shot('09-place');

  for (const path of ['/me', '/me']) circuit.fail({ path, kind: 'refused', status: 503 });
  await press('Altro');
  await sees(/^Dati non disponibili/);
  await shot('10-failure');
});

screens('account-roles', async (phone, shot) => {
  await phone.signIn('Luca Moretti');
  await phone.press('Altro');
  await phone.sees('In turno');
  await shot('employee');
  await phone.press('Luca Moretti');
  await phone.press('Esci dall’account');
  await shot('sign-out');
  await phone.press('OK');
  await phone.signIn('Davide Conti');
  await phone.type('Nome', 'Davide');
  await phone.type('Cognome', 'Conti');
  await phone.type('Telefono', '0470 99 88 77');
  await phone.press('Continua');
  await phone.press('Altro');
  await phone.press('Davide Conti');
  await phone.sees(/sola lettura/);
  await shot('outside', { height: 1400 });
});
