import assert from 'node:assert/strict';
import { walk } from './support/walk';

walk('a member sets up the app, completes the profile and leaves', async (phone) => {
  const { page, press, sees, type } = phone;
  const giulia = phone.circuit.person('Giulia Ferrari');
  giulia.phone = null;
  await phone.signIn('Giulia Ferrari');
  await press('Altro');
  await press('Español');
  await sees('Apariencia');
  await press('Claro');
  await page.getByRole('radio', { name: 'Claro', checked: true }).waitFor();
  const heading = page.getByText('Apariencia');
  assert.equal(await heading.evaluate((element) => getComputedStyle(element).color), 'rgb(25, 32, 44)');
  await press('Italiano');

  await press('Giulia Ferrari');
  await type('NOME COMPLETO *', '');
  await press('Salva modifiche');
  await sees('Inserisci nome e cognome: è obbligatorio.');
  await type('NOME COMPLETO *', 'Giulia Maria Ferrari');
  await type('TELEFONO', '+32 470 41 28 16');
  await press('Usa la posizione GPS');
  await sees(/^Posizione rilevata/);
  await press('Salva modifiche');
  await sees('Modifiche salvate.');
  assert.equal(giulia.phone, '+32 470 41 28 16');

  await press('Altro');
  await press('Giulia Maria Ferrari');
  await press('Esci dall’account');
  await press('OK');
  await sees('Accedi a ZEFO');
});
