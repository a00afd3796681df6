import { atLunch } from '../shopOrders';
import { screens } from '../shots';
import { openTool } from '../storeTool';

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

    const worker = await phone.another();
    await worker.signIn('Luca Moretti');
  },
  { at: atLunch },
);
