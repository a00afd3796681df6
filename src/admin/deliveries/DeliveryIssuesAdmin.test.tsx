import { screen } from '@testing-library/react-native';
import { issuesOf } from '#dev/circuit/areas/delivery/issues';
import { canPress, open, press, write } from '#dev/testing/screen';
import { DeliveryIssuesAdmin } from './DeliveryIssuesAdmin';

test('a driver’s report is found, put first and closed, unless somebody else was quicker', async () => {
  const { circuit } = open((account) => <DeliveryIssuesAdmin {...account} />, 'Chiara Romano');
  await screen.findByText('2 aperti');
  expect(screen.queryByText('Ordine danneggiato')).toBeNull();
  await press('Mostra chiusi');
  await screen.findByText('Ordine danneggiato');
  await write('Cerca segnalazioni', ' CLIENTE assente');
  expect(screen.queryByText('Ordine danneggiato')).toBeNull();

  circuit.fail({ action: 'escalate', kind: 'lost' });
  await press('Porta in priorità');
  await screen.findByText('Segnalazione portata in priorità.');
  expect(canPress('Porta in priorità')).toBe(false);
  await press('Risolvi');
  await write('Come è stato risolto', ' Richiamato  ');
  const issue = issuesOf(circuit).find(({ issueType }) => issueType === 'customer_absent');
  Object.assign(issue ?? {}, { status: 'resolved', resolutionNotes: 'Già fatto' });
  await press('Conferma risoluzione');
  await screen.findByText('La segnalazione è già stata aggiornata. Aggiorna l’elenco.');
  await screen.findByText('Risoluzione: Già fatto');
});
