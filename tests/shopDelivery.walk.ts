import { add, atLunch, newestOrder, openCart, openMenu, pressOn } from './support/shopOrders';
import { walk } from './support/walk';

const address = {
  'Nome destinatario': 'Giulia Ferrari',
  'Via e numero civico': 'Rue Hors-Château 54',
  CAP: '4000',
  Città: 'Liège',
  Telefono: '0470 41 28 16',
};

walk(
  'an order paid online is brought to an address of the phone’s book',
  async (member) => {
    const { page, press, type, sees } = member;
    await member.signIn('Giulia Ferrari');
    const desk = await member.another();
    await desk.signIn('Marco Esposito');

    await press('Ordina');
    await press('Indirizzi');
    await press('Aggiungi indirizzo');
    for (const [field, text] of Object.entries(address)) await type(field, text);
    // Pressed by mistake, it takes nothing away yet.
    await press('Home');
    await press('Salva indirizzo');
    await press('‹ Ordina');

    await openMenu(member, 'Pizzeria Vesuvio');
    await add(member, 'diavola');
    await openCart(member);
    await press('Aumenta quantità');
    await press('Consegna');
    await press('Scegli dalla rubrica indirizzi');
    await press('Usa per questa consegna');
    await press('Verifica indirizzo e costo');
    await press('Paga ora');
    await press('Conferma Ordine • 26,50 €');
    await sees('Rue Hors-Château 54, 4000 Liège');
    const opened = page.context().waitForEvent('page');
    await press('Confermo');
    const payment = await opened;
    await desk.press(/Nuova consegna/);
    await payment.getByRole('button', { name: 'Paga 26,50 €' }).click();
    await member.seesNo('Paga ora');

    const order = newestOrder(member);
    await pressOn(desk, order, 'Conferma');
    await pressOn(desk, order, 'In Preparazione');
    await pressOn(desk, order, 'Pronto');
    await pressOn(desk, order, 'Invia ai driver');
    await member.pass(1.1);
    await sees('Il driver è in arrivo con il tuo ordine.');
    await member.pass(4);
    await pressOn(desk, order, 'Ritirato dal Cliente');
    await press('Storico (13)');
    await press(`Dettagli ordine ${order.slice(1)}`);
    await sees('Totale accreditato al cliente: 120 NB');
  },
  { at: atLunch, holdsClock: true },
);
