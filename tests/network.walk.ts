import assert from 'node:assert/strict';
import { acceptDocuments } from './support/documents';
import { type Phone, walk } from './support/walk';

/** Enters the circuit with what an invitation brought along. */
async function join({ press, type, sees, ...phone }: Phone, name: string) {
  const [first = '', last = ''] = name.split(' ');
  await phone.signIn(name);
  await type('Nome', first);
  await type('Cognome', last);
  await type('Telefono', '+39 320 123 4567');
  await press('Continua');
  await press('Verifica il tuo profilo');
  await acceptDocuments({ press, type, sees, ...phone });
  await type('Telefono', '+39 320 123 4567');
  await press('Verifica il numero');
  await sees('Numero disponibile.');
  await press('Entra nel circuito ZEFO');
}

walk(
  'an invitation leaves one phone, opens another, and brings its owner into the network',
  async (phone) => {
    const { page, press, sees, back } = phone;
    await phone.signIn('Giulia Ferrari');
    await press('Rete');
    await press('QR: invito e cassa');
    await press('QR invito');
    const link = await page.getByText(/^https:.*\/accedi\?ref=/).innerText();
    await back();
    await press('AI Link');
    await press('Genera Link Tracciato');
    await sees(`${link}&source=custom`);

    const invited = await phone.another(link);
    await invited.sees(/^Invito ricevuto: /);
    await join(invited, 'Lucía Torres');
    await invited.sees('Sponsor personale: Giulia Ferrari (@giulia.ferrari)');
    await invited.sees('Generatore Referral Avanzato');

    // Her network is read again by itself.
    await press('Stats');
    await press('Apri Lucía Torres');
    await sees('Dettaglio persona');
    await sees('Presente tra gli invitati personali caricati.');
    await press(/^Apri (?!Lucía|ingresso|persone|invitati|statistiche).+ .+$/);
    await sees('Le sue cinque posizioni');
    await back();
    await sees('Presente tra gli invitati personali caricati.');
    await back();
    await sees('Albero');
    await press('Apri invitati personali');
    await press('Altri invitati →');
    await back();
    await sees('Albero');
    await back();
    await sees('Crescita della rete');
    await press('Wallet');
    await sees('Storico');
    await back();
    await sees('Crescita della rete');
  },
);

walk('an administrator looks up a person, an order and its points, and comes back', async (phone) => {
  const { press, type, sees, back } = phone;
  await phone.signIn('Chiara Romano');
  await press('Rete');
  await press(/^Controllo amministrativo/);
  await sees('Lettura dei fatti registrati. Nessuna operazione sui punti.');
  await press('Altri risultati →');
  await type('Nome o ID membro', 'Giulia Ferrari');
  await press('Cerca →');
  await press('Apri persona →');
  await sees('Catena fisica attuale');
  await press('Verifica ordine e cinque livelli →');
  await sees(/^Ordine: /);
  await sees(/Esito: consistent/);
  await back();
  await sees('Catena fisica attuale');
  await back();
  await sees('Giulia Ferrari');
  assert.equal(await phone.page.getByLabel('Nome o ID membro').inputValue(), 'Giulia Ferrari');
});
