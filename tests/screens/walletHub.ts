import { openOrderMovements } from '../support/orderMovements';
import { screens } from '../support/shots';

screens('walletHub', async (phone, shot) => {
  const { press, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await openOrderMovements(phone);
  await shot('01-order', { height: 1300 });
  await press('Mostra tutti i movimenti');
  await sees('Storico completo');
  await shot('02-wallet', { height: 1300 });
  await press('Storico completo');
  await sees('Altri movimenti');
  await shot('03-history');
  await press('Invia');
  await shot('04-sending', { height: 1500 });
  await press('Ricevi punti · Il mio QR →');
  await shot('05-receiving', { height: 1300 });
  await press('Ricarica');
  await sees('Dettaglio commissioni');
  await shot('06-earnings', { height: 2400 });
  await phone.page.getByText('Dettaglio commissioni').scrollIntoViewIfNeeded();
  await phone.page
    .getByText(/^Riferimento ordine/)
    .nth(5)
    .scrollIntoViewIfNeeded();
  await shot('07-receipts');
});

const small = { width: 360, height: 640 };

screens('walletHub-small', async (phone, shot) => {
  const { press, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await press('Altro');
  await press('Français');
  await press('Commander');
  await press('Commandes');
  await press(/^Historique \(/);
  await phone.page
    .getByLabel(/^Détails? /)
    .first()
    .click();
  await press('Voir les mouvements dans le Wallet');
  await press('Afficher tous les mouvements');
  await shot('01-wallet', small);
  await shot('02-wallet', { ...small, height: 1300 });
  await press('Envoyer');
  await shot('03-sending', { ...small, height: 1400 });
  await press('Recharge');
  await sees('Détail des commissions');
  await shot('04-earnings', { ...small, height: 2600 });
});
