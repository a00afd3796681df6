import assert from 'node:assert/strict';
import { sendSample } from '../dev/circuit/machine/samplePushes';
import { atLunch, newestOrder, openCart } from './support/shopOrders';
import { walk } from './support/walk';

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
    await press('Tasti veloci');
    await press('Cassa veloce');
    await sees('Scansiona QR');
    await owner.back();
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

/** Each tool that opens for the owner of a store, with something that only its own screen says. */
const tools: [category: string, chip: string, text: string | RegExp][] = [
  ['Operazioni', 'Telefono', /^Cerca il cliente ZEFO/],
  ['Operazioni', 'Sala', 'Sala interna'],
  ['Operazioni', 'Prenot.', 'Nuova prenotazione'],
  ['Operazioni', 'Cassa', 'Cassa veloce'],
  ['Operazioni', 'Consegne', 'Situazione live'],
  ['Gestione', 'Controllo PV', 'Aggiorna supervisione'],
  ['Gestione', 'Menu', 'Nuovo Prodotto'],
  ['Gestione', 'Permessi', 'Permessi del team'],
  ['Gestione', 'Team', 'GESTIONE OPERATIVA'],
  ['Gestione', 'Driver', 'Storico importato'],
  ['Gestione', 'Mappa', 'Mappa persone'],
  ['Gestione', 'Impostaz.', 'Copertina'],
  ['Gestione', 'Dati', 'Salva configurazione'],
  ['Crescita', 'Dashboard', 'Ordini aperti'],
  ['Crescita', 'Analytics', 'Prodotti più venduti'],
  ['Crescita', 'Stock', 'Stock PV'],
  ['Crescita', 'Marketing', 'Nuova Campagna'],
  ['Crescita', 'Storie', /^Consulta contenuti/],
];

walk('every tool of a store opens for its owner, and the way back leads out of each', async (owner) => {
  const { press, sees, seesNo, back } = owner;
  await owner.signIn('Marco Esposito');
  await press('Altro');
  await press('Punto vendita');
  for (const [category, chip, text] of tools) {
    await sees('Ordini del negozio');
    await press(/^Cambia$/);
    await press(category);
    await press(chip);
    await sees(text);
    await seesNo('Questa sezione ha avuto un problema');
    await back();
  }
  await sees('Ordini del negozio');
  await back();
  await sees('Punto vendita');
});

walk('an employee finds the tools of the day, and not those of the owner', async (employee) => {
  const { page, circuit, press, sees, button } = employee;
  const registered = page.waitForResponse((reply) =>
    Boolean(reply.request().postData()?.includes('"pushRegister"')),
  );
  await employee.signIn('Luca Moretti');
  await registered;
  sendSample(circuit, circuit.person('Luca Moretti'), 'pv_autonomy');
  await page.getByRole('button', { name: /Stock punti quasi finito/ }).click();
  await sees('GIORNI DI AUTONOMIA');
  await press(/^Cambia$/);
  await press('Gestione');
  for (const closed of ['Controllo PV', 'Menu', 'Permessi', 'Impostaz.', 'Dati']) {
    assert.equal(await button(closed).isDisabled(), true, closed);
  }
});
