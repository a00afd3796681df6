import assert from 'node:assert/strict';
import { type Phone, walk } from './support/walk';

/** The matrix of somebody with 3,905 people in five levels. */
async function openMatrix({ page, signIn, press, sees }: Phone) {
  await signIn('Sophie Lambert');
  await press('Rete');
  await sees('Crescita della rete');
  await page.getByRole('tab', { name: 'Rete', exact: true }).first().click();
  await sees('3905 nel ramo');
}

walk('somebody far down in a large network is found in its tree', async (phone) => {
  const { page, press, sees, seesNo, back } = phone;
  await openMatrix(phone);
  for (let level = 1; level < 5; level++) {
    await page
      .getByLabel(/^Espandi /)
      .first()
      .click();
    await sees(new RegExp(`^L${level + 1}$`));
  }
  const deepest = page.getByLabel(/^Apri .+, L5$/).first();
  const name = (await deepest.getAttribute('aria-label'))?.replace(/^Apri |, L5$/g, '') ?? '';
  await deepest.click();
  await sees('Dettaglio persona');
  await sees(name);
  await back();
  await sees('3905 nel ramo');

  await press('Filtro qualifica rete');
  await press('Filtra Ambassador');
  await sees('Nessun dato disponibile per questa qualifica.');
  await press('Schermo intero rete');
  await press('Filtro qualifica rete');
  await sees('Chiudi filtro');
  await back();
  await seesNo('Chiudi filtro');
  await sees('Chiudi schermo intero');
  await back();
  await seesNo('Chiudi schermo intero');
  await sees('Albero');
});

walk('the graph opens under the finger, and holds whoever is scrolled to', async (phone) => {
  const { page, press } = phone;
  await openMatrix(phone);
  await press('Grafo');
  const place = async (name: string) => (await page.getByLabel(name, { exact: true }).boundingBox())?.x ?? 0;
  const nodes = page.getByLabel(/^Nodo della rete /);

  for (const index of [1, 2]) {
    const name = (await nodes.nth(index).getAttribute('aria-label')) ?? '';
    await page.getByLabel(name, { exact: true }).scrollIntoViewIfNeeded();
    await page.waitForTimeout(300);
    const before = await place(name);
    await page.getByLabel(name, { exact: true }).click();
    await page.waitForTimeout(300);
    assert.ok(Math.abs((await place(name)) - before) < 2, `${name} stays where it was pressed`);
  }

  for (let step = 0; step < 4; step++) await press('Riduci zoom rete');
  const first = await nodes.allTextContents();
  const graph = page.getByLabel('Grafo della rete scorrevole');
  for (const edge of [0, 1e6]) {
    await graph.evaluate((area, left) => area.scrollTo({ left }), edge);
    await page.waitForTimeout(500);
    const frame = await graph.boundingBox();
    const shown = await nodes.evaluateAll((all) => all.map((node) => node.getBoundingClientRect().x));
    assert.ok(
      frame && shown.some((x) => x > frame.x && x < frame.x + frame.width),
      'somebody is drawn there',
    );
  }
  assert.notDeepEqual(await nodes.allTextContents(), first);
});

walk('a promoter is found among all by name, page after page', async (phone) => {
  const { page, press, sees, signIn } = phone;
  await signIn('Sophie Lambert');
  await press('Rete');
  await press('Classifica · Top 50');
  await sees('La tua posizione');
  await page.getByLabel('Cerca promoter per nome').pressSequentially('mar', { delay: 60 });
  await sees('Risultati ricerca');
  await press('Altri risultati →');
  await page
    .getByText(/^[\d.]+ NB$/)
    .nth(50)
    .waitFor();
  assert.equal(await page.getByLabel('Cerca promoter per nome').inputValue(), 'mar');
});
