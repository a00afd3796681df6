import { runsOf } from '../../dev/circuit/areas/delivery/runs';
import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';

screens(
  'delivery',
  async (phone, shot) => {
    const { circuit, press, sees } = phone;
    const small = { height: 640, width: 360 };
    const tall = { height: 2400 };
    await phone.signIn('Karim Benali');
    await press('Altro');
    await press(/^Driver/);
    await sees('Consegne live');
    await shot('01-driver', tall);
    await shot('01-driver-small', small);
    await press('Riepilogo di oggi');
    await press(/^Chiuse oggi/);
    await press(/Rue Saint-Laurent/);
    await press('Altri strumenti');
    await shot('02-unfolded', { height: 3600 });
    for (const run of runsOf(circuit)) if (run.state === 'delivered') run.paidAt ??= circuit.now();
    await press('Aggiorna consegne');
    await sees('Pagamento ricevuto');
    await shot('03-paid', { height: 915 });
  },
  { at: atLunch },
);

screens(
  'deliveryStore',
  async (phone, shot) => {
    const { press, sees } = phone;
    await phone.signIn('Marco Esposito');
    await openTool(phone, 'Operazioni', 'Consegne');
    await sees('Situazione live');
    await shot('01-store', { height: 4200 });
    await shot('01-store-small', { height: 640, width: 360 });
    await press(/Rue Hors-Château 41/);
    await press('Mostra QR consegna');
    await shot('02-open', { height: 5200 });
    const driver = await phone.another();
    await driver.signIn('Karim Benali');
    await driver.press('Altro');
    await driver.press(/^Driver/);
    await driver.press(/Rue Hors-Château 41/);
    await driver.press('Prendi questo ticket');
    await driver.sees('Inizia navigazione');
    await press('Altro');
    await press(/^Notifiche/);
    await press(/ha preso la consegna/);
    await sees('Karim');
    await shot('03-asked-for');

    await press('Altro');
    await press('Français');
    await press('Plus');
    await press('Point de vente');
    await press(/^Commandes$/);
    await press('Opérations');
    await press('Livraisons');
    await sees('Situation en direct');
    await shot('04-french-small', { height: 4600, width: 360 });
  },
  { at: atLunch },
);
