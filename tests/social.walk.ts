import assert from 'node:assert/strict';
import { type Phone, walk } from './support/walk';

async function openChats({ press, sees }: Phone) {
  await press('Chat');
  await sees('Situazione live');
}

const openLive = 'Apri la situazione live: mappa, amici e incontri';

walk('two people near each other have a coffee, from the offer to the points', async (giulia) => {
  await giulia.signIn('Giulia Ferrari');
  const luca = await giulia.window();
  await luca.signIn('Luca Moretti');

  await openChats(giulia);
  await giulia.press(openLive);
  await giulia.press('Condividi la mia posizione');
  await giulia.sees('Chi può vedermi sulla mappa');
  await giulia.press(/^Vicini/);
  await giulia.press('Offri un caffè ☕ a Luca Moretti');
  await giulia.sees('In attesa che Luca Moretti risponda… (250 NB bloccati)');

  await openChats(luca);
  await luca.press(openLive);
  await luca.sees('Giulia Ferrari ti offre un caffè ☕!');
  await luca.press('Accetta');
  for (const phone of [luca, giulia]) await phone.sees(/Distanza su strada: \d+ m/);
  await luca.press('Fatto — ci siamo incontrati');
  await luca.sees('✓ Confermato — in attesa dell’altro');
  await giulia.press('Fatto — ci siamo incontrati');
  await giulia.sees('Luca Moretti · un caffè ☕ · Completato');
  await luca.sees('Giulia Ferrari · un caffè ☕ · Completato · +250 punti');
});

walk('a drink is offered, accepted and confirmed within the chat of two', async (giulia) => {
  await giulia.signIn('Giulia Ferrari');
  const luca = await giulia.window();
  await luca.signIn('Luca Moretti');
  await openChats(giulia);
  await giulia.press(/Luca Moretti/);
  await openChats(luca);
  await luca.press(/Giulia Ferrari/);

  await giulia.press('Invita a un caffè, un drink o una cena');
  await giulia.press('Offri Drink, 400 punti');
  await giulia.sees('Invito inviato!');
  await luca.press('Accetta');
  await giulia.press('Mostra mappa live');
  await giulia.sees('In attesa che entrambi condividano la posizione dal profilo…');
  await giulia.press('Fatto — ci siamo incontrati');
  await luca.press('Fatto — ci siamo incontrati');
  for (const phone of [luca, giulia]) await phone.sees('🎉 Incontro completato!');
});

walk('an answer that got lost waits for its member, whatever they do', async (giulia) => {
  const { circuit, press, sees, seesNo } = giulia;
  await giulia.signIn('Giulia Ferrari');
  await openChats(giulia);
  await press(openLive);
  await press(/^Amici \(1\)/);
  circuit.fail({ path: 'personal-social', action: 'respondFriendRequest', kind: 'lost' });
  await press('Accetta Emma Dubois');
  await sees('C’è un’operazione salvata sul telefono, non ancora confermata.');
  await giulia.restart();
  await openChats(giulia);
  await press(openLive);
  await press('Riprova l’invio');
  await seesNo('C’è un’operazione salvata sul telefono, non ancora confermata.');
  await press('Amici');
  await sees('Emma Dubois');
  const answers = circuit.requests.filter(({ text }) => text.includes('respondFriendRequest'));
  assert.equal(new Set(answers.map(({ text }) => text)).size, 1);
});
