import assert from 'node:assert/strict';
import { issuesOf } from '../dev/circuit/areas/delivery/issues';
import { runsOf } from '../dev/circuit/areas/delivery/runs';
import type { Payment } from '../dev/circuit/areas/shop/payments';
import { markerOf, openDriverArea } from './support/drivers';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { type Phone, walk } from './support/walk';

const address = 'Rue Vaudrée 92, 4031 Angleur';

const runTo = ({ circuit }: Phone) => runsOf(circuit).find((run) => run.address === address);

/** The page that the code leads to, on the customer's own phone. */
async function pay({ circuit, page }: Phone) {
  const payments = circuit.state('payments', () => new Map<string, Payment>());
  const customer = await page.context().newPage();
  await customer.goto(new URL(`/circuit/payment/${[...payments.keys()].at(-1)}`, page.url()).href);
  await customer.getByRole('button', { name: 'Paga 42,80 €' }).click();
  await customer.getByText('Pagamento riuscito.').waitFor();
}

walk(
  'a card payment by QR at the door moves the run to its completion',
  async (driver) => {
    const { press, sees } = driver;
    await driver.signIn('Karim Benali');
    await openDriverArea(driver);
    await press('Incassa con QR');
    await sees('Incasso con carta · 42.80 €');
    await sees('In attesa del pagamento…');
    await pay(driver);
    await driver.pass(0.1);
    await sees('Pagato. Puoi consegnare e chiudere il viaggio.');
    await press('Chiudi');
    await press('CONSEGNATO');
    await driver.seesNo('CONSEGNATO');
    assert.equal(runTo(driver)?.state, 'delivered');
  },
  { at: atLunch, holdsClock: true },
);

walk(
  'the photo that proves a delivery and the report of a problem outlive the app',
  async (driver) => {
    const { circuit, press, sees, restart } = driver;
    await driver.signIn('Karim Benali');
    await driver.page.context().grantPermissions(['camera']);
    await driver.pointCameraAt('La porta di casa');
    await openDriverArea(driver);
    await press('Foto prova di consegna');
    await press('Scatta foto');
    circuit.fail({ action: 'proofSave', kind: 'unreachable' });
    await press('Salva prova di consegna');
    await sees('Foto non confermata. Riprova il salvataggio della stessa foto.');
    assert.equal(runTo(driver)?.proof, null);
    await restart();
    await openDriverArea(driver);
    await press('Foto prova di consegna');
    await press('Salva prova di consegna');
    await sees('Prova di consegna salvata.');
    assert.match(runTo(driver)?.proof ?? '', /^\/9j\//);

    await press('Segnala problema');
    await press('Cliente assente');
    await driver.type('Descrizione del problema', 'Nessuno risponde al citofono');
    // Nothing is lost at the first press.
    await driver.back();
    circuit.fail({ action: 'issueReport', kind: 'lost' });
    await press('Invia segnalazione');
    await sees(/^Invio non riuscito/);
    await restart();
    await openDriverArea(driver);
    await press('Segnala problema');
    await sees('Segnalazione non ancora inviata: puoi rimandarla.');
    await press('Invia segnalazione');
    await sees('Segnalazione inviata al punto vendita.');
    const told = issuesOf(circuit).filter(({ deliveryId }) => deliveryId === runTo(driver)?.id);
    assert.equal(told.length, 1);
  },
  { at: atLunch },
);

walk(
  'the store watches a driver ride to the door and back',
  async (store) => {
    const { page, sees } = store;
    /** Minute by minute: the circuit's drivers move when the store asks, and its list is read once a minute. */
    async function passUntil(holds: () => Promise<boolean>) {
      while (!(await holds())) await Promise.all([page.waitForResponse(/\/api\/mobile\//), store.pass(1)]);
    }
    await store.signIn('Marco Esposito');
    await openTool(store, 'Operazioni', 'Consegne');
    await sees('DRIVER IN VIAGGIO ORA');
    const marker = markerOf(store, 'Paolo Rinaldi');
    await marker.click();
    await sees('#2039 · Rue Large-Voie 61, 4040 Herstal');
    await passUntil(() => page.getByText('Rientro · #2039 · Rue Large-Voie 61, 4040 Herstal').isVisible());
    await passUntil(() => marker.isHidden());
  },
  { at: atLunch, holdsClock: true },
);
