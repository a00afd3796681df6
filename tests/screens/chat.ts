import { join } from 'node:path';
import { screens } from '../support/shots';

const dishes = join(__dirname, '../../dev/circuit/areas/shop/photos');
const small = { height: 640, width: 360 };

screens('chat', async (giulia, shot) => {
  const { page, press, sees, type } = giulia;
  const back = () => press('Indietro');
  await page.context().grantPermissions(['microphone', 'camera', 'notifications', 'geolocation']);
  await giulia.signIn('Giulia Ferrari');
  const luca = await giulia.another();
  await luca.signIn('Luca Moretti');
  await luca.press('Chat');
  await luca.press('Apri chat Giulia Ferrari');

  await press('Chat');
  await sees('Amici della pizza');
  await shot('01-list');
  await shot('01-list-small', small);
  await press('Apri chat Luca Moretti');
  await giulia.button('Menu della chat').waitFor();
  await sees('online');
  const choosing = page.waitForEvent('filechooser');
  await press('Foto dalla galleria');
  await (await choosing).setFiles(join(dishes, 'margherita.jpg'));
  await page.getByLabel('Apri foto').first().waitFor();
  await press('Registra nota vocale');
  await page.waitForTimeout(1500);
  await shot('02-recording-small', small);
  await press('Invia nota vocale');
  await page.getByLabel('Riproduci nota vocale').first().waitFor();
  await luca.type('Scrivi un messaggio', 'Che buona! Ne porto una anche stasera?');
  await luca.press('Invia');
  await sees(/^Che buona/);
  // The other side is told every three seconds at most.
  await page.waitForTimeout(3000);
  await luca.page.getByLabel('Scrivi un messaggio').pressSequentially('Allora');
  await sees(/sta scrivendo/);
  await shot('03-conversation');
  await shot('03-conversation-small', small);

  await page
    .getByText(/^Che buona/)
    .last()
    .click({ delay: 600 });
  await sees('Copia o condividi');
  await shot('04-message');
  await shot('04-message-small', small);
  await press('Rispondi');
  await page.waitForTimeout(500);
  await shot('05-reply');
  await press('Annulla risposta');
  await press('Menu della chat');
  await sees('Foto della chat');
  await shot('06-menu');
  await shot('06-menu-small', small);
  await press('Cerca nella chat');
  await type('Testo da cercare', 'pizza');
  await sees(/^Ti mando i punti/);
  await page.waitForTimeout(600);
  await shot('07-search');
  await press('Chiudi');
  await press('Menu della chat');
  await press('Foto della chat');
  await page.waitForTimeout(600);
  await shot('08-photos');
  await press('Chiudi');
  await page
    .getByText(/^Che buona/)
    .last()
    .click({ delay: 600 });
  await press('Inoltra');
  await sees('Inoltra a…');
  await page.waitForTimeout(600);
  await shot('09-forward');
  await press('Inoltra a Amici della pizza');
  await sees('Inoltrato a Amici della pizza.');
  await shot('10-forwarded');
  await back();

  await press('Nuovo gruppo');
  await sees('Entra con un codice');
  await shot('11-new-group');
  await press('Crea un gruppo');
  await page.waitForTimeout(600);
  await press('Crea gruppo');
  await shot('12-create');
  await type('Nome del gruppo', 'Torneo di briscola');
  await press('Luca Moretti');
  await shot('13-create-small', small);
  await press('Crea gruppo con 1 persona');
  await press('Apri la scheda del gruppo Torneo di briscola');
  await sees('Esci dal gruppo');
  await shot('14-group');
  await press('Invita con codice');
  await page.getByLabel('QR del gruppo').waitFor();
  await shot('15-invite', { height: 1400 });
  await press('Invita con codice');
  await press('Luca Moretti');
  await shot('16-person-small', { ...small, height: 1200 });
  await press('Chiudi');
  await shot('17-group-conversation-small', small);
  await back();

  await press('Altro');
  await press('Français');
  await press('Chat');
  await sees('Torneo di briscola');
  await shot('20-french-list-small', small);
  await press('Ouvrir le chat Luca Moretti');
  await press('Menu du chat');
  await page.waitForTimeout(600);
  await shot('21-french-menu-small', small);
  await press('Fermer');
  await press('Retour');
  giulia.circuit.receive = async () => null;
  await press('Accueil');
  await press('Chat');
  await sees(/^Données/);
  await shot('21-french-offline-list-small', small);
  await press('Ouvrir le chat Luca Moretti');
  await page.waitForTimeout(1000);
  await shot('22-french-offline-small', small);
});
