import { mkdirSync } from 'node:fs';
import { atLunch } from './shopOrders';
import { walk } from './walk';

const out = '/tmp/zzregb';
mkdirSync(out, { recursive: true });

walk(
  'zzregb desk and till',
  async (phone) => {
    const { page, press, sees, type, back } = phone;
    await page.setViewportSize({ width: 360, height: 640 });
    await phone.signIn('Marco Esposito');
    await press('Altro');
    await press('Punto vendita');
    await sees('Ordini del negozio');
    await page.waitForTimeout(800);
    await page.screenshot({ path: `${out}/1-desk.png` });
    const banner = page.getByRole('button', { name: /DA CONFERMARE/ });
    console.log('banners', await banner.count());
    if (await banner.count()) {
      const before = await banner.first().innerText();
      const box = await banner.first().boundingBox();
      if (box) {
        const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
        await page.mouse.click(x, y);
        await page.waitForTimeout(180);
        await page.mouse.click(x, y);
        await page.waitForTimeout(100);
        await page.mouse.click(x, y);
      }
      await page.waitForTimeout(900);
      await page.screenshot({ path: `${out}/2-led.png` });
      console.log('before', before, 'after', await banner.first().innerText());
    }
    await press(/^Cambia$/).catch(() => console.log('no Cambia'));
    await press('Operazioni');
    await press('Cassa');
    await sees('Cassa veloce');
    await page.screenshot({ path: `${out}/3-till.png` });
    await page.getByPlaceholder(/nome/i).first().fill('Giulia Ferrari');
    await press('Cerca cliente').catch(() => press('Cerca'));
    await page.waitForTimeout(800);
    await page.screenshot({ path: `${out}/4-search.png` });
    await back();
    await sees('Ordini del negozio');
    await press(/^Cambia$/);
    await press('Gestione');
    await press('Menu');
    await sees('Nuovo Prodotto');
    await press('Nuovo Prodotto');
    await page.waitForTimeout(900);
    await page.screenshot({ path: `${out}/5-product.png` });
    await page.mouse.move(180, 400);
    await page.mouse.wheel(0, 600);
    await page.waitForTimeout(400);
    await page.screenshot({ path: `${out}/6-product-down.png` });
    void type;
  },
  { at: atLunch },
);

walk('zzregb driver console', async (phone) => {
  const { page, press, sees } = phone;
  await page.setViewportSize({ width: 360, height: 640 });
  await phone.signIn('Marco Esposito');
  await press('Altro');
  await press('Punto vendita');
  await sees('Ordini del negozio');
  await press(/^Cambia$/);
  await press('Gestione');
  await press('Driver');
  await page.waitForTimeout(1500);
  await page.screenshot({ path: `${out}/7-drivers.png` });
});

walk('zzregb work hub', async (phone) => {
  const { page, press } = phone;
  await page.setViewportSize({ width: 360, height: 640 });
  await phone.signIn('Marco Esposito');
  await press('Altro');
  await page.waitForTimeout(1000);
  await page.screenshot({ path: `${out}/8-more.png` });
});
