import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';

screens(
  'storeTools',
  async (phone, shot) => {
    const { press, sees, signIn } = phone;
    await signIn('Marco Esposito');
    await openTool(phone, 'Operazioni', 'Sala');
    await press('3, 4 posti');
    await shot('01-room', { height: 1500 });
    await press(/^Sala$/);
    await press('Prenot.');
    await sees('Conferma prenotazione');
    await shot('02-reservations', { height: 1300 });
    await press(/^Prenotazioni$/);
    await press('Crescita');
    await press('Analytics');
    await sees('Prodotti più venduti');
    await shot('03-analytics', { height: 3600 });
    await press('Anno');
    await sees('Prodotti più venduti');
    await shot('04-analytics-year', { height: 1300, width: 360 });
    await press(/^Analytics$/);
    await press('Gestione');
    await press('Impostaz.');
    await press('Non attivo');
    await sees('Copertina');
    await shot('05-settings', { height: 1500 });
    await press(/^Impostazioni$/);
    await press('Mappa');
    await sees(/persone visibili/);
    await shot('06-map', { height: 1000 });
  },
  { at: atLunch },
);
