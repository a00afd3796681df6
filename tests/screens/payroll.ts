import { openPayroll } from '../support/payrolls';
import { screens } from '../support/shots';

screens('payroll', async (phone, shot) => {
  const { circuit, press, sees } = phone;
  const small = { height: 640, width: 360 };
  const tall = { height: 1800 };
  await phone.signIn('Marco Esposito');
  await openPayroll(phone);
  await shot('01-register');
  await shot('01-register-small', small);
  await press(/^Dettaglio /);
  await press('Seleziona tutti i compensi caricati');
  await shot('02-chosen', tall);
  await press('Conferma pagamenti selezionati');
  await shot('03-confirmation', tall);

  const action = 'markEmployeePayrollPaid';
  circuit.fail({ action, kind: 'late', milliseconds: 0 });
  circuit.fail({ action, kind: 'late', milliseconds: 5_000 });
  await press('Confermo: già pagati fuori app');
  await sees(/^1 confermati/);
  await shot('04-running');
  await press('Interrompi dopo la richiesta in corso');
  await sees(/^Registrazione interrotta/);
  await shot('05-interrupted');
  await shot('05-interrupted-small', small);
  circuit.fail({ action, kind: 'refused', status: 409, code: 'PAYROLL_BASE_CHANGED' });
  await press('Riprendi richieste conservate');
  await sees(/^Questo turno è cambiato/);
  await press('Chiudi richieste rifiutate');
  await shot('06-refused');
  await press('Conferma chiusura richieste residue');
  await press('Pagato');
  await sees(/^Nessuna valutazione|bloccata$/);
  await shot('07-paid', tall);

  await phone.back();
  await press('Altro');
  await press('Français');
  await press('Plus');
  await press('Point de vente');
  await press(/^Commandes$/);
  await press('Gestion');
  await press('Équipe');
  await press('Gestion des rémunérations');
  await press(/^Détail/);
  await shot('08-french-small', { height: 1400, width: 360 });
});
