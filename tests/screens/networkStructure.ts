import { type Shot, screens } from '../support/shots';
import type { Phone } from '../support/walk';

type Size = Parameters<Shot>[1];

/** The screens of a large network. Their places are told by number where the language changes their names. */
async function drawings({ page, press, back }: Phone, shot: Shot, size: Size = {}) {
  const expand = () => page.getByLabel(/^(Espandi|Développer) /);
  await page.getByRole('tab').nth(1).click();
  await expand().first().click();
  await expand().first().click();
  await shot('01-tree', size);
  await press(/^(Grafo|Graphe)$/);
  await expand().first().scrollIntoViewIfNeeded();
  await page.waitForTimeout(200);
  await expand().first().click();
  await shot('02-graph', size);
  await press(/^(Riduci zoom rete|Réduire le zoom du réseau)$/);
  await press(/^(Riduci zoom rete|Réduire le zoom du réseau)$/);
  await press(/^(Schermo intero rete|Réseau en plein écran)$/);
  await shot('03-full', size);
  await press(/^(Filtro qualifica rete|Filtre de qualification du réseau)$/);
  await shot('04-filter', size);
  await back();
  await back();
}

async function lists({ page, press }: Phone, shot: Shot, size: Size = {}) {
  const quiet = () => page.getByRole('progressbar').first().waitFor({ state: 'detached' });
  await page.getByRole('tab').nth(0).click();
  await press(/^(Mostra tutte|Tout afficher) \(\d+\)$/);
  await shot('05-activity', { ...size, height: 4000 });
  await press(/^(Classifica|Classement) · Top 50$/);
  await quiet();
  await shot('06-leaderboard', { ...size, height: 1500 });
  await page.getByRole('textbox').fill('mar');
  await page.waitForTimeout(1000);
  await shot('07-search', size);
}

screens('networkStructure', async (phone, shot) => {
  await phone.signIn('Sophie Lambert');
  await phone.press('Rete');
  await phone.sees('Crescita della rete');
  await drawings(phone, shot);
  await lists(phone, shot);
});

screens('networkStructure-small', async (phone, shot) => {
  const small = { width: 360, height: 640 };
  await phone.signIn('Sophie Lambert');
  await phone.press('Altro');
  await phone.press('Français');
  await phone.press('Réseau');
  await phone.sees('Croissance du réseau');
  await phone.page.setViewportSize(small);
  await drawings(phone, shot, small);
  await lists(phone, shot, small);
});
