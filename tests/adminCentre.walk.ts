import assert from 'node:assert/strict';
import { adminAreas, adminCatalog } from '#/admin/centre/catalogue';
import { type Phone, walk } from './support/walk';

const reports: [area: string, tool: string, found: string | RegExp][] = [
  ['Punti vendita', 'Accesso e PIN', 'Pizzeria Vesuvio'],
  ['Finanza e crescita', 'Transazioni', 'Volume ultimi 7 giorni'],
  ['Finanza e crescita', 'Analisi e grafici', 'Top 10 città'],
  ['Sistema', 'Salute operativa', 'Informazioni, non allarmi'],
  ['Sistema', 'Integrità Nubix', 'Nessuna violazione trovata'],
  ['Sistema', 'Sicurezza', 'Regole applicate'],
  ['Sistema', 'Registro azioni', 'Punto vendita bloccato'],
];

async function openCentre({ signIn, press, sees }: Phone) {
  await signIn('Chiara Romano');
  await press('Altro');
  await press(/^Amministrazione/);
  await sees('Azioni frequenti');
}

walk('an administrator searches the tools and reads every report', async (phone) => {
  const { press, type, sees, back, page } = phone;
  await openCentre(phone);
  await type('Ricerca universale amministrazione', 'iban');
  await press('Prelievi');
  await sees('Operazioni · Prelievi');
  await type('Ricerca universale amministrazione', 'Giulia Ferrari');
  await press('Cerca «Giulia Ferrari» nei Player');
  await press('Apri persona →');
  await sees('Catena fisica attuale');
  // First out of the person, then out of the tool.
  await back();
  await sees('Controllo rete');
  await back();
  await sees('Operazioni · Centro operativo');
  for (const [area, tool, found] of reports) {
    await press(area);
    await press(new RegExp(`^${tool}`));
    await sees(found);
  }
  // What was opened stands in sight, though the tools take a screen by themselves.
  const title = page.getByRole('heading', { name: 'Registro azioni Admin' });
  assert.ok(((await title.boundingBox())?.y ?? 9_999) < 300);
  await back();
  await back();
  await sees(/^Amministrazione/);
});

const refusal = /ha avuto un problema|non (ancora )?disponibil|^Esito non ricevuto|permessi necessari/;

walk('each of the tools opens, and has something to say', async (phone) => {
  const { page, sees } = phone;
  await openCentre(phone);
  const refusals: string[] = [];
  for (const { area, title, detail } of adminCatalog) {
    const label = new Map(adminAreas).get(area) as string;
    await page.getByRole('tab', { name: label, exact: true }).click();
    await page.getByRole('button', { name: title }).filter({ hasText: detail }).first().click();
    await sees(`${label} · ${title}`);
    await page
      .getByLabel(/^Caricamento/)
      .first()
      .waitFor({ state: 'detached' });
    for (const text of await page.getByText(refusal).allInnerTexts()) refusals.push(`${title}: ${text}`);
  }
  assert.deepEqual(refusals, []);
});
