import assert from 'node:assert/strict';
import { join } from 'node:path';
import { activeDriver } from '../dev/circuit/town/drivers';
import { pizzeria } from '../dev/circuit/town/stores';
import { until } from './support/circuit';
import { markerOf, openDriverArea, sendPhoto } from './support/drivers';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { walk } from './support/walk';

walk(
  'a driver goes online, the store follows them on the map, and they are seen no more once offline',
  async (driver) => {
    const { circuit, page, press, sees } = driver;
    const { userId } = circuit.person('Karim Benali');
    const position = () => activeDriver(userId, pizzeria.id, circuit)?.position;
    await driver.signIn('Karim Benali');
    await openDriverArea(driver);
    await press('Offline');
    await sees('Posizione del driver');
    assert.equal(position(), null);
    await press('Accetto');
    await sees('GPS attivo');
    await page.getByRole('button').filter({ hasText: 'Rue Hors-Château 41' }).first().click();
    await press('Prendi questo ticket');
    const map = page.context().waitForEvent('page');
    await press('Inizia navigazione');
    await (await map).close();

    const store = await driver.another();
    await store.signIn('Marco Esposito');
    await openTool(store, 'Operazioni', 'Consegne');
    const marker = markerOf(store, 'Karim Benali');
    await marker.waitFor();
    // The screen with the switch is closed by now: what moves on is the task behind it.
    await press('Home');
    await page.context().setGeolocation({ latitude: 50.647, longitude: 5.581 });
    await driver.pass(1);
    await until(() => position()?.latitude === 50.647);
    await marker.click();
    await store.sees('Posizione aggiornata ora');

    await openDriverArea(driver);
    await press('Online e disponibile');
    await sees('Offline');
    await driver.seesNo('GPS attivo');
    await driver.pass(1);
    assert.equal(position(), null);
  },
  { at: atLunch, holdsClock: true },
);

const photo = join(__dirname, '../dev/circuit/areas/shop/photos/margherita.jpg');

walk('a driver and the store write to each other, with a photo each', async (driver) => {
  const { press, sees, type } = driver;
  await driver.signIn('Karim Benali');
  await openDriverArea(driver);
  await press(/^Chat, 1 non letti$/);
  await sees('La 2038 paga con carta: mostra il QR alla porta.');
  await type('Scrivi un messaggio', 'Il campanello è rotto');
  await press('Invia');
  await sees('Il campanello è rotto');
  await sendPhoto(driver, photo);

  const store = await driver.another();
  await store.signIn('Marco Esposito');
  await store.page.goto(new URL('?example=storeChat', store.page.url()).href);
  await store.sees('Il campanello è rotto');
  await store.page.getByLabel('Foto', { exact: true }).waitFor();
  await store.press('Ordine pronto, puoi passare a ritirarlo.');
  await store.press('Invia');
  await store.sees(/^\d\d:\d\d$/);
  await sendPhoto(store, photo, 2);
  await sees('Ordine pronto, puoi passare a ritirarlo.');
  await driver.page.getByLabel('Foto', { exact: true }).nth(1).waitFor();
  await sees(/✓✓$/);
});
