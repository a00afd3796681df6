import assert from 'node:assert/strict';
import { join } from 'node:path';
import { ordersOf } from '../dev/circuit/areas/shop/orders';
import { add, atLunch, openCart, openMenu } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { walk } from './support/walk';

const photo = join(__dirname, '../dev/circuit/areas/shop/photos/diavola.jpg');

walk(
  'an owner creates a product with a photo, the connection fails, and the same change goes on later',
  async (owner) => {
    const { page, circuit, press, type, sees, restart, button } = owner;
    await owner.signIn('Marco Esposito');
    await openTool(owner, 'Gestione', 'Menu');
    await press('Nuovo Prodotto');
    await type('Nome prodotto', 'Pizza Vesuvio');
    await type('Prezzo base', '11,5');
    await type('Ingredienti nuovo', 'nduja');
    await press('Aggiungi ingredienti');
    const choosing = page.waitForEvent('filechooser');
    await press('Scegli foto');
    await (await choosing).setFiles(photo);
    await page.getByLabel('Anteprima immagine prodotto').waitFor();
    circuit.fail({ action: 'manageCatalog', kind: 'lost' });
    await press('Crea prodotto');
    await sees(/Salvataggio non confermato/);

    await restart();
    await openTool(owner, 'Gestione', 'Menu');
    await press('Riprendi lo stesso invio');
    await sees('Menu aggiornato.');
    await type('Cerca prodotto', 'nduja');
    await button('Modifica Pizza Vesuvio').waitFor();
    await page.getByLabel('Foto di Pizza Vesuvio').and(page.locator('img, :has(img)')).first().waitFor();

    const member = await owner.another();
    await member.signIn('Giulia Ferrari');
    await openMenu(member, 'Pizzeria Vesuvio');
    await add(member, 'Pizza Vesuvio');
    await openCart(member);
    await member.press(/^Conferma Ordine/);
    await member.press('Confermo');
    await member.press('Vedi il tuo Ordine');
    const [order] = ordersOf(circuit);
    assert.equal(order?.lines[0]?.name, 'Pizza Vesuvio');
    const sent = circuit.requests.filter(({ text }) => text.includes('"action":"manageCatalog"'));
    assert.equal(sent.length, 2);
    assert.equal(sent[0]?.text, sent[1]?.text);
  },
  { at: atLunch },
);
