import { atLunch } from '../shopOrders';
import { screens } from '../shots';
import { openTool } from '../storeTool';

screens(
  'storeData',
  async (phone, shot) => {
    const { page, press, sees, signIn, type } = phone;
    const tall = { height: 6200 };

    await signIn('Marco Esposito');
    await openTool(phone, 'Gestione', 'Dati');
    await sees('Salva impostazioni punti');
    await shot('01-top');
    await shot('02-whole', { height: 3800 });
    await page.getByRole('button', { name: '2 ore' }).first().click();
    await sees(/^In pausa/);
    await press('Imposta orari settimanali');
    await press('+ Aggiungi data');
    await type('Via e civico', 'Rue Saint 112');
    await sees('Rue Saint-Gilles 112, 4000 Liège');
    await type('Cashback totale erogato (%)', '30');
    await press('Salva impostazioni punti');
    await shot('03-edited', tall);
    await shot('04-edited-small', { height: 6400, width: 360 });
  },
  { at: atLunch },
);
