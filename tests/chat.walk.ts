import { type Phone, walk } from './walk';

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
