import { screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { Share } from '#/platform/share';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press, write } from '#dev/testing/screen';
import { WalletTransactionsPanel } from './WalletTransactionsPanel';

const rows = () => screen.queryAllByLabelText(/^Dettaglio movimento /);

function show(props: Partial<ComponentProps<typeof WalletTransactionsPanel>> = {}) {
  return open((account) => <WalletTransactionsPanel {...account} {...props} />, undefined, createCircuit());
}

test('reads on from the last movement, and exports what was found in all pages', async () => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' });
  show();
  await screen.findByText('Cronologia NB (50)');
  // What it was, from whom, when, and how much.
  expect(rows()[0]?.props.accessibilityValue.text).toMatch(/^.+, .+, \d\d \w{3} \d{4}, \d\d:\d\d, [+-]/);
  await press('Altri movimenti');
  await screen.findByText('Cronologia NB (100)');
  await press('Filtra i movimenti');
  await press(/^Spesi/);
  const spent = rows().length;
  expect(spent).toBeGreaterThan(0);
  await press('Esporta la cronologia');
  const content = share.mock.lastCall?.[0];
  expect(content?.title).toBe('ZEFO cronologia');
  expect(String(content && 'message' in content && content.message).split('\n')).toHaveLength(spent + 1);

  await write('Cerca transazioni', 'nobody');
  await screen.findByText('Nessun risultato');
  expect(canPress('Esporta la cronologia')).toBe(false);
  await press('Azzera ricerca');
  expect(rows()).toHaveLength(spent);
});

test('a further page that fails takes nothing away, and can be asked for again', async () => {
  const { circuit } = show();
  await screen.findByText('Cronologia NB (50)');
  circuit.fail({ path: 'wallet', kind: 'refused', status: 503 });
  await press('Altri movimenti');
  await screen.findByText('Dati non disponibili. Controlla la connessione e riprova.');
  expect(rows()).toHaveLength(50);
  await press('Altri movimenti');
  await screen.findByText('Cronologia NB (100)');
});

test('says so when the list could not be shared', async () => {
  jest.spyOn(Share, 'share').mockRejectedValue(new Error('too long'));
  show();
  await screen.findByText('Cronologia NB (50)');
  await press('Esporta la cronologia');
  await screen.findByText('Condivisione non completata.');
});
