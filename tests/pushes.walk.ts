import assert from 'node:assert/strict';
import { notify } from '../dev/circuit/areas/notifications';
import { sendSample } from '../dev/circuit/machine/samplePushes';
import { openTransfer, openTransferAgain } from './support/transfers';
import { walk } from './support/walk';

walk('a push shows over the app, and a press on it opens its place', async (phone) => {
  const { circuit, page, press, sees } = phone;
  const marco = circuit.person('Marco Esposito');
  const answered = (action: string) =>
    page.waitForResponse((reply) => !!reply.request().postData()?.includes(`"${action}"`));

  const registered = answered('pushRegister');
  await phone.signIn(marco.name);
  await registered;
  assert.equal(sendSample(circuit, marco, 'order_status'), 1);
  const reported = answered('pushOpened');
  await page.getByRole('button', { name: /Il tuo ordine è in preparazione/ }).click();
  await reported;

  sendSample(circuit, marco, 'system');
  await page.getByRole('button', { name: /Manutenzione stanotte/ }).click();
  await sees('Preferenze di ricezione');
  await press('Segna tutte');
  await sees('Hai letto tutto');
});

walk('what a push opened stays closed once it was left', async (phone) => {
  const { circuit, page, sees } = phone;
  const giulia = circuit.person('Giulia Ferrari');
  await phone.signIn(giulia.name);
  await openTransfer(phone);
  sendSample(circuit, giulia, 'network_chat_message');
  await page.getByRole('button', { name: /Ci vediamo alle otto/ }).click();
  await sees('Stasera sono di turno.');
  await phone.back();
  const row = phone.button('Apri chat Luca Moretti');
  await row.waitFor();
  await openTransferAgain(phone);
  await sees('Codice ZEFO del destinatario');
  await phone.back();
  await row.waitFor();
  await phone.seesNo('Stasera sono di turno.');

  notify(circuit, giulia, {
    type: 'system',
    title: 'Profilo',
    message: 'Manca la tua città.',
    link: 'account/profile',
  });
  await page.getByRole('button', { name: /Manca la tua città/ }).click();
  await sees('Dati personali');
  await phone.back();
  const hub = page.getByText('Come funziona');
  await hub.waitFor();
  await openTransferAgain(phone);
  await sees('Codice ZEFO del destinatario');
  await phone.back();
  await hub.waitFor();
  await phone.seesNo('Dati personali');
});
