import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';

screens(
  'management',
  async (phone, shot) => {
    const { press, sees, signIn } = phone;
    const small = { height: 640, width: 360 };

    async function open(category: string, tool: string, text: string | RegExp) {
      await press(/^Cambia$/);
      await press(category);
      await press(tool);
      await sees(text);
    }

    await signIn('Marco Esposito');
    await press('Altro');
    await press('Punto vendita');
    await sees('Ordini del negozio');
    await shot('01-desk');
    await press(/^Cambia$/);
    await shot('02-operations');
    await press('Crescita');
    await shot('03-growth-small', small);
    await press('Dashboard');
    await sees('Ordini aperti');
    await shot('04-dashboard');
    await open('Operazioni', 'Telefono', 'Cerca');
    await shot('05-phone');
    await open('Operazioni', 'Cassa', 'Cassa veloce');
    await shot('06-till');
    await shot('06-till-small', small);
    await open('Gestione', 'Controllo PV', 'Aggiorna supervisione');
    await shot('07-missions');
    await open('Gestione', 'Team', 'GESTIONE OPERATIVA');
    await shot('08-team');
    await open('Crescita', 'Stock', 'Stock PV');
    await shot('09-stock');
    await open('Gestione', 'Driver', 'Driver totali');
    await shot('10-drivers');

    const manager = await phone.another();
    await manager.page.setViewportSize(small);
    await manager.signIn('Sophie Lambert');
    await manager.press('Altro');
    await manager.press('Français');
    await manager.press('Point de vente');
    await manager.press('Changer');
    await manager.press('Gestion');
    await manager.page.waitForTimeout(500);
    await manager.page.screenshot({ path: 'screens/management/11-french-small-dark.png' });
    await manager.press('Paramètres');
    await manager.page.waitForTimeout(1000);
    await manager.page.screenshot({ path: 'screens/management/12-settings-french-dark.png' });
  },
  { at: atLunch },
);
