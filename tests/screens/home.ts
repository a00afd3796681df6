import { screens } from '../shots';

screens('home', async ({ signIn, press, sees, page }, shot) => {
  await signIn('Giulia Ferrari');
  await press('Home');
  await sees('Scopri i negozi');
  await page.waitForTimeout(2_000);
  await shot('01-home');
  await shot('02-whole', { height: 3000 });
  await shot('03-small', { height: 640, width: 360 });
  await press('Il mio QR');
  await sees('Per la cassa');
  await shot('04-qr');
});
