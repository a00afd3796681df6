import { join } from 'node:path';
import { driversOf } from '../../dev/circuit/town/drivers';
import { openDriverArea, sendPhoto } from '../support/drivers';
import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';

const small = { height: 640, width: 360 };

screens(
  'driverOnline',
  async (phone, shot) => {
    const { circuit, press, sees } = phone;
    await phone.signIn('Karim Benali');
    await openDriverArea(phone);
    await shot('01-offline');
    await press('Offline');
    await shot('02-disclosure');
    await shot('02-disclosure-small', small);
    circuit.fail({ action: 'setOnline', kind: 'refused', status: 409, code: 'DRIVER_STATE_CONFLICT' });
    await press('Accetto');
    await sees(/^Invio conservato/);
    await shot('03-kept');
    await press('Riprendi invio');
    await sees('GPS attivo');
    await shot('04-online');

    await press(/^Chat, \d non letti$/);
    await sendPhoto(phone, join(__dirname, '../../dev/circuit/areas/shop/photos/margherita.jpg'));
    await shot('05-chat');
    await shot('05-chat-small', small);
    await press('Indietro');
    await press('Altri strumenti');
    await press('Disponibilità');
    await sees('Giorni lavorativi');
    await shot('06-days');
    await press('Orari');
    await shot('06-hours-small', small);
    await press('Consegne');
    await phone.type('Distanza massima km', '1000');
    await press('Salva disponibilità');
    await shot('07-wrong-small', small);
    await phone.type('Distanza massima km', '7,5');
    await press('Salva disponibilità');
    await sees('Disponibilità salvata');
    await shot('08-saved');
  },
  { at: atLunch },
);

screens(
  'driverStores',
  async (phone, shot) => {
    const { circuit, press, sees } = phone;
    await phone.signIn('Karim Benali');
    await sees('Il mio Driver');
    await sees('Approvato');
    await shot('01-stores');
    const [first] = driversOf(circuit);
    await press('Pizzeria Vesuvio');
    await sees('Dichiara online');
    await shot('02-store');
    await press('Dichiara online');
    await press('Accetto');
    await sees(/^La tua posizione è condivisa/);
    await shot('03-online', { height: 1100 });
    await shot('03-online-small', small);
    if (first) first.status = 'rejected';
    await press('Aggiorna stato');
    await sees('Ripresenta candidatura');
    await shot('04-apply', { height: 1100 });
    await press('Ripresenta candidatura');
    await sees('In attesa di approvazione');
    await shot('05-pending');
  },
  { example: 'driverSelf', at: atLunch },
);

screens(
  'storeDriverChat',
  async (phone, shot) => {
    await phone.signIn('Marco Esposito');
    await phone.sees('Sì, alle 17:45 sono lì.');
    await shot('01-chat');
  },
  { example: 'storeChat', at: atLunch },
);
