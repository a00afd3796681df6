import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';

screens(
  'storeData',
  async (phone, shot) => {
    const { page, press, sees, signIn, type } = phone;
    const tall = { height: 1400 };
    const small = { height: 1400, width: 360 };
    const show = (text: string) =>
      page.getByText(text, { exact: true }).evaluate((part) => part.scrollIntoView());

    await signIn('Marco Esposito');
    await openTool(phone, 'Gestione', 'Dati');
    await sees('Salva impostazioni punti');
    await page.getByRole('button', { name: '2 ore' }).first().click();
    await sees(/^In pausa/);
    await shot('01-pause', tall);
    await show('Impostazioni Nubix');
    await shot('02-points', tall);
    await type('Cashback totale erogato (%)', '30');
    await press('Salva impostazioni punti');
    await shot('03-points-confirmed', small);
    await show('Contatti');
    await shot('04-contacts', tall);
    await type('Via e civico', 'Rue Saint 112');
    await sees('Rue Saint-Gilles 112, 4000 Liège');
    await show('Posizione sulla Mappa');
    await shot('05-position', tall);
    await press('Rimuovi orari');
    await press('Imposta orari settimanali');
    await press('+ Aggiungi data');
    await page.getByRole('switch').last().click();
    await show('Orari di apertura');
    await shot('06-hours', small);
    await show('Domenica');
    await shot('07-special-days', small);
    await press('Salva orari');
    await sees(/^Controlla gli orari/);
    await shot('08-wrong-hours', small);
  },
  { at: atLunch },
);
