import assert from 'node:assert/strict';
import { driversOf } from '../dev/circuit/town/drivers';
import { until } from './support/circuit';
import { openDriverArea } from './support/drivers';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { walk } from './support/walk';

walk(
  'an owner changes a rate, follows the drivers, takes their cash, notes what was paid, and writes to all',
  async (owner) => {
    const { circuit, page, press, sees, seesNo, type } = owner;
    const [karim] = driversOf(circuit);
    await owner.signIn('Marco Esposito');
    await openTool(owner, 'Operazioni', 'Consegne');
    await press('Approva Yanis Leroy');
    await seesNo('Nuovo driver da approvare');
    await press('Cambia');
    await press('Gestione');
    await press('Driver');

    const rate = page.getByLabel('Tariffa driver in euro').first();
    await rate.fill('4,20');
    await page.getByText('A km', { exact: true }).first().click();
    await until(async () => (await rate.inputValue()) === '0,3');
    assert.deepEqual(karim?.pay, { mode: 'per_km', rateMinor: 30 });
    await rate.fill('0,45');
    await rate.blur();
    await until(() => karim?.pay.rateMinor === 45);

    await press('Mappa Live');
    await sees('2 online');
    await page.getByRole('button').filter({ hasText: 'Paolo Rinaldi' }).click();
    await sees('💶 €0,45/km');
    await press('Indietro');

    await press('Cassa contanti');
    await page.getByRole('button', { name: 'Ricevuto' }).first().click();
    await press('Conferma: ricevuti €36.00');
    await sees('Cassa chiusa — €36.00 da Karim Benali.');
    await press('Indietro');

    await press('Apri situazione pagamenti di Paolo Rinaldi');
    await press('Segna tutto come pagato');
    await sees('Segnato come pagato');
    await sees('Da pagare (0)');
    await press('Indietro');

    await page.getByRole('button', { exact: true, name: 'Chat' }).first().click();
    await press('Messaggio a tutti');
    await type('Messaggio per tutti i driver', 'Stasera si chiude alle 22');
    // Nothing is lost at the first press.
    await owner.back();
    await press('Invia a tutti');
    await sees('Inviato a 4 driver.');

    const driver = await owner.another();
    await driver.signIn('Karim Benali');
    await openDriverArea(driver);
    await driver.press(/^Chat, 2 non letti$/);
    await driver.sees('Stasera si chiude alle 22');
  },
  { at: atLunch },
);
