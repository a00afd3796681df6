import assert from 'node:assert/strict';
import { sendSample } from '../dev/circuit/machine/samplePushes';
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
