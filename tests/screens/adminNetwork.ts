import { type Shot, screens } from '../support/shots';
import type { Phone } from '../support/walk';

type Size = Parameters<Shot>[1];

/** The tools of members and network, told by their titles in Italian or French. */
async function tools({ page, press }: Phone, shot: Shot, size: Size = {}) {
  const quiet = () =>
    page
      .getByLabel(/^(Caricamento|Chargement)/)
      .first()
      .waitFor({ state: 'detached' });
  async function open(tool: RegExp) {
    await page.getByRole('tab').nth(2).click();
    await press(tool);
    await quiet();
  }

  await open(/^(Matrice e genealogia|Matrice et généalogie)/);
  await page.getByText('● Marco Esposito · Owner').click();
  await quiet();
  await page.getByRole('textbox').last().fill('mar');
  await page.waitForTimeout(900);
  await shot('01-search', { ...size, height: 1800 });
  await page.getByText('Karim').count();
  await page.getByRole('textbox').last().fill('karim');
  await page.waitForTimeout(900);
  await press(/^(Traccia|Tracer)$/);
  await page.getByText(/Karim Benali$/).waitFor();
  await shot('02-tree', { ...size, height: 2600 });

  await open(/^(Mappa rete|Carte du réseau)/);
  await page.getByLabel(/ Marco Esposito$/).click();
  await page.getByLabel(/ Luca Moretti$/).waitFor();
  await shot('03-graph', { ...size, height: 1500 });
  await press(/^(Schermo intero rete|Réseau en plein écran)$/);
  await shot('04-full', size);
  await press(/^(Chiudi schermo intero|Fermer le plein écran|Quitter le plein écran)$/);

  await open(/^(Attività mensile|Activité mensuelle)/);
  await page
    .getByRole('button', { name: /^(Sospendi|Suspendre)$/ })
    .first()
    .click();
  await shot('05-activity', { ...size, height: 1900 });
  await open(/^(Statistiche rete|Statistiques (du )?réseau)/);
  await shot('06-statistics', { ...size, height: 3200 });
  await open(/^(Primo acquisto|Premier achat)/);
  await shot('07-purchases', { ...size, height: 1700 });
}

screens('adminNetwork', async (phone, shot) => {
  await phone.signIn('Chiara Romano');
  await phone.press('Altro');
  await phone.press(/^Amministrazione/);
  await phone.sees('Azioni frequenti');
  await tools(phone, shot);
});

screens('adminNetwork-small', async (phone, shot) => {
  await phone.signIn('Chiara Romano');
  await phone.press('Altro');
  await phone.press('Français');
  await phone.press(/^Administration/);
  await phone.page.getByText('Actions fréquentes', { exact: true }).waitFor();
  await tools(phone, shot, { width: 360, height: 640 });
});
