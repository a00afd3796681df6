import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';

screens(
  'menuEditor',
  async (phone, shot) => {
    const { circuit, press, type, sees, signIn } = phone;
    await signIn('Marco Esposito');
    await openTool(phone, 'Gestione', 'Menu');
    await sees(/Disponibili/);
    await shot('01-menu', { height: 1700 });
    await press('Prezzo → Margherita');
    await type('Prezzo Margherita', '9,999');
    await press('Salva prezzo');
    await shot('02-price', { width: 360 });
    await press('Modifica Margherita');
    await sees('Modifica Prodotto');
    await shot('03-product', { height: 2400 });
    await press('Annulla');
    await press('Topping globali');
    await press('Sincronizza da Pizze');
    await shot('04-toppings', { height: 1300 });
    await press('Annulla topping');
    await press('pizza');
    await press('Variazione prezzi %');
    await type('Variazione prezzi percentuale', '5');
    await press('Anteprima prezzi');
    await shot('05-prices', { height: 1100 });
    circuit.fail({ action: 'manageCatalog', kind: 'lost' });
    await press('Applica variazione prezzi');
    await sees(/Salvataggio non confermato/);
    await shot('06-unconfirmed', { height: 1100 });
  },
  { at: atLunch },
);
