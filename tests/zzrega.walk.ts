import { sendSample } from '../dev/circuit/machine/samplePushes';
import { walk } from './walk';

walk('zzrega main roads', async (phone) => {
  const { circuit, page, press, sees, type } = phone;
  await page.setViewportSize({ width: 360, height: 640 });
  const shot = async (n: string) => void (await page.screenshot({ path: `.preview/zzrega-${n}.png` }));
  const giulia = circuit.person('Giulia Ferrari');
  const tries = async (name: string, f: () => Promise<void>) => {
    try { await f(); } catch (e) { console.log('ZZ FAILED', name, String(e).split('\n')[0]); await shot(`fail-${name}`); }
  };
  page.setDefaultTimeout(8000);
  await phone.signIn('Giulia Ferrari');
  await page.waitForTimeout(2500);
  await shot('01home');
  await press('Wallet'); await page.waitForTimeout(1500); await shot('02wallet');
  await tries('tabs', async () => {
    await page.getByRole('tab', { name: 'Invia' }).click(); await page.waitForTimeout(350);
    const c = await page.getByRole('tab', { name: 'Ricarica' }).boundingBox();
    if (c) await page.mouse.click(c.x + c.width / 2, c.y + c.height / 2);
    await page.waitForTimeout(100);
    console.log('ZZ after 350ms:', await page.getByRole('tab', { selected: true }).allTextContents());
    await page.waitForTimeout(800); await shot('03tabs');
    await page.getByRole('tab', { name: 'Invia' }).click(); await page.waitForTimeout(150); await shot('04contacts150');
    await page.waitForTimeout(1200); await shot('05contacts');
    await page.getByRole('tab', { name: 'Storico' }).click(); await page.waitForTimeout(1200); await shot('06history');
  });
  await tries('net', async () => { await press('Rete'); await page.waitForTimeout(1500); await shot('07rete'); });
  await tries('chat', async () => {
    await press('Chat'); await page.waitForTimeout(1200); await shot('08chat');
    await press(/Luca Moretti/); await page.waitForTimeout(1200); await shot('09thread');
    await press('Chat'); await page.waitForTimeout(700); await shot('10chatAgain');
  });
  await tries('shop', async () => {
    await press('Ordina'); await page.waitForTimeout(1500); await shot('11ordina');
    await press('Ordini'); await page.waitForTimeout(1500); await shot('12ordini');
    await press('Home'); await page.waitForTimeout(800); await press('Ordina'); await page.waitForTimeout(1200); await shot('13ordinaAgain');
  });
  await tries('inbox', async () => {
    await press('Altro'); await page.waitForTimeout(1000); await shot('14altro');
    sendSample(circuit, giulia, 'system');
    await page.getByRole('button', { name: /Manutenzione stanotte/ }).first().click();
    await sees('Preferenze di ricezione'); await page.waitForTimeout(800); await shot('15inbox');
    sendSample(circuit, giulia, 'system');
    await page.waitForTimeout(1200); await shot('16inbox2');
  });
  void type;
});
