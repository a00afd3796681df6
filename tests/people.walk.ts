import assert from 'node:assert/strict';
import { staffOf } from '../dev/circuit/town/staff';
import { applicant, openPeople } from './support/applicants';
import { walk } from './support/walk';

walk('somebody joins a team: linked after the preview, with a rate, approved', async (owner) => {
  const { circuit, press, sees, seesNo, type } = owner;
  const { accountId } = applicant(circuit);
  await owner.signIn('Marco Esposito');
  await openPeople(owner);
  await sees('Richieste da approvare (1)');

  await press('Aggiungi persona');
  await type('Nome completo *', 'Giulia F.');
  await type('Tariffa oraria (€)', '14,50');
  await press('Turni');
  await sees(/^Modifiche non salvate/);
  await press('Verifica dati persona');
  await sees('Tariffa oraria (€): 14,50');
  await press('Conferma operazione');
  await sees('Operazione confermata. Stato aggiornato.');

  await press('Apri persona Giulia F.');
  await press('Collega account');
  await owner.page.context().grantPermissions(['camera']);
  await owner.pointCameraAt(`ZEFO:ACCOUNT:${accountId}`);
  await press('Scansiona account');
  await sees('Conferma collegamento account');
  assert.ok(await owner.button('Conferma operazione').isDisabled());
  await press('Ho verificato la persona e l’account');
  // The answer gets lost and the app dies: the same request goes again.
  circuit.fail({ action: 'bindEmployee', kind: 'lost' });
  await press('Conferma operazione');
  await sees('Operazione conservata');
  await owner.restart();
  await openPeople(owner);
  await press('Riprendi richiesta conservata');
  await sees('Operazione confermata. Stato aggiornato.');

  await press('Approva Giulia Ferrari');
  await press('Collega al profilo esistente Giulia F.');
  await press('Verifica decisione');
  await press('Ho verificato la persona e l’account');
  await press('Conferma operazione');
  await sees('Operazione confermata. Stato aggiornato.');
  await seesNo('Richieste da approvare (1)');

  const joined = staffOf(circuit).profiles.filter(({ userId }) => userId === accountId);
  assert.deepEqual(
    joined.map(({ displayName, rateMinor, status }) => [displayName, rateMinor, status]),
    [['Giulia F.', 1450, 'active']],
  );
});
