import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';

const small = { height: 640, width: 360 };
const tall = { height: 2400 };

screens(
  'driverDepartment',
  async (phone, shot) => {
    const { press, sees, back } = phone;
    await phone.signIn('Marco Esposito');
    await openTool(phone, 'Gestione', 'Driver');
    await sees('Storico importato');
    await shot('01-home', { height: 3000 });

    await press(/^Approva driver/);
    await sees('Yanis Leroy');
    await shot('02-applications', { height: 1100 });
    await shot('02-applications-small', small);
    await press('Rimuovi Karim Benali');
    await shot('03-removal');
    await press('Annulla rimozione');
    await back();

    await press('Leggi QR e approvazioni');
    await press(/^Karim Benali · /);
    await shot('04-rate', { height: 1400 });
    await press('Tutti i driver · storico · Team e QR');
    await press(/^Karim Benali · /);
    await shot('05-driver', tall);
    await press('Team / timbratura QR');
    await press(/^Luca Moretti · /);
    await sees('Luca Moretti · storico completo');
    await shot('06-employee', { height: 3600 });
    await shot('06-employee-small', small);
    await back();
    await back();
    await back();

    await press('Report Km');
    await press('Sempre');
    await sees('Paolo Rinaldi');
    await shot('07-report', { height: 1200 });
    await shot('07-report-small', small);
  },
  { at: atLunch },
);

screens(
  'driverHistory',
  async (phone, shot) => {
    const { press, sees } = phone;
    await phone.signIn('Sophie Lambert');
    await press('Altro');
    await press('Français');
    await press('Plus');
    await press('Point de vente');
    await press(/^Commandes$/);
    await press('Gestion');
    await press('Livreur');
    await press(/^Historique importé/);
    await press(/^Maxime Girard/);
    await sees(/historique complet$/);
    await shot('01-imported', { height: 3200 });
    await shot('01-imported-small', { height: 3200, width: 360 });
  },
  { at: atLunch },
);
