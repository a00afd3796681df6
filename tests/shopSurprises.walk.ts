import assert from 'node:assert/strict';
import { ordersOf } from '../dev/circuit/areas/shop/orders';
import { shopsOf } from '../dev/circuit/areas/shop/shops';
import { holdUp } from './support/circuit';
import { add, atLunch, newestOrder, openCart, openMenu } from './support/shopOrders';
import { walk } from './support/walk';

walk(
  'a dish that ran out is marked in the cart, and a confirmed order outlives its screen',
  async (member) => {
    const { circuit, page, press, sees, seesNo, button } = member;
    await member.signIn('Giulia Ferrari');
    await openMenu(member, 'Pizzeria Vesuvio');
    await add(member, 'marinara');
    await add(member, 'cola');
    await openCart(member);
    await sees(/^Ritiro appena pronto/);
    // It takes points once the shop has answered for this cart. The next word on it is that of the confirmation.
    await button('50%').click({ trial: true });
    const menu = shopsOf(circuit).find(({ name }) => name === 'Pizzeria Vesuvio')?.menu ?? [];
    for (const dish of menu) if (dish.name === 'Cola') dish.is_available = false;
    await press('Conferma Ordine • 11,50 €');
    await sees('Non più disponibile');
    await press('Togli i prodotti non disponibili');
    await press('Conferma Ordine • 8,00 €');
    await sees('Controlla il tuo ordine');

    const before = ordersOf(circuit).length;
    const letOrderGo = holdUp(circuit, { path: 'shop', action: 'context' });
    await press('Confermo');
    await press('Chiudi');
    await press('Chat');
    await page.waitForTimeout(500);
    assert.equal(ordersOf(circuit).length, before);
    letOrderGo();
    await press('Ordina');
    await sees(/Confermato!/);
    await sees(newestOrder(member));
    assert.equal(ordersOf(circuit).length, before + 1);
    await press('Vedi il tuo Ordine');

    await press('Home');
    await openMenu(member, 'Pizzeria Vesuvio');
    await add(member, 'marinara');
    await openCart(member);
    await press('Conferma Ordine • 8,00 €');
    await sees('Controlla il tuo ordine');
    circuit.fail({ action: 'create', kind: 'refused', code: 'SHOP_CLOSED' });
    const letQuoteGo = holdUp(circuit, { action: 'quote' });
    await press('Confermo');
    await press('Chiudi');
    await press('Chat');
    await sees('Situazione live');
    letQuoteGo();
    await page.getByText('Ordine non inviato').waitFor();
    await press('OK');
    await seesNo('Ordine non inviato');
  },
  { at: atLunch },
);

walk(
  'somebody outside the circuit is led to joining it, and keeps their cart',
  async (member) => {
    const { press, type, sees } = member;
    await member.signIn('Davide Conti');
    await type('Nome', 'Davide');
    await type('Cognome', 'Conti');
    await type('Telefono', '0470 99 88 77');
    await press('Continua');
    await press('Ordina');
    await type('Cerca negozi, città o un piatto', 'vesuvio');
    await press('Pizzeria Vesuvio');
    await add(member, 'marinara');
    await openCart(member);
    await press('Conferma Ordine • 8,00 €');
    await press('Vai all’iscrizione');
    await sees('Il tuo profilo nel circuito non è ancora attivo.');
    await press('Ordina');
    await press('Riprendi carrello');
    await sees('Marinara');
    await press('Aumenta quantità');
    await sees('16,00 €');
  },
  { at: atLunch },
);
