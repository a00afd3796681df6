import assert from 'node:assert/strict';
import { runsOf } from '../dev/circuit/areas/delivery/runs';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { ticketOf } from './support/tickets';
import { walk } from './support/walk';

const address = 'Rue Darchis 12, 4000 Liège';

walk(
  'a store makes a run of a photographed ticket, once though the app dies meanwhile, and a driver a trip',
  async (store) => {
    const { circuit, page, press, sees, restart } = store;
    await store.signIn('Marco Esposito');
    await page.context().grantPermissions(['camera']);
    await store.pointCameraAt(ticketOf({ reference: '2061', customer: 'Elena Marchal', total: '31,50' }));
    await openTool(store, 'Operazioni', 'Consegne');
    circuit.fail({ action: 'scanExtract', kind: 'refused', code: 'TICKET_AI_UNAVAILABLE' });
    await press(/^SCATTA FOTO TICKET/);
    await press('Scatta');
    await sees('Lettura AI non riuscita (TICKET_AI_UNAVAILABLE). Foto conservata: completa i dati a mano.');
    await page.getByRole('textbox', { name: 'Indirizzo di consegna' }).waitFor();
    assert.equal(await page.getByLabel('Indirizzo di consegna').inputValue(), address);
    await press(/Karim Benali$/);

    circuit.fail({ action: 'create', kind: 'lost' });
    circuit.fail({ action: 'create', kind: 'late', milliseconds: 60_000 });
    await press('Crea corsa e invia al driver');
    await sees('Connessione interrotta: recupero della stessa consegna…');
    await restart();

    await openTool(store, 'Operazioni', 'Consegne');
    await press('Riprendi invio della consegna');
    await sees('Corsa inviata a Karim Benali — in attesa del suo telefono…');
    const runs = runsOf(circuit).filter((run) => run.address === address);
    assert.deepEqual(
      runs.map(({ amountMinor, customerName, photo }) => [amountMinor, customerName, Boolean(photo)]),
      [[3150, 'Elena Marchal', true]],
    );

    const driver = await store.another();
    await driver.signIn('Karim Benali');
    await driver.press('Altro');
    await driver.press(/^Driver/);
    await driver.sees(address);
    await sees('Karim Benali ha ricevuto la comanda ✓');

    await driver.page.context().grantPermissions(['camera']);
    await driver.pointCameraAt(ticketOf({ reference: '2062', customer: 'Luc Baeten', total: '18,00' }));
    await driver.press('Foto ticket');
    await driver.press('Scatta');
    await driver.sees('Dati essenziali estratti — verifica il ticket');
    await driver.press('Crea il mio viaggio');
    await driver.sees('Viaggio creato: è nella tua coda.');
    assert.equal(runsOf(circuit).at(0)?.driverUserId, circuit.person('Karim Benali').userId);
  },
  { at: atLunch },
);

walk('the till takes a total and a name from a ticket', async ({ page, press, sees, ...cashier }) => {
  await cashier.signIn('Marco Esposito');
  await page.context().grantPermissions(['camera']);
  await cashier.pointCameraAt(ticketOf({ reference: '88', customer: 'Giulia', total: '12,40' }));
  await press('Tasti veloci');
  await press('Cassa veloce');
  await press('Foto ticket');
  await press('Scatta e leggi');
  await sees('Controlla il totale e scegli il cliente prima di preparare l’ordine.');
  await press('Usa ticket in cassa');
  await sees('Ticket acquisito. Scansiona il QR del cliente o cercalo per nome.');
  assert.equal(await page.getByLabel('Importo in euro').inputValue(), '12.40');
});
