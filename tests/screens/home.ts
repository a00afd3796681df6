import { orderBelow } from '../../dev/circuit/areas/network/orders';
import { screens } from '../support/shots';

screens('home', async ({ circuit, restart, signIn, press, sees, page }, shot) => {
  const giulia = circuit.person('Giulia Ferrari');
  await signIn(giulia.name);
  await press('Home');
  await sees('Aggiorna sezioni Home');
  await page.waitForTimeout(2_000);
  await shot('01-home');
  await shot('02-whole', { height: 2000 });
  await shot('03-small', { height: 640, width: 360 });
  await press('Il mio QR');
  await shot('04-qr');
  await press('Chiudi');
  orderBelow(circuit, giulia, 3);
  await sees(/^\+\d+,\d\d\s€$/);
  await shot('05-earned');

  await press('Altro');
  await press('Français');
  await press('Accueil');
  await sees('Actualiser les sections de l’accueil');
  await page.waitForTimeout(1_500);
  await shot('06-french', { height: 2000, width: 360 });

  for (const path of ['me', 'me', 'me', 'me']) circuit.fail({ path, kind: 'unreachable' });
  for (const path of ['shop', 'notifications']) circuit.fail({ path, kind: 'refused', status: 503 });
  await restart();
  await sees(/^Sections supplémentaires/);
  await shot('07-without', { height: 2000, width: 360 });
});
