import { join } from 'node:path';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { walk } from './support/walk';

walk(
  'guests sit down at two tables, and others reserve, arrive and leave',
  async (owner) => {
    const { press, type, sees, seesNo, restart } = owner;
    await owner.signIn('Marco Esposito');
    await openTool(owner, 'Operazioni', 'Sala');
    await press('3, 4 posti');
    await press('4, 4 posti');
    await sees('Apri tavolo · 3 + 4');
    await type('Ospiti', '7');
    await type('Nome cliente (facoltativo)', 'Famiglia Rossi');
    await press('Apri sessione');
    await sees('7 ospiti · Famiglia Rossi · In corso');
    await restart();
    await openTool(owner, 'Operazioni', 'Sala');
    await sees('7 ospiti · Famiglia Rossi · In corso');
    await owner.button('3, Occupato').waitFor();
    await press('Chiudi');
    await seesNo(/Famiglia Rossi/);

    await press(/^Sala$/);
    await press('Prenot.');
    await type('Nome cliente', 'Anna Rossi');
    await type('Telefono', '+32 470 11 22 33');
    await type('Ora', '12:30');
    await press('8 · 2');
    await press('Conferma prenotazione');
    await sees('Anna Rossi · 2');
    // The first of the list comes first.
    await owner.page.getByRole('button', { name: 'Arrivato' }).first().click();
    await sees('Al tavolo');
    await restart();
    await openTool(owner, 'Operazioni', 'Sala');
    await sees('2 ospiti · Anna Rossi · In corso');
    await press(/^Sala$/);
    await press('Prenot.');
    await press('Completa');
    await seesNo('Anna Rossi · 2');
  },
  { at: atLunch },
);

walk('an owner reads the sales of a week and takes them along', async (owner) => {
  const { press, sees } = owner;
  await owner.signIn('Marco Esposito');
  await openTool(owner, 'Crescita', 'Analytics');
  await sees('Prodotti più venduti');
  await press('Settimana');
  await sees('Incasso nel tempo');
  await press('Esporta CSV');
  await sees(/Analytics punto vendita;Settimana/);
  await press('Chiudi');
  await sees('📊 CSV pronto.');
  await press('Indietro');
  await sees('Ordini del negozio');
});

walk('an owner sets the store’s alerts and logo, and both outlive the app', async (owner) => {
  const { page, press, sees, restart, button } = owner;
  await owner.signIn('Marco Esposito');
  await openTool(owner, 'Gestione', 'Impostaz.');
  await press('Consegne: attivi');
  await sees('Consegne: disattivati');
  await press('Non attivo');
  await owner.type('Inizio orario silenzioso', '24:00');
  await page.keyboard.press('Tab');
  await page.getByLabel('Inizio orario silenzioso').and(page.locator('[value="23:30"]')).waitFor();
  const choosing = page.waitForEvent('filechooser');
  await press('Aggiungi logo');
  await (await choosing).setFiles(join(__dirname, '../dev/circuit/areas/shop/photos/diavola.jpg'));
  await button('Rimuovi logo').waitFor();
  await restart();
  await openTool(owner, 'Gestione', 'Impostaz.');
  await sees('Consegne: disattivati');
  await press('Rimuovi logo');
  await button('Aggiungi logo').waitFor();
});

walk('an owner sees the members around the store who share where they are', async (owner) => {
  const { press, sees, back } = owner;
  await owner.signIn('Marco Esposito');
  await openTool(owner, 'Gestione', 'Mappa');
  await sees(/persone visibili · 1 punti vendita/);
  await press('Mostra tutte le posizioni');
  await press(/Pizzeria Vesuvio/);
  await back();
  await back();
  await sees('Ordini del negozio');
});
