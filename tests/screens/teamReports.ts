import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';

screens(
  'teamReports',
  async (phone, shot) => {
    const { page, press, sees } = phone;
    const small = { height: 2200, width: 360 };
    await phone.signIn('Marco Esposito');
    await openTool(phone, 'Gestione', 'Team');
    await press('Report');
    await sees('Monitor Attività Staff');
    await shot('01-week', { height: 2600 });
    await press('Mese');
    await shot('02-month-small', small);
    await page.getByText('Puntualità', { exact: true }).scrollIntoViewIfNeeded();
    await shot('03-table-end', { height: 1900 });
    await press('Persone');
    await sees('Prima chi è in servizio, poi le attività più recenti');
    await press('Non più nel team');
    await shot('04-people', { height: 1500 });
    await shot('04-people-small', { height: 1500, width: 360 });
    await press('Apri persona Luca Moretti');
    await sees('Storico Turni');
    await shot('05-person', { height: 2200 });
    await shot('05-person-small', { height: 1500, width: 360 });

    await phone.back();
    await press('Altro');
    await press('Français');
    await press('Plus');
    await press('Point de vente');
    await press(/^Commandes$/);
    await press('Gestion');
    await press('Équipe');
    await press('Rapports');
    await sees(/actions$/);
    await shot('06-french-small', small);
  },
  { at: atLunch },
);
