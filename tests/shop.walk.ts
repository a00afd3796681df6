import { walk } from './walk';

walk(
  'probe',
  async (phone) => {
    const { press, sees, page } = phone;
    await phone.signIn('Sophie Lambert');
    const desk = phone;
    await press('Altro');
    await sees('Punto vendita');
    await press('Punto vendita');
    await page.waitForTimeout(2500);
    await page.screenshot({ path: '/tmp/shop-road/a.png' });
    await press(/^Operazioni/);
    await page.waitForTimeout(500);
    await page.screenshot({ path: '/tmp/shop-road/b.png' });
    const member = await phone.another();
    await member.signIn('Giulia Ferrari');
    await member.press('Ordina');
    await page.waitForTimeout(2500);
    await member.page.screenshot({ path: '/tmp/shop-road/c.png' });
  },
  { at: '2027-01-08T12:10:00+01:00' },
);
