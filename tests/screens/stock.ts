import { sendSample } from '../../dev/circuit/machine/samplePushes';
import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';

screens(
  'stock',
  async (phone, shot) => {
    const { page, press, sees } = phone;
    const small = { height: 640, width: 360 };
    await phone.signIn('Marco Esposito');
    await openTool(phone, 'Crescita', 'Dashboard');
    await sees('Ordini aperti');
    await shot('01-live', { height: 1100 });
    await press('Dashboard');
    await press('Stock');
    await sees('GIORNI DI AUTONOMIA');
    await shot('02-stock');
    await shot('02-stock-small', small);
    await press('Acquista punti');
    await shot('02-recommended');
    await shot('02-recommended-small', small);
    await press('Rendiconto mensile');
    await press('Mese precedente');
    await sees('Saldo finale');
    await shot('03-whole', { height: 4200 });
    await press('Caffè della Cattedrale');
    await page.waitForTimeout(1500);
    await shot('04-nearly-empty', { height: 1400 });

    const office = await phone.another();
    const registered = office.page.waitForResponse((reply) =>
      Boolean(reply.request().postData()?.includes('"pushRegister"')),
    );
    await office.signIn('Chiara Romano');
    await registered;
    sendSample(phone.circuit, phone.circuit.person('Chiara Romano'), 'pv_autonomy');
    await office.page.getByRole('button', { name: /Stock punti quasi finito/ }).click();
    await office.sees('PV più vicini all’esaurimento');
    await office.press('Apri Trattoria Lambertina');
    await office.sees(/^1739 punti stock/);
    await office.page.waitForTimeout(500);
    await office.page.screenshot({ path: 'screens/stock/06-opened-dark.png' });
    await office.page.setViewportSize({ width: 412, height: 2600 });
    await office.page.waitForTimeout(1500);
    await office.page.screenshot({ path: 'screens/stock/05-ranking-dark.png' });
  },
  { at: atLunch },
);
