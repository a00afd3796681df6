import { referenceStores } from '#/shop/service/reference/stores';
import { orderCode } from '../../dev/circuit/areas/shop/order';
import { ordersOf } from '../../dev/circuit/areas/shop/orders';
import { add, atLunch, openCart, pressOn } from '../support/shopOrders';
import { screens } from '../support/shots';

const vesuvio = referenceStores[0]?.id;

screens(
  'shop',
  async (phone, shot) => {
    const { circuit, page, press, type, sees } = phone;
    await phone.signIn('Giulia Ferrari');
    await press('Ordina');
    await sees('28 negozi');
    await shot('01-directory', { height: 1400 });
    await press('Mappa negozi');
    await page.waitForTimeout(1200);
    await shot('02-directory-map', { height: 1400 });
    await press('Elenco');

    await type('Cerca negozi, città o un piatto', 'trattoria');
    await press('Trattoria sulla Mosa');
    await sees('Pizza del mese');
    await page.waitForTimeout(1200);
    await shot('03-menu');
    await press('Personalizza Regina Margherita');
    await press('burrata');
    await shot('04-dish', { height: 1400 });
    await press(/^Aggiungi · /);
    await add(phone, 'tagliatelle');
    await shot('05-menu-search');
    await openCart(phone);
    await press('12:55');
    await press('50%');
    await press('10%');
    await page.waitForTimeout(1200);
    await shot('06-cart', { height: 2500 });
    await press(/^Conferma Ordine/);
    await sees('Controlla il tuo ordine');
    await shot('07-review');
    circuit.fail({ action: 'create', kind: 'lost' });
    await press('Confermo');
    await sees(/^Risposta non confermata/);
    await shot('08-unanswered');
    await press('Riprendi lo stesso invio');
    await sees('Vedi il tuo Ordine');
    await shot('09-created');
    await press('Vedi il tuo Ordine');
    await sees('In corso (2)');
    await shot('10-orders', { height: 1400 });
    await press('Storico (12)');
    await page
      .getByRole('button', { name: /^Dettagli ordine/ })
      .first()
      .click();
    await shot('11-past-order', { height: 2300 });
    await press('Recensione');
    await press('Voto 5 su 5');
    await shot('12-store-review');
    await press('Chiudi');

    await press('Indirizzi');
    await shot('13-addresses');
    await press('Aggiungi indirizzo');
    await shot('14-address', { height: 1400 });
    await press('QR Tavolo');
    await press('Inserisci codice manualmente');
    await shot('15-table');

    await press('‹ Ordina');
    await press('‹ Tutti i negozi');
    await press('Pizzeria Vesuvio');
    await add(phone, 'diavola');
    await openCart(phone);
    await press('Consegna');
    await press('Verifica indirizzo e costo');
    await shot('16-delivery', { height: 2500 });
    await press('Chiudi');
    await press('‹ Tutti i negozi');
    circuit.fail({ action: 'catalog', kind: 'refused', code: 'SERVICE_UNAVAILABLE', status: 503 });
    await type('Cerca negozi, città o un piatto', 'osteria');
    await press('Osteria del Perron');
    await sees(/^Menu non disponibile/);
    await shot('17-no-menu');
  },
  { at: atLunch },
);

screens(
  'desk',
  async (phone, shot) => {
    const { circuit, page, press, type, sees } = phone;
    await phone.signIn('Marco Esposito');
    await press('Altro');
    await press('Punto vendita');
    await sees('Ordini del negozio');
    await page.waitForTimeout(1200);
    await shot('01-desk');
    await shot('02-desk-whole', { height: 3600 });
    const [ready] = ordersOf(circuit).filter(({ storeId, status, address }) => {
      return storeId === vesuvio && status === 'ready' && !address;
    });
    await pressOn(phone, `#${ready && orderCode(ready)}`, 'Ritirato dal Cliente');
    await shot('03-collection');
    await pressOn(phone, `#${ready && orderCode(ready)}`, '💵 Pagato in contanti');
    await sees(/^Incasso registrato e punti/);
    await shot('04-collected');
    await page.getByRole('heading', { name: 'Ordini Completati' }).scrollIntoViewIfNeeded();
    await page
      .getByRole('button', { name: /^Dettagli ordine completato/ })
      .first()
      .click();
    await shot('05-history');

    await press('Ordini');
    await shot('06-tools');
    await press('Gestione');
    await shot('07-more-tools');
    await press('Menu');
    await shot('08-in-preparation');
    await press('Menu');
    await press('Operazioni');
    await press('Telefono');
    await type('Nome, email, telefono o username…', 'giulia');
    await press('Cerca');
    await sees('Ordina →');
    await shot('09-phone-search');
    await press('Giulia Ferrari');
    await sees('Margherita del giorno');
    await shot('10-phone-order');
  },
  { at: atLunch },
);

screens('desk-without-a-store', async (phone, shot) => {
  const { circuit, press, sees } = phone;
  await phone.signIn('Marco Esposito');
  await press('Altro');
  await sees('Punto vendita');
  for (const path of ['delivery', 'shop'])
    circuit.fail({ path, action: 'context', kind: 'refused', status: 503 });
  await press('Punto vendita');
  await phone.page.waitForTimeout(1500);
  await shot('01-failed');
});
