import { screens } from '../shots';
import { openContacts, openTransfer, openTransferAgain, withTransfers } from '../transfers';

const marco = 'c72f5b19-6ea4-4038-8d1c-5092be7fa402';

screens(
  'transfer',
  async (phone, shot) => {
    const { circuit, press, type, sees } = phone;
    const small = { height: 640, width: 360 };
    await phone.signIn('Giulia Ferrari');
    await openTransfer(phone);
    await sees(/^Disponibili/);
    await shot('01-form');
    await shot('01-form-small', small);
    await type('Codice ZEFO del destinatario', marco);
    await press('Invia 5000 punti');
    await shot('02-filled');
    await press('Verifica destinatario');
    await sees('Marco Esposito');
    await phone.page.waitForTimeout(1_000);
    await shot('03-review');
    await shot('03-review-small', small);
    circuit.fail({ action: 'send', kind: 'late', milliseconds: 4_000 });
    await press('Conferma invio');
    await shot('04-sending');
    await sees('Trasferimento completato');
    await shot('05-receipt');
    await shot('05-receipt-small', small);

    await press('Torna indietro');
    await openContacts(phone);
    circuit.fail({ path: 'wallet', kind: 'late', milliseconds: 3_000 });
    await type('Cerca contatti', 'mo');
    await shot('10-searching');
    await sees('Luca Moretti');
    await shot('10-search', { height: 1600 });
    await press('Contatti salvati');
    await type('Cerca contatti', '');
    await sees('Preferiti');
    await shot('11-contacts', { height: 1600 });
    await shot('11-contacts-small', { ...small, height: 1400 });
    await press('Altro');
    await press('Français');
    await press('Raccourcis');
    await press('Envoyer des points');
    await sees('Code ZEFO du destinataire');
    await shot('12-form-french-small', { ...small, height: 800 });
    await press('Plus');
    await press('Italiano');

    await openTransferAgain(phone);
    await type('Codice ZEFO del destinatario', marco.replace('c', 'd'));
    await press('Invia 500 punti');
    await press('Verifica destinatario');
    await sees(/^Controlla il codice/);
    await shot('06-unknown-recipient');
    await type('Codice ZEFO del destinatario', marco);
    await press('Verifica destinatario');
    circuit.fail({ action: 'send', kind: 'lost' });
    await press('Conferma invio');
    await sees(/^Esito da verificare/);
    await shot('07-open');
    await shot('07-open-small', small);
    await phone.restart();
    await sees(/^Marco Esposito: 500 punti/);
    await shot('08-told');
    await press('Più tardi');
    await press('Altro');
    await press('Français');
    await press('Raccourcis');
    await press('Envoyer des points');
    await sees(/^Un envoi est à vérifier/);
    await shot('08-open-french-small', small);
    circuit.fail({ action: 'send', kind: 'refused', status: 409, code: 'TRANSFER_REQUEST_CONFLICT' });
    await press('Vérifier et réessayer le même envoi');
    await sees(/^La clé et/);
    await shot('09-conflict-french-small', small);
  },
  withTransfers,
);
