import { openOrderMovements } from './support/orderMovements';
import { atLunch, buyPizza } from './support/shopOrders';
import { walk } from './support/walk';

walk(
  'an order’s movements lead back to the order, or on to all that the wallet holds',
  async (phone) => {
    const { page, press, sees, seesNo, back } = phone;
    await phone.signIn('Giulia Ferrari');
    await openOrderMovements(phone);
    await sees(/^Cronologia NB \(\d\)$/);
    await press(/^Dettaglio movimento /);
    await sees('Dettaglio transazione');
    await back();
    await press('Ricarica');
    await back();
    await press('‹ Torna all’ordine');
    await press('Vedi movimenti nel Wallet');
    await sees('Movimenti di questo ordine');
    await back();
    await press('Vedi movimenti nel Wallet');
    await press('Mostra tutti i movimenti');
    await seesNo('Movimenti di questo ordine');

    await press('Apri lo storico completo');
    // The list pushes the next button to where this one was: nobody looks and presses sooner.
    await page.waitForTimeout(750);
    await press('Altri movimenti');
    await sees('Cronologia NB (100)');
    await sees('Contatori Nubix');
    await back();
    await seesNo('Contatori Nubix');

    await press('Invia');
    await press('Ricevi punti · Il mio QR →');
    await sees('Il tuo QR ZEFO');
    await press('‹ Contatti');
    await press('Invia tramite codice o QR →');
    await sees('Codice ZEFO del destinatario');
    await back();

    await press('Ricarica');
    await press('Ricarica 2026-11');
    await sees('nov 2026');
    await press('Altre commissioni →');
    await back();
    await sees('Storico completo');
  },
  { at: atLunch },
);

walk(
  'a commission comes in while the wallet is open',
  async (phone) => {
    const { page, press, sees } = phone;
    await phone.signIn('Marco Esposito');
    await openOrderMovements(phone);
    await press('Mostra tutti i movimenti');
    const balance = await page.getByLabel(/^Saldo \d+ NB$/).getAttribute('aria-label');

    const buyer = await phone.another();
    await buyer.signIn('Emma Dubois');
    await buyPizza(buyer);
    await buyer.seesNo('Paga ora');

    await phone.pass(0.6);
    await page.getByLabel(`${balance}`, { exact: true }).waitFor({ state: 'detached' });
    await sees('Emma Dubois');
  },
  { at: atLunch, holdsClock: true },
);
