import { screens } from '../support/shots';

const tools: [area: number, tool: RegExp, name: string, height: number][] = [
  [1, /^(Accesso e PIN|Accès et PIN)/, 'owners', 1900],
  [3, /^Transazioni|^Transactions/, 'transactions', 2300],
  [3, /^(Analisi e grafici|Analyses et graphiques)/, 'analytics', 4000],
  [4, /^(Salute operativa|Santé opérationnelle)/, 'health', 2200],
  [4, /^(Integrità Nubix|Intégrité Nubix)/, 'integrity', 1700],
  [4, /^(Sicurezza|Sécurité)/, 'security', 1700],
  [4, /^(Registro azioni|Registre des actions)/, 'register', 2400],
  [4, /^(Laboratorio test|Laboratoire de test)/, 'laboratory', 1900],
];

screens('adminCentre', async (phone, shot) => {
  const { page, press, sees, type } = phone;
  await phone.signIn('Chiara Romano');
  await press('Altro');
  await press(/^Amministrazione/);
  await sees('Azioni frequenti');
  await shot('01-first');
  await shot('02-centre', { height: 1900 });
  await type('Ricerca universale amministrazione', 'stock');
  await shot('03-search', { height: 1300 });
  await press('Cancella ricerca');
  for (const [place, [area, tool, name, height]] of tools.entries()) {
    await page.getByRole('tab').nth(area).click();
    await press(tool);
    await page.getByLabel('Caricamento').first().waitFor({ state: 'detached' });
    await shot(`${place + 10}-${name}`, { height });
  }
});

screens('adminCentre-small', async (phone, shot) => {
  const { page, press } = phone;
  await phone.signIn('Chiara Romano');
  await press('Altro');
  await press('Français');
  await press(/^Administration/);
  await page.getByText('Actions fréquentes', { exact: true }).waitFor();
  await shot('01-centre', { width: 360, height: 1900 });
  for (const [place, [area, tool, name, height]] of tools.entries()) {
    await page.getByRole('tab').nth(area).click();
    await press(tool);
    await page
      .getByLabel(/^(Caricamento|Chargement)/)
      .first()
      .waitFor({ state: 'detached' });
    await shot(`${place + 10}-${name}`, { width: 360, height: height + 300 });
  }
});
