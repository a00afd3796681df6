import assert from 'node:assert/strict';
import { readFile } from 'node:fs/promises';
import { openOrders } from '../dev/circuit/areas/shop/orders';
import { balanceOf, transferPoints } from '../dev/circuit/town/ledger';
import { type Member, memberOf } from '../dev/circuit/town/members';
import { type Phone, walk } from './support/walk';

async function openProfile({ press, sees }: Phone, name: string) {
  await press('Altro');
  await press(name);
  await sees('Gestione rapida');
}

walk('a member takes all of the data along in one file', async (phone) => {
  const { page, press, sees, circuit } = phone;
  await phone.signIn('Giulia Ferrari');
  await openProfile(phone, 'Giulia Ferrari');
  await press('Privacy e sicurezza');
  await press('Apri consensi →');
  await sees('Nessuna revoca registrata');
  await phone.back();
  const downloading = page.waitForEvent('download');
  await press('Salva JSON sul telefono');
  const download = await downloading;
  assert.match(download.suggestedFilename(), /^ZEFO-dati-personali-[\dTZ-]+\.json$/);
  await sees('File JSON salvato nella cartella scelta.');

  const data = JSON.parse(await readFile(await download.path(), 'utf8'));
  const giulia = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
  assert.equal(data.profile.email, 'giulia.ferrari@zefo.test');
  const transactions = data.datasets.find(({ id }: { id: string }) => id === 'transactions').items;
  const signed = transactions.map(({ direction, points }: { direction: string; points: string }) =>
    direction === 'credit' ? BigInt(points) : -BigInt(points),
  );
  const total = signed.reduce((sum: bigint, points: bigint) => sum + points, 0n);
  assert.equal(total, balanceOf(giulia, circuit));
});

walk('an erased account leaves the app signed out, even when the answer got lost', async (phone) => {
  const { page, press, type, sees, circuit } = phone;
  await phone.signIn('Giulia Ferrari');
  await openProfile(phone, 'Giulia Ferrari');
  await press('Elimina account');
  await press('Continua');
  await type('Scrivi ELIMINA per confermare', 'ELIMINA');
  await press('Elimina il mio account');
  await sees(/^Hai ancora Nubix sul wallet/);

  const [giulia, luca] = ['Giulia Ferrari', 'Luca Moretti'].map((name) =>
    memberOf(circuit.person(name), circuit),
  ) as [Member, Member];
  transferPoints(giulia, luca, balanceOf(giulia, circuit), circuit);
  for (const order of openOrders(circuit)) order.status = 'completed';
  circuit.fail({ path: 'personal-erasure', kind: 'lost' });
  await press('Elimina il mio account');
  await sees(/^Nessuna risposta dal servizio/);
  await press('Elimina il mio account');
  await sees('Accedi a ZEFO');

  await press('Accedi');
  const people = page.frameLocator('dialog iframe');
  await people.getByText('Luca Moretti').waitFor();
  assert.equal(await people.getByText('Giulia Ferrari').count(), 0);
});
