import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { sendSample } from '../dev/circuit/machine/samplePushes';
import { atLunch, buyPizza } from './support/shopOrders';
import { type Phone, walk } from './support/walk';

/** Notes the files of all sounds that the page plays from now on. */
async function listen(page: Page): Promise<() => Promise<string[]>> {
  await page.evaluate(`{
    const { play } = HTMLMediaElement.prototype;
    window.heard = [];
    HTMLMediaElement.prototype.play = function () {
      heard.push(this.src.split('/').pop());
      return play.call(this);
    };
  }`);
  return () => page.evaluate<string[]>('heard');
}

walk(
  'a member of the network orders, and home shows it and rings once',
  async ({ page, signIn, press, sees, another }) => {
    await signIn('Marco Esposito');
    await press('Home');
    await sees('LIVE · OGGI');
    const heard = await listen(page);
    const total = page.getByLabel(/^[\d.]+,\d\d\s€$/).first();
    const before = await total.getAttribute('aria-label');

    const buyer = await another();
    await buyer.signIn('Emma Dubois');
    await buyPizza(buyer);

    await sees(/^\+\d+,\d\d\s€$/);
    assert.notEqual(await total.getAttribute('aria-label'), before);
    await page.waitForTimeout(3_000);
    const rung = await heard();
    assert.match(rung.join(), /^chaching_l\d[^,]*$/);
  },
  { at: atLunch },
);

/** Where the home's lasting buttons are. */
async function places({ button }: Phone) {
  const named = ['Il mio QR', 'QR cassa', 'Tutti i negozi', 'Pizzerie', 'Mappa dei negozi'];
  return Promise.all(named.map((name) => button(name).boundingBox()));
}

walk('nothing on the home moves once it can be pressed', async (phone) => {
  const { circuit, press, restart, signIn, page } = phone;
  await signIn('Giulia Ferrari');
  await press('Home');
  await phone.button('Pizzerie').waitFor();
  const before = await places(phone);
  await page.waitForTimeout(1_500);
  assert.deepEqual(await places(phone), before);

  circuit.fail({ path: 'notifications', action: 'list', kind: 'late', milliseconds: 1_000 });
  await restart();
  await phone.button('Pizzerie').waitFor();
  assert.deepEqual(await places(phone), before);
});

walk(
  'home leads to orders, notices, stores, new members and the map',
  async ({ button, circuit, page, signIn, press, sees }) => {
    const giulia = circuit.person('Giulia Ferrari');
    sendSample(circuit, giulia, 'order_status');
    await signIn(giulia.name);
    await press('Home');
    await press('Apri i miei ordini dalla Home');
    await sees(/^Storico \(/);

    await press('Home');
    await press('Apri ciò che è successo');
    await sees(/^Storico \(/);

    await press('Home');
    // Its stories and its ad bear the same name.
    await page.getByLabel('Pizzeria Vesuvio', { exact: true }).first().click();
    await sees('Recensisci');

    await press('Home');
    await press('Gelaterie');
    await sees(/Gelateria/);

    await press('Home');
    await page
      .getByLabel(/ si è unito a ZEFO$/)
      .first()
      .click();
    await sees(/^Livello \d in costruzione$/);

    await press('Home');
    await press('Mappa dei negozi');
    // Pins lie over each other, and a key reaches each of them.
    await button(/^Apri negozio /).press('Enter');
    await sees('Recensisci');
  },
  { at: atLunch },
);
