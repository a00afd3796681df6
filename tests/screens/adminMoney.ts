import { type Shop, shopsOf } from '../../dev/circuit/areas/shop/shops';
import { orderRecharge } from '../../dev/circuit/areas/stock/recharges';
import { openConsole, openConsoleTool } from '../support/console';
import { screens } from '../support/shots';

screens('adminMoney', async (phone, shot) => {
  const { circuit, page, press, sees, type } = phone;
  const shop = shopsOf(circuit)[0] as Shop;
  const body = { merchantId: shop.merchantId, points: 25_000, requestKey: crypto.randomUUID() };
  orderRecharge({ person: circuit.person('Marco Esposito'), body, circuit }, shop, 'manual');
  const show = (text: string) =>
    page
      .getByText(text, { exact: true })
      .first()
      .evaluate((part) => part.scrollIntoView());

  await openConsole(phone);
  await openConsoleTool(phone, 'Finanza e crescita', 'Acquisti Coin');
  await press('Accredito manuale');
  await press('Conferma accredito');
  await sees('Inserisci un motivo di almeno 5 caratteri.');
  await show('Acquisti Coin');
  await shot('01-purchases', { height: 2300 });
  await shot('02-purchases-small', { height: 1800, width: 360 });

  await openConsoleTool(phone, 'Finanza e crescita', 'Promozioni');
  await sees('INVERNO10');
  await shot('03-discounts', { height: 1900 });
  await press('Sponsorizzazioni');
  await shot('04-sponsorships', { height: 1700 });
  await press('Modifica');
  await shot('05-sponsorship', { height: 2600 });
  await press('Annulla');
  await press('Sconti');
  await press('+ Nuovo codice sconto');
  await press('Salva');
  await shot('06-discount', { height: 2900, width: 360 });
  await press('Annulla');
  await press('Archivia');
  await shot('07-archiving');

  await openConsoleTool(phone, 'Operazioni', 'Problemi consegna');
  await press('Mostra chiusi');
  await press('Risolvi');
  await type('Come è stato risolto', 'Cliente richiamato');
  await shot('08-issues', { height: 2300, width: 360 });
  await press('Annulla');
  await openConsoleTool(phone, 'Operazioni', 'Prelievi');
  await shot('09-withdrawals', { height: 1500 });

  await openConsoleTool(phone, 'Sistema', 'Manutenzione matrice');
  await press('Prepara correzione');
  await shot('10-matrix', { height: 2300 });
  await openConsoleTool(phone, 'Sistema', 'Configurazione Home');
  await press('Footer');
  await shot('11-home', { height: 2900 });
  await shot('12-home-small', { height: 2900, width: 360 });
});

const tools: [area: number, tool: string, name: string, height: number][] = [
  [0, 'Problèmes de livraison', 'issues', 1900],
  [3, 'Achats de Coin', 'purchases', 2300],
  [3, 'Promotions', 'promotions', 1900],
  [4, 'Maintenance de la matrice', 'matrix', 2600],
  [4, 'Configuration de l’accueil', 'home', 3000],
];

screens('adminMoney-small', async ({ page, press, signIn }, shot) => {
  await signIn('Chiara Romano');
  await press('Altro');
  await press('Français');
  await press(/^Administration/);
  for (const [area, tool, name, height] of tools) {
    await page.getByRole('tab').nth(area).click();
    await press(new RegExp(`^${tool}`));
    await page.waitForTimeout(1500);
    await shot(name, { width: 360, height });
  }
  await page.getByRole('tab').nth(3).click();
  await press(/^Promotions/);
  await press('+ Nouveau code de réduction');
  await shot('promotion', { width: 360, height: 2600 });
});
