import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';

screens(
  'team',
  async (phone, shot) => {
    const { press, sees } = phone;
    const small = { height: 640, width: 360 };
    const tall = { height: 1900 };
    await phone.signIn('Marco Esposito');
    await openTool(phone, 'Gestione', 'Team');
    await sees('In servizio ora');
    await shot('01-today', tall);
    await shot('01-today-small', small);
    await press('Termina Luca Moretti');
    await press('Correggi Antonio Greco');
    await shot('02-boxes', tall);
    await press(/^QR entrata e uscita/);
    await press(/turn[oi] chius/);
    await press('Valuta Fatima El Idrissi');
    await shot('03-unfolded', { height: 3200 });
    await shot('03-unfolded-small', { height: 3400, width: 360 });

    await press('Persone');
    await press('Apri persona Luca Moretti');
    await press('Presenze');
    await sees('Presenze in Tempo Reale');
    await shot('04-presence', { height: 1500 });
    await shot('04-presence-small', { height: 1700, width: 360 });

    await press('Altro');
    await press('Français');
    await press('Plus');
    await press('Point de vente');
    await press(/^Commandes$/);
    await press('Gestion');
    await press('Équipe');
    await press(/^Corriger/);
    await press(/^QR/);
    await shot('05-french-small', { height: 2600, width: 360 });
  },
  { at: atLunch },
);
