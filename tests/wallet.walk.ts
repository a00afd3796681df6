import assert from 'node:assert/strict';
import { balanceOf, movementsOf } from '../dev/circuit/town/ledger';
import { type Member, memberOf } from '../dev/circuit/town/members';
import { type Phone, walk } from './support/walk';

walk('a member reads two years of movements, opens one and takes the list along', async (phone) => {
  const { page, circuit, press, sees, type } = phone;
  const giulia = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
  const movements = movementsOf(giulia, circuit);
  await page.mouse.move(200, 500);
  await phone.signIn(giulia.name);
  await press('Altro');
  await press('Transazioni');
  for (let read = 50; read < movements.length; read += 50) {
    await sees(`Cronologia NB (${read})`);
    await press('Altri movimenti');
  }
  await sees(`Cronologia NB (${movements.length})`);
  assert.ok((await rows(phone).count()) < 60, 'what is far from the screen is not drawn');
  const oldest = page.getByLabel(`Dettaglio movimento ${movements.at(-1)?.id}`);
  while (!(await oldest.isVisible())) {
    await page.mouse.wheel(0, 20_000);
    await page.waitForTimeout(100);
  }

  const exported = await exportedRows(phone);
  assert.equal(exported.length, movements.length);
  const total = exported.reduce((sum, row) => sum + BigInt(row[2] ?? ''), 0n);
  assert.equal(total, balanceOf(giulia, circuit));

  await press('Filtra i movimenti');
  await press(/^Spesi/);
  await type('Cerca transazioni', 'vesuvio');
  const spent = movements.filter(
    ({ direction, merchantName }) => direction === 'debit' && merchantName === 'Pizzeria Vesuvio',
  );
  await page.getByLabel(`Dettaglio movimento ${spent[0]?.id}`).waitFor();
  assert.equal((await exportedRows(phone)).length, spent.length);

  await rows(phone).first().click();
  await sees('Spesa NB');
  await press('Dettagli ordine');
  await sees('Articoli');
  await press('Distribuzione NB');
  await sees('Cashback cliente');
  await phone.back();
  await sees(/^Cronologia NB/);
});

const rows = ({ page }: Phone) => page.getByLabel(/^Dettaglio movimento /);

/** What the share sheet passes on, below its headings. */
async function exportedRows({ page, press }: Phone): Promise<string[][]> {
  // Walks side by side have one clipboard between them.
  await page.evaluate('navigator.clipboard.writeText = async (text) => { window.copied = text; }');
  await press('Esporta la cronologia');
  await press('Copia');
  const text = await page.evaluate<string>('window.copied');
  const [, ...lines] = text.split('\n');
  return lines.map((line) => line.slice(1, -1).split('","'));
}
