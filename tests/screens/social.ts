import { screens } from '../support/shots';
import type { Phone } from '../support/walk';

const whole = { height: 1500 };
const small = { width: 360, height: 640 };

screens('social', async (giulia, shot) => {
  const { press, sees } = giulia;
  const luca = await begin(giulia);
  await press('Chat');
  await sees('Posizione spenta');
  await shot('01-card');
  await press('Apri la situazione live: mappa, amici e incontri');
  await press('Condividi la mia posizione');
  await sees('Chi può vedermi sulla mappa');
  await press('Mostra membro Karim Benali');
  await sees('Offri un incontro');
  await shot('02-map', whole);
  await press(/^Amici \(/);
  await shot('03-friends');
  await press(/^Vicini/);
  await shot('04-near', whole);
  await press('Offri un caffè ☕ a Luca Moretti');
  await press('Mappa');
  await sees('In attesa che Luca Moretti risponda');
  await shot('05-offered', whole);
  await accept(luca);
  await sees('Distanza su strada');
  await shot('06-active', { height: 1700 });
  await press('Scrivi a Luca Moretti');
  await press('Mostra mappa live');
  await sees('Distanza su strada');
  await shot('07-chat');
  await shot('07-chat-small', small);
  await press('Annulla connessione');
  await press('Invita a un caffè, un drink o una cena');
  await shot('08-offers');
});

screens('social-small', async (giulia, shot) => {
  const { press, sees } = giulia;
  const luca = await begin(giulia);
  await press('Altro');
  await press('Français');
  await press('Chat');
  await sees('Position désactivée');
  await shot('01-card', small);
  await press('Situation en direct');
  await press('Partager ma position');
  await sees('Tous');
  await shot('02-map', small);
  await shot('02-map-whole', { width: 360, height: 1500 });
  await press(/^Amis \(/);
  await shot('03-friends', small);
  await press(/^Proches|^À proximité|^Près/);
  await shot('04-near', small);
  await press('Offrir un café ☕ à Luca Moretti');
  await press('Carte');
  await accept(luca);
  await sees('Distance par la route');
  await shot('05-active', { width: 360, height: 1500 });
});

/** The other one is a few streets away. */
async function begin(phone: Phone): Promise<Phone> {
  await phone.signIn('Giulia Ferrari');
  const luca = await phone.another();
  await luca.page.context().setGeolocation({ latitude: 50.6371, longitude: 5.5652 });
  await luca.signIn('Luca Moretti');
  return luca;
}

async function accept({ press }: Phone) {
  await press('Chat');
  await press('Apri la situazione live: mappa, amici e incontri');
  await press('Accetta');
}
