import assert from 'node:assert/strict';
import { runsOf } from '../dev/circuit/areas/delivery/runs';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { type Phone, walk } from './support/walk';

/** The card of the run to an address: the innermost block around it that says how the run stands. */
function standing({ page }: Phone, address: string, state: string) {
  return page.getByRole('button').filter({ hasText: address }).filter({ hasText: state }).first();
}

walk(
  'a driver claims, starts, cashes and completes a run, and the store sees it move',
  async (driver) => {
    const { circuit, press, sees } = driver;
    const address = 'Rue Hors-Château 41, 4000 Liège';
    const store = await driver.another();
    await store.signIn('Marco Esposito');
    await openTool(store, 'Operazioni', 'Consegne');
    await standing(store, address, 'Libero — da prendere').waitFor();

    await driver.signIn('Karim Benali');
    await press('Altro');
    await press(/^Driver/);
    await sees('Consegne live');
    await standing(driver, address, 'Libero').click();
    await press('Prendi questo ticket');
    await standing(store, address, 'Da avviare').waitFor();

    const map = driver.page.context().waitForEvent('page');
    await press('Inizia navigazione');
    await (await map).close();
    await standing(store, address, 'In viaggio').waitFor();

    await press('Ho incassato i contanti');
    await sees('Hai ricevuto 31.50 €?');
    await press('Sì, ricevuti');
    await standing(store, address, 'Incassato').waitFor();

    await press('CONSEGNATO');
    await store.press(/^Chiuse oggi/);
    await standing(store, address, 'Consegnata').waitFor();
    const run = runsOf(circuit).find((one) => one.address === address);
    assert.equal(run?.state, 'delivered');
  },
  { at: atLunch },
);
