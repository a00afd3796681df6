import assert from 'node:assert/strict';
import { purchasesBy } from '../dev/circuit/town/ledger';
import { type Member, memberOf } from '../dev/circuit/town/members';
import { type Phone, walk } from './support/walk';

const giulia = 'a4d81f6e-903b-4c57-b2e8-16f7c05d3b01';

/** What Giulia has paid since her phone was opened. */
function paidFrom({ circuit }: Phone) {
  const member = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
  const before = purchasesBy(member, circuit).length;
  return () => {
    const purchases = purchasesBy(member, circuit);
    return purchases
      .slice(0, purchases.length - before)
      .map(({ amountMinor, pointsSpent }) => [amountMinor, pointsSpent]);
  };
}

async function openTill({ press }: Phone): Promise<void> {
  await press('Tasti veloci');
  await press('Cassa veloce');
}

walk(
  'one sale and one booking, though the answer is lost, the app dies and others take over',
  async (phone) => {
    const { circuit, page, press, type, sees, seesNo } = phone;
    const paid = paidFrom(phone);
    await phone.signIn('Marco Esposito');
    const customer = await phone.another();
    await customer.signIn('Giulia Ferrari');

    await openTill(phone);
    await page.context().grantPermissions(['camera']);
    await phone.pointCameraAt(giulia);
    await press('Scansiona QR');
    await sees('Cliente selezionato: Giulia Ferrari');
    // The amount is typed right away: nothing has to be tapped before.
    await page.locator('[aria-label="Importo in euro"]:focus').waitFor();
    await page.keyboard.type('18,40');
    await type('Punti da utilizzare', '400');
    circuit.fail({ action: 'create', kind: 'lost' });
    await press('Prepara ordine');
    await sees(/^Operazione non confermata/);
    await phone.restart();

    const elsewhere = await phone.another();
    await elsewhere.signIn('Marco Esposito');
    await openTill(elsewhere);
    await elsewhere.press('Riprendi ordine');
    await elsewhere.sees('14,40 €');

    await openTill(phone);
    await press('Riprendi ordine');
    await sees('14,40 €');
    circuit.fail({ action: 'confirm', kind: 'lost' });
    await press('Confermo: contanti ricevuti');
    await sees(/^Operazione non confermata/);
    await phone.restart();
    await elsewhere.press('Confermo: contanti ricevuti');
    await elsewhere.sees('Incasso registrato e punti contabilizzati.');

    const colleague = await phone.another();
    await colleague.signIn('Luca Moretti');
    await openTill(colleague);
    await colleague.sees('Prepara ordine');

    await openTill(phone);
    await press('Riprendi ordine');
    await sees(/^Questo ticket è già contabilizzato/);
    assert.deepEqual(paid(), [[1440, 400]]);
    await press('Prossimo cliente');
    await sees('Prepara ordine');
    await seesNo('Cliente selezionato: ');

    await customer.press('Wallet');
    await customer.sees('Pizzeria Vesuvio');
    await customer.press('Altro');
    await customer.press(/^Notifiche/);
    await customer.sees('Il tuo acquisto: Pizzeria Vesuvio.');
  },
);
