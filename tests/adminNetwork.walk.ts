import assert from 'node:assert/strict';
import { type Phone, walk } from './support/walk';

async function openNetwork({ signIn, press, sees }: Phone) {
  await signIn('Chiara Romano');
  await press('Altro');
  await press(/^Amministrazione/);
  await sees('Azioni frequenti');
  await press('Player e rete');
}

walk('an administrator unfolds the matrix and finds the way up from a member', async (phone) => {
  const { page, press, type, sees, seesNo } = phone;
  await openNetwork(phone);
  await press(/^Matrice e genealogia/);
  await press('● Marco Esposito · Owner');
  await sees('● Luca Moretti');
  await press('● Marco Esposito · Owner');
  await seesNo('● Luca Moretti');
  await type('Cerca Player', 'karim');
  await press(/Traccia$/);
  await sees('Percorso di Karim Benali');
  assert.equal(await page.getByLabel('Cerca Player').inputValue(), '');
});

walk('the matrix as a graph opens under the finger, and a branch stands alone', async (phone) => {
  const { page, press, sees, seesNo, back } = phone;
  await openNetwork(phone);
  await press(/^Mappa rete/);
  const marco = page.getByLabel('Nodo Marco Esposito');
  await marco.scrollIntoViewIfNeeded();
  await page.waitForTimeout(300);
  const before = await marco.boundingBox();
  await marco.click();
  await page.getByLabel('Nodo Luca Moretti').waitFor();
  await page.waitForTimeout(300);
  assert.ok(Math.abs(((await marco.boundingBox())?.x ?? 0) - (before?.x ?? 0)) < 2, 'it stays where it was');
  await marco.click({ delay: 900 });
  await sees('Torna a root');
  assert.equal(await page.getByLabel('Nodo Giulia Ferrari').count(), 0);
  await press('Schermo intero rete');
  await sees('Chiudi schermo intero');
  await back();
  await seesNo('Chiudi schermo intero');
  await press('Torna a root');
  await page.getByLabel('Nodo Giulia Ferrari').waitFor();
});

walk('an administrator suspends somebody and takes them back', async (phone) => {
  const { page, press, type, sees } = phone;
  await openNetwork(phone);
  await press(/^Attività mensile/);
  const first = page.getByRole('button', { name: 'Sospendi' }).first();
  await first.click();
  await type('Motivo', 'Account condiviso');
  await press('Conferma');
  await sees(/^Sospendi account: eseguito per /);
  await press('Inattivi');
  // Whoever was suspended last stands first.
  await page.getByRole('button', { name: 'Riattiva' }).first().click();
  await type('Motivo', 'Chiarito con il titolare');
  await press('Conferma');
  await sees(/^Riattiva account: eseguito per /);
});

walk('the network’s statistics and first purchases are read', async (phone) => {
  const { press, type, sees } = phone;
  await openNetwork(phone);
  await press(/^Statistiche rete/);
  await press('Settimanale');
  await sees('Top 10 performer');
  await press(/^Primo acquisto/);
  await type('Cerca Player', 'marta rinaldi');
  await sees(/^Iscritto da 1 giorni/);
});
