import assert from 'node:assert/strict';
import { earnedOf } from '../dev/circuit/town/worked';
import { holdUp } from './support/circuit';
import { openPayroll, shiftsOf } from './support/payrolls';
import { walk } from './support/walk';

walk('payday: the app dies in the middle, goes on, and everybody is paid once', async (owner) => {
  const { circuit, press, sees, button } = owner;
  await owner.signIn('Marco Esposito');
  await openPayroll(owner);
  const due = shiftsOf(circuit).filter(({ paid }) => paid === null);
  await press('Seleziona tutti i compensi caricati');
  await press('Conferma pagamenti selezionati');
  const count = Number.parseInt(await owner.page.getByText(/^\d+ compensi · /).innerText(), 10);
  assert.ok(count > 10);

  const action = 'markEmployeePayrollPaid';
  for (const _ of ['first', 'second']) circuit.fail({ action, kind: 'late', milliseconds: 0 });
  const letThirdGo = holdUp(circuit, { action });
  await press('Confermo: già pagati fuori app');
  await sees(/^2 confermati · /);
  await owner.restart();
  letThirdGo();

  await openPayroll(owner);
  await sees(`2 confermati · ${count - 2} da riprendere`);
  await press('Riprendi richieste conservate');
  await sees(`${count} compensi registrati come già pagati. Nessun denaro inviato.`);

  const payments = circuit.requests
    .map(({ text }) => (text?.startsWith('{') ? JSON.parse(text) : {}))
    .filter((command) => command.action === action);
  assert.equal(payments.length, count + 1);
  assert.equal(new Set(payments.map(({ requestKey }) => requestKey)).size, count);
  assert.equal(due.filter(({ paid }) => paid !== null).length, count);

  const paid = shiftsOf(circuit).filter((session) => session.paid);
  const cents = paid.reduce((sum, session) => sum + (earnedOf(session) ?? 0), 0);
  const euros = new Intl.NumberFormat('it-IT', { style: 'currency', currency: 'EUR' }).format(cents / 100);
  await button('Aggiorna compensi').waitFor();
  await sees(euros);
});
