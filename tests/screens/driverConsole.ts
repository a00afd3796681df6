import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';

const small = { height: 640, width: 360 };
const whole = { height: 2600 };

screens(
  'driverConsole',
  async (owner, shot) => {
    const { page, press, sees } = owner;
    await owner.signIn('Marco Esposito');
    await openTool(owner, 'Gestione', 'Driver');
    await sees('Karim Benali');
    await shot('01-console', small);
    await shot('01-console-whole', whole);
    await press('Mappa Live');
    await page.getByRole('button').filter({ hasText: 'Paolo Rinaldi' }).click();
    await page.waitForTimeout(1_500);
    await shot('02-map', { height: 1000 });
    await press('Indietro');
    await press('Classifica');
    await sees('Km e tempi consegne');
    await press('7 giorni');
    await shot('03-ranking', { height: 1900 });
    await shot('03-ranking-small', small);
    await press('Indietro');
    await press('Cassa contanti');
    await page.getByRole('button', { name: 'Ricevuto' }).first().click();
    await page.waitForTimeout(700);
    await shot('04-cash');
    await press('Indietro');
    await press('Pagamenti');
    await page.getByRole('button').filter({ hasText: '#2034' }).click();
    await shot('05-payouts', { height: 1800 });
    await shot('05-payouts-small', small);
    await press('Indietro');
    await page.getByRole('button', { exact: true, name: 'Chat' }).first().click();
    await press('Messaggio a tutti');
    await shot('06-chat', { height: 1400 });
    await shot('06-chat-small', small);
  },
  { at: atLunch },
);
