import { atLunch, newestOrder, openCart } from './shopOrders';
import { walk } from './walk';

walk(
  'an owner changes the store, and takes an order for a member on the phone',
  async (owner) => {
    const { press, type, sees } = owner;
    await owner.signIn('Marco Esposito');
    await press('Altro');
    await press('Punto vendita');
    await sees('Ordini del negozio');
    await press('Caffè della Cattedrale');
    await sees('⇄ 2/2');
    await sees('Ordini del negozio');
    await press(/^Ordini$/);
    await press('Telefono');

    await type('Nome, email, telefono o username…', '0470 41');
    await press('Cerca');
    await press('Giulia Ferrari');
    await press('Personalizza Fior di latte');
    await press('Aggiungi · 9,00 €');
    await openCart(owner);
    await press(/^Conferma Ordine/);
    await press('Confermo');
    await sees('Ordine telefonico creato e inserito nella coda del PV.');
    await press(/^Telefono$/);
    await press('Ordini');
    await sees(newestOrder(owner));
  },
  { at: atLunch },
);
