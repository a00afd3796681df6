import { applicationsOf, decide } from '../dev/circuit/areas/store/applications';
import { applyWithStore, openApplications } from './support/storeApplication';
import { walk } from './support/walk';

walk('a member applies with a store, and once approved opens its workspace', async (member) => {
  const { circuit, press, sees, restart } = member;
  await member.signIn('Giulia Ferrari');
  await openApplications(member);
  await applyWithStore(member);
  // Nothing is lost at the first press.
  await press('Home');
  circuit.fail({ action: 'submit', kind: 'lost' });
  await press('Invia Candidatura');
  await sees('Candidatura inviata!');

  await restart();
  await openApplications(member);
  await sees('Nessun negozio approvato · 1 in revisione');
  const [application] = applicationsOf(circuit);
  const applicationId = application?.id as string;
  decide({ applicationId, decision: 'approve', reason: 'Documenti in ordine' }, circuit);
  await sees('1 negozio attivo');
  await press('Vai al Pannello PV');
  await sees('Forno Giulia');
  await sees('Ordini del negozio');
});
