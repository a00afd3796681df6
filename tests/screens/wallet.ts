import { screens } from '../support/shots';
import type { Phone } from '../support/walk';

screens('wallet', async (phone, shot) => {
  const { press, sees, type } = phone;
  await phone.signIn('Giulia Ferrari');
  await press('Altro');
  await press('Transazioni');
  await sees('Altri movimenti');
  await shot('01-history');
  await press('Statistiche della cronologia');
  await press('Filtra i movimenti');
  await type('Cerca transazioni', 'Speso');
  await shot('02-found');
  await openFirst(phone);
  await sees('Totale pagato');
  await press('Dettagli ordine');
  await press('Distribuzione NB');
  await shot('03-detail', { height: 1300 });
  await press('Indietro');
  await type('Cerca transazioni', 'zzz');
  await sees('Nessun risultato');
  await shot('04-nothing');
});

const small = { width: 360, height: 640 };

screens('wallet-small', async (phone, shot) => {
  const { press, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await press('Altro');
  await press('Français');
  await press('Transactions');
  await sees('Plus de mouvements');
  await press('Statistiques de l’historique');
  await shot('01-history', small);
  await press('Filtrer les mouvements');
  await shot('02-filters', { ...small, height: 900 });
  await press('Filtrer les mouvements');
  await openFirst(phone);
  await sees('Total payé');
  await shot('03-detail', small);
});

async function openFirst({ page }: Phone) {
  await page
    .getByLabel(/^(Dettaglio movimento|Détail du mouvement) /)
    .first()
    .click();
}
