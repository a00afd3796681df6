import { screens } from '../support/shots';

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

screens('account-privacy', async (phone, shot) => {
  const { page, press, type, sees, circuit } = phone;
  const small = { width: 360, height: 640 };
  await phone.signIn('Giulia Ferrari');
  await press('Altro');
  await press('Giulia Ferrari');
  await press('Privacy e sicurezza');
  await sees('Attività del tuo account');
  await shot('01-privacy', { height: 1700 });
  await shot('01-privacy-small', small);
  await press('Apri consensi →');
  await sees('Nessuna revoca registrata');
  await shot('02-consents');
  await press('‹ Privacy e sicurezza');
  circuit.fail({ path: '/me', kind: 'late', milliseconds: 3000 });
  await press('Salva JSON sul telefono');
  await sees('Preparazione esportazione…');
  await shot('03-exporting', { height: 1700 });
  await sees('File JSON salvato nella cartella scelta.');
  await press('Continua');
  await type('Scrivi ELIMINA per confermare', 'ELIMINA');
  await press('Elimina il mio account');
  await sees(/^Hai ancora Nubix sul wallet/);
  await shot('04-erasure', { height: 1900 });
  await press('Indietro');

  await press('Notifiche Slack');
  await sees('Collegamento originale');
  await shot('05-slack');

  await press('Altro');
  await press('Français');
  await page.getByRole('radio', { name: 'Français', checked: true }).waitFor();
  await press('Giulia Ferrari');
  await press('Confidentialité et sécurité');
  await page.getByText('ELIMINA').or(page.getByText('Nubix')).filter({ visible: true }).first().waitFor();
  await shot('06-privacy-fr', { height: 1900 });
  await shot('06-privacy-fr-small', small);
});

screens('account-service', async (phone, shot) => {
  const { press, sees } = phone;
  await phone.signIn('Marco Esposito');
  await press('Altro');
  await press('Avvia servizio');
  await sees('Strumenti del servizio');
  await shot('01-tools', { height: 1100 });
  await shot('01-tools-small', { width: 360, height: 640 });
  await press('Indietro');
  await sees('Attivo');
  await shot('02-hub');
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
