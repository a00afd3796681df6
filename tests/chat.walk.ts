import assert from 'node:assert/strict';
import { join } from 'node:path';
import { type Phone, walk } from './support/walk';

async function openChat(phone: Phone, title: string) {
  await phone.press('Chat');
  await phone.press(`Apri chat ${title}`);
  await phone.page.getByLabel('Menu della chat').waitFor();
}

const message = 'Scrivi un messaggio';

walk('two phones talk: each sees who writes, what was said, and what became of it', async (giulia) => {
  await giulia.signIn('Giulia Ferrari');
  const luca = await giulia.another();
  await luca.signIn('Luca Moretti');
  await openChat(giulia, 'Luca Moretti');
  await openChat(luca, 'Giulia Ferrari');
  await luca.sees('online');

  await luca.page.getByLabel(message).pressSequentially('Arrivo alle otto');
  await giulia.sees('Moretti sta scrivendo…');
  await luca.press('Invia');
  await giulia.sees('Arrivo alle otto');

  const said = giulia.page.getByText('Arrivo alle otto').last();
  await said.click({ delay: 600 });
  await giulia.press('Reazione 👍');
  await luca.press('👍 1');
  await said.click({ delay: 600 });
  await giulia.press('Rispondi');
  await giulia.type(message, 'Ti aspetto');
  await giulia.press('Invia');
  await luca.sees('Ti aspetto');

  const mine = giulia.page.getByText('Ti aspetto').last();
  await mine.click({ delay: 600 });
  await giulia.press('Elimina per tutti');
  await giulia.press('Elimina');
  await luca.seesNo('Ti aspetto');
});

walk('a voice note is played and sent on; then the other one is muted, and blocked', async (giulia) => {
  const { page, press, sees } = giulia;
  await page.context().grantPermissions(['microphone', 'notifications']);
  await giulia.signIn('Giulia Ferrari');
  const luca = await giulia.another();
  await luca.signIn('Luca Moretti');
  await openChat(luca, 'Giulia Ferrari');
  await openChat(giulia, 'Luca Moretti');
  await press('Registra nota vocale');
  await sees(/^0:0[2-9]$/);
  await press('Invia nota vocale');
  await luca.press('Riproduci nota vocale');
  await luca.button('Pausa nota vocale').waitFor();

  await page.getByLabel('Riproduci nota vocale').click({ delay: 600 });
  await press('Inoltra');
  await press('Inoltra a Amici della pizza');
  await sees('Inoltrato a Amici della pizza.');
  await press('Menu della chat');
  await press('Silenzia Sempre');
  await page.getByLabel('Chat silenziata').waitFor();
  await press('Menu della chat');
  await press('Blocca contatto');
  await press('Blocca');
  await sees('Contatto bloccato. La cronologia resta disponibile.');
  await luca.press('Indietro');
  await luca.press('Apri chat Giulia Ferrari');
  await luca.sees('Contatto bloccato. La cronologia resta disponibile.');
});

walk('a group is made, joined with its QR code, renamed and left', async (giulia) => {
  const { press, type, sees } = giulia;
  await giulia.signIn('Giulia Ferrari');
  const marco = await giulia.another();
  await marco.page.context().grantPermissions(['camera']);
  await marco.signIn('Marco Esposito');
  await press('Chat');
  await press('Nuovo gruppo');
  await press('Crea un gruppo');
  await type('Nome del gruppo', 'Briscola');
  // The conversation below the sheet bears the same name.
  await giulia.page.getByRole('checkbox', { name: 'Luca Moretti' }).click();
  await press('Crea gruppo con 1 persona');
  await press('Apri la scheda del gruppo Briscola');
  await press('Invita con codice');
  const code = await giulia.page.getByLabel(/^Codice( [A-Z2-9]){8}$/).innerText();

  await marco.press('Chat');
  await marco.press('Nuovo gruppo');
  await marco.press('Entra con un codice');
  await marco.pointCameraAt(`ZEFO-GRUPPO:${code.replace(' ', '')}`);
  await marco.press('Inquadra il QR');
  await marco.press('Apri la scheda del gruppo Briscola');
  await marco.sees('3 partecipanti');
  await marco.seesNo('Rinomina gruppo');

  await press('Rinomina gruppo');
  await type('Nuovo nome del gruppo', 'Scopa');
  await press('Salva nome');
  await sees('Nome del gruppo aggiornato.');
  await press('Luca Moretti');
  await press('Rimuovi');
  await press('Rimuovi');
  await sees('Luca Moretti rimosso dal gruppo.');
  await press('Esci dal gruppo');
  await press('Esci');
  await sees('Amici della pizza');
  await giulia.seesNo('Scopa');

  await marco.press('Chiudi');
  await marco.press('Apri la scheda del gruppo Scopa');
  await marco.sees('1 partecipante');
  await marco.sees('Rinomina gruppo');
});

const photo = join(__dirname, '../dev/circuit/areas/shop/photos/margherita.jpg');

walk('without a network the last conversations can be read, until their member leaves', async (phone) => {
  const { circuit, page, press, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await openChat(phone, 'Luca Moretti');
  const choosing = page.waitForEvent('filechooser');
  await press('Foto dalla galleria');
  await (await choosing).setFiles(photo);
  await page.getByLabel('Apri foto').waitFor();
  await press('Indietro');

  const { receive } = circuit;
  circuit.receive = async () => null;
  await press('Home');
  await press('Chat');
  await sees('Dati non disponibili. Riprova.');
  await press('Apri chat Luca Moretti');
  await sees('Ci vediamo alle otto?');
  await page.getByLabel('Apri foto').waitFor();
  await press('Indietro');
  circuit.receive = receive;

  const archived = () =>
    page.evaluate<number>(`(async () => {
      const kept = (database) => new Promise((resolve) => {
        const request = indexedDB.open(database);
        request.onsuccess = () => {
          const keys = request.result.transaction('files').objectStore('files').getAllKeys();
          keys.onsuccess = () => resolve(keys.result.filter((key) => key.includes('zefo-chat-archive')).length);
        };
      });
      const counts = await Promise.all((await indexedDB.databases()).map(({ name }) => kept(name)));
      return counts.reduce((sum, count) => sum + count, 0);
    })()`);
  assert.ok((await archived()) > 0);
  await press('Altro');
  await press('Giulia Ferrari');
  await press('Esci dall’account');
  await press('OK');
  await sees('Accedi a ZEFO');
  assert.equal(await archived(), 0);
});
