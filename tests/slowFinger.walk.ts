import assert from 'node:assert/strict';
import type { Locator } from 'playwright-core';
import { runsOf } from '../dev/circuit/areas/delivery/runs';
import { inboxOf } from '../dev/circuit/areas/notifications';
import { campaignsOf } from '../dev/circuit/areas/shop/campaigns';
import { applicationsOf } from '../dev/circuit/areas/store/applications';
import { driversOf } from '../dev/circuit/town/drivers';
import { writeCampaign } from './support/campaigns';
import { openDriverArea } from './support/drivers';
import { centreOf } from './support/fingers';
import { fillIn, openOwnMission, openStoreMissions } from './support/missions';
import { openPayroll } from './support/payrolls';
import { atLunch, openMenu } from './support/shopOrders';
import { applyWithStore, openApplications } from './support/storeApplication';
import { openTool } from './support/storeTool';
import { walk } from './support/walk';

/** How long many people take between the two taps with which they press once. */
const pauses = [450, 600];

/** Two taps at one place, exactly so far apart by the phone's clock, whatever else the machine is doing. */
async function tapTwice(thing: Locator, pause: number) {
  const page = thing.page();
  await thing.click({ trial: true });
  // They don't belong to what was pressed before.
  await page.waitForTimeout(750);
  const { x, y } = await centreOf(thing);
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 5_000);
  await page.touchscreen.tap(x, y);
  // Little by little, since what the first tap brings may take several steps.
  for (let passed = 0; passed < pause; passed += 50) {
    await page.waitForTimeout(50);
    await page.clock.runFor(50);
  }
  await page.touchscreen.tap(x, y);
  await page.clock.resume();
}

walk(
  'who taps twice slowly closes no cash, removes no driver and creates no campaign',
  async (owner) => {
    const { circuit, page, button, press, sees } = owner;
    const approved = () => driversOf(circuit).filter(({ status }) => status === 'approved').length;
    await owner.signIn('Marco Esposito');
    await openTool(owner, 'Gestione', 'Driver');
    const drivers = approved();
    for (const pause of pauses) {
      await tapTwice(page.getByLabel('Rimuovi driver').first(), pause);
      await press('Annulla');
      assert.equal(approved(), drivers);
    }
    for (const pause of pauses) {
      await press('Cassa contanti');
      await tapTwice(page.getByRole('button', { name: 'Ricevuto' }).first(), pause);
      await button('Conferma: ricevuti €36.00').waitFor();
      assert.equal(await page.getByText(/^Cassa chiusa/).count(), 0);
      await press('Indietro');
    }

    await press('Cambia');
    await press('Crescita');
    await press('Marketing');
    const campaigns = campaignsOf(circuit).length;
    await writeCampaign(owner);
    for (const pause of pauses) {
      await press('← Indietro');
      await tapTwice(button('Avanti →'), pause);
      await sees(/^Stima: /);
      assert.equal(campaignsOf(circuit).length, campaigns);
    }
  },
  { at: atLunch, holdsClock: true },
);

walk(
  'who taps twice slowly pays everybody, without a stop',
  async (owner) => {
    await owner.signIn('Marco Esposito');
    await openPayroll(owner);
    await owner.press('Seleziona tutti i compensi caricati');
    await owner.press('Conferma pagamenti selezionati');
    await tapTwice(owner.button('Confermo: già pagati fuori app'), 450);
    await owner.sees(/^\d+ compensi registrati come già pagati/);
  },
  { at: atLunch, holdsClock: true },
);

walk(
  'who taps twice slowly orders what they chose, writes once, and sends no application unread',
  async (member) => {
    const { circuit, page, button, press, sees, type } = member;
    await member.signIn('Giulia Ferrari');
    await openMenu(member, 'Pizzeria Vesuvio');
    await type('Cerca nel menu', 'margherita');
    for (const [place, pause] of pauses.entries()) {
      await tapTwice(button('Personalizza Margherita'), pause);
      await tapTwice(button('Aggiungi · 9,50 €'), pause);
      await sees(place === 0 ? '1 articolo' : '2 articoli');
    }

    await press('Chat');
    await press('Apri chat Luca Moretti');
    for (const pause of pauses) {
      await type('Scrivi un messaggio', `Arrivo tra ${pause}`);
      await tapTwice(button('Invia'), pause);
      await button('Registra nota vocale').waitFor();
      assert.equal(await page.getByText(`Arrivo tra ${pause}`, { exact: true }).count(), 1);
    }
    await press('Indietro');

    const applications = applicationsOf(circuit).length;
    await openApplications(member);
    await applyWithStore(member);
    for (const pause of pauses) {
      await press('Indietro');
      await tapTwice(button('Avanti'), pause);
      await sees('Numero BCE: 0123456789');
      assert.equal(applicationsOf(circuit).length, applications);
    }
  },
  { at: atLunch, holdsClock: true },
);

walk(
  'who taps twice slowly deletes one notification, and changes nothing else',
  async (phone) => {
    const { circuit, page, press, sees } = phone;
    await phone.signIn('Giulia Ferrari');
    await press('Altro');
    await press(/^Notifiche/);
    await press(/^Preferenze di ricezione/);
    await sees('Quali avvisi vuoi ricevere');
    const inbox = () => inboxOf(circuit.person('Giulia Ferrari'), circuit);
    const preferences = structuredClone(inbox().preferences);
    for (const pause of pauses) {
      const before = inbox().notifications.length;
      await tapTwice(page.getByLabel('Elimina notifica').last(), pause);
      await page.waitForTimeout(500);
      assert.equal(inbox().notifications.length, before - 1);
    }
    assert.deepEqual(inbox().preferences, preferences);
  },
  { at: atLunch, holdsClock: true },
);

walk(
  'who taps twice slowly signs no declaration unread',
  async (manager) => {
    await manager.signIn('Marco Esposito');
    await openStoreMissions(manager);
    await manager.page
      .getByRole('button', { name: 'Assegna missione', exact: true })
      .and(manager.page.locator(':not([aria-disabled=true])'))
      .click();
    await manager.press('Verifica operazione');
    await manager.press('Conferma operazione');
    await manager.sees('Luca Moretti · Da compilare');

    const worker = await manager.another();
    await worker.signIn('Luca Moretti');
    await openOwnMission(worker);
    await worker.press('Ho letto la guida');
    await worker.press('Conferma operazione');
    await fillIn(worker);
    await tapTwice(worker.button('Riepilogo e invio'), 450);
    await worker.button('Confermo la dichiarazione e invio').waitFor();
    await manager.press('Aggiorna supervisione');
    await manager.sees('Luca Moretti · Da compilare');
  },
  { at: atLunch, holdsClock: true },
);

walk(
  'who taps twice slowly sees the proof of a delivery before it is saved',
  async (driver) => {
    await driver.signIn('Karim Benali');
    await driver.page.context().grantPermissions(['camera']);
    await driver.pointCameraAt('La porta di casa');
    await openDriverArea(driver);
    await driver.press('Foto prova di consegna');
    await tapTwice(driver.button('Scatta foto'), 600);
    await driver.button('Salva prova di consegna').waitFor();
    await driver.page.waitForTimeout(500);
    assert.ok(runsOf(driver.circuit).every(({ proof }) => proof === null));
  },
  { at: atLunch, holdsClock: true },
);
