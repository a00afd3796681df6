import assert from 'node:assert/strict';
import { points } from '#/merchant/workspace/stock/stockFormats';
import { type Shop, shopsOf } from '../dev/circuit/areas/shop/shops';
import { stockOf } from '../dev/circuit/areas/shop/stock';
import { monthlyStatement } from '../dev/circuit/areas/stock/forecasts';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { type Phone, walk } from './support/walk';

const pizzeriaOf = ({ circuit }: Phone) => shopsOf(circuit)[0] as Shop;

/** What the pizzeria still has to give. */
const pointsLeft = (phone: Phone) => stockOf(pizzeriaOf(phone), phone.circuit);

const openStock = (phone: Phone) => openTool(phone, 'Crescita', 'Stock');

walk(
  'a store sees its points run out, buys more by request and by card, and takes its statement along',
  async (owner) => {
    const { circuit, page, press, type, sees } = owner;
    await owner.signIn('Marco Esposito');
    const office = await owner.another();
    const registered = office.page.waitForResponse((reply) =>
      Boolean(reply.request().postData()?.includes('"pushRegister"')),
    );
    await office.signIn('Chiara Romano');
    await registered;
    await openStock(owner);
    await sees('GIORNI DI AUTONOMIA');
    const first = pointsLeft(owner);
    await sees(`${first} punti stock`);

    await press('Autonomia da garantire 15 giorni');
    await press('Acquista punti');
    await sees(/^Quantità precompilata: \d+ punti/);
    await type('Quantità punti stock', '5000');
    circuit.fail({ action: 'request', kind: 'lost' });
    await press('Richiedi ricarica manuale');
    await sees(/^Una richiesta precedente deve essere risolta/);
    // The banner shows for a few seconds only.
    await office.page.getByRole('button', { name: /Ricarica da verificare/ }).click();
    await owner.restart();
    await openStock(owner);
    await sees('La richiesta precedente risulta già registrata.');
    await sees('5000 punti · 60,50 € · In verifica');

    await office.sees('Verifica amministrativa');
    await office.type('Motivo verifica offline', 'Bonifico ricevuto oggi');
    await office.press('Approva pagamento offline');
    await office.press('Pagamento verificato');
    await office.sees('Pagamento offline verificato e stock accreditato.');
    assert.equal(pointsLeft(owner), first + 5_000);

    await type('Quantità punti stock', '1000');
    const opened = page.context().waitForEvent('page');
    await press('Paga con carta');
    const payment = await opened;
    await payment.getByRole('button', { name: /^Paga \d/ }).click();
    await payment.getByText('Pagamento riuscito.').waitFor();
    await press('Aggiorna stato pagamento');
    await sees('Pagamento confermato: lo stock è stato accreditato.');
    await sees(`${first + 6_000} punti stock`);

    await press('Rendiconto mensile');
    const bought = monthlyStatement(pizzeriaOf(owner), '2027-01', circuit).totals.purchased;
    await sees(`Acquistati: +${points(bought)} pt`);
    await press('Esporta CSV');
    await sees(`"Punti acquistati";"${bought}"`);
    await press('Copia');
    await sees('📊 Rendiconto CSV pronto.');
    const printed = page.waitForEvent('frameattached');
    await press('Esporta PDF');
    await printed;
  },
  { at: atLunch },
);
