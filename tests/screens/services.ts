import type { Phone } from '../support/browser';
import { screens } from '../support/shots';

async function openProfile({ press, signIn }: Phone) {
  await signIn('Giulia Ferrari');
  await press('Altro');
  await press('Giulia Ferrari');
}

screens('services', async (phone, shot) => {
  const { press, sees, type, circuit } = phone;
  await openProfile(phone);
  await press('I miei indirizzi');
  await sees('Predefinito');
  await shot('01-addresses');
  await press('Aggiungi Nuovo Indirizzo');
  await press('Lavoro');
  await press('Usa Posizione Attuale');
  await sees(/^Posizione rilevata/);
  circuit.fail({ path: 'personal-address', kind: 'lost' });
  await press('Salva');
  await sees(/^Nessuna risposta dal servizio/);
  await shot('02-address-unanswered', { height: 1300 });
  await press('Riprova a salvare');
  await press('Elimina Casa');
  await shot('03-address-deletion');
  await press('Elimina');
  await press('Indietro');

  await press('Supporto');
  await sees('Nuova richiesta');
  await shot('04-support');
  await press(/^Manca una bibita/);
  await sees('Chiudi chat');
  await shot('05-thread');
  circuit.fail({ path: 'personal-support', action: 'send', kind: 'lost' });
  circuit.fail({ path: 'personal-support', action: 'send', kind: 'lost' });
  await type('Scrivi un messaggio', 'Il rimborso in punti, grazie.');
  await press('Invia');
  await sees(/^C’è un’operazione salvata/);
  await shot('06-thread-unanswered', { height: 1100 });
  await press('Scarta');
  await type('Scrivi un messaggio', '');
  await press('‹ Supporto');
  await press('Punti della cena non accreditati');
  await sees('Valuta il supporto ricevuto');
  await shot('07-rating');
  await press('‹ Supporto');
  await press('Nuova richiesta');
  await press('Punto vendita');
  await shot('08-request');
  await press('‹ Supporto');
  await press('Indietro');

  await press('Chi mi vede');
  await press('Mostra il mio ultimo accesso');
  await sees('Ultimo accesso nascosto.');
  await shot('09-visibility');
});

screens('services-small-french', async (phone, shot) => {
  const { page, press, signIn } = phone;
  const small = { width: 360, height: 640 };
  await signIn('Giulia Ferrari');
  await press('Altro');
  await press('Français');
  await press('Giulia Ferrari');
  await press('Mes adresses');
  await press('Modifier Domicile');
  await shot('01-address', { ...small, height: 1200 });
  await press('Annuler');
  await press('Retour');
  await press('Support');
  await page.getByText('Nouvelle demande').waitFor();
  await shot('02-support', small);
  await press(/^Manca una bibita/);
  await page.getByText('Elena, assistenza').waitFor();
  await shot('03-thread', small);
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await press('Qui me voit');
  await shot('04-visibility', small);
});
