import { referenceStores } from '#/shop/service/reference/stores';
import { type Order, orderCode } from '../dev/circuit/areas/shop/order';
import { ordersOf } from '../dev/circuit/areas/shop/orders';
import { shopOf } from '../dev/circuit/areas/shop/shops';
import { atLunch } from './support/shopOrders';
import { type Phone, walk } from './support/walk';

walk(
  'a past order is reviewed once and ordered again, and a table’s code opens its store',
  async (member) => {
    const { circuit, page, press, type, sees, seesNo } = member;
    await member.signIn('Giulia Ferrari');
    await press('Ordina');
    await press('Ordini');
    await press('Storico (12)');
    const order = paidOrder(member, 'Pizzeria Vesuvio');
    await press(`Dettagli ordine ${orderCode(order)}`);

    await press('Recensione');
    await press('Voto 4 su 5');
    await type('Testo recensione', 'Impasto leggero e consegna puntuale.');
    circuit.fail({ action: 'submitNativeReview', kind: 'lost' });
    await press('Invia recensione');
    await sees(/^Recensione non confermata/);
    await press('Riprendi lo stesso invio');
    await sees('50 punti contabilizzati');
    await press('Chiudi');

    await press('Riordina');
    const count = order.lines.reduce((total, { quantity }) => total + quantity, 0);
    const cart = `Il Tuo Ordine (${count} ${count === 1 ? 'articolo' : 'articoli'})`;
    await sees(cart);
    await sees('Pizzeria Vesuvio');
    await press('Chiudi');
    await seesNo(cart);

    const trattoria = referenceStores.find(({ name }) => name === 'Trattoria sulla Mosa');
    await member.pointCameraAt(`https://zefo.test/tavolo?pv=${trattoria?.id}&table=T12`);
    await page.context().grantPermissions(['camera']);
    await press('QR Tavolo');
    await press('Scansiona QR tavolo');
    await press('Apri menu del negozio');
    await sees('Cambia con il mercato: chiedi in trattoria che cosa c’è sopra questa volta.');
    await press('Riprendi carrello');
    await sees(cart);
  },
  { at: atLunch },
);

/** The newest order that the member paid in a store. */
function paidOrder({ circuit }: Phone, store: string): Order {
  const { memberId } = circuit.person('Giulia Ferrari');
  return ordersOf(circuit).find(
    (order) =>
      order.memberId === memberId &&
      order.status === 'completed' &&
      shopOf(circuit, order.storeId).name === store,
  ) as Order;
}
