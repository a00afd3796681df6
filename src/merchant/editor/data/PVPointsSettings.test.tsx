/*
 * Drives the points settings form against a simulated service and checks what gets saved, refused
 * or kept on the phone. A screen test builds a circuit, shows the component for one store and acts
 * on it through the Italian texts. Failures are arranged on the circuit before the press that
 * should meet them. Reopening shows what outlives the component. The last two tests call the
 * helpers directly, for typed amounts and for the storage key.
 */
import { screen } from '@testing-library/react-native';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, write } from '#dev/testing/screen';
import { pointsStore } from './keptPoints';
import { PVPointsSettings } from './PVPointsSettings';
import { pointsDecimal } from './pointsSettings';

function start() {
  const circuit = createCircuit();
  const [shop] = shopsOf(circuit) as [ReturnType<typeof shopsOf>[number]];
  const show = () =>
    open((account) => <PVPointsSettings {...account} storeId={shop.id} />, 'Marco Esposito', circuit);
  show();
  // Unmounting drops the component's own state while the circuit and the keystore live on, so
  // whatever shows again was kept outside the screen.
  const reopen = () => {
    screen.unmount();
    show();
  };
  return { circuit, shop, reopen };
}

/**
 * Types only the minimum; the two rates stay as the form shows them. Two presses are needed: the
 * first prepares the command, the second sends it.
 */
async function confirm(minimum: string) {
  await write('Ordine minimo per usare NB (€)', minimum);
  await press('Salva impostazioni punti');
  await press('Conferma impostazioni punti');
}

test('settings whose answer got lost are sent again, and count once', async () => {
  const { circuit, shop, reopen } = start();
  circuit.fail({ action: 'savePointsSettings', kind: 'lost' });
  await confirm('12,5');
  await screen.findByText(/^Esito non confermato/);
  reopen();
  // The typed 12,5 became 1250 cents and reads 12.5 here, beside 2500 / 100 = 25 and 5000 / 100 =
  // 50.
  await screen.findByText('25% / 50% / 12.5 €');
  expect(screen.queryByText('Scarta comando rifiutato')).toBeNull();
  await press('Verifica invio impostazioni');
  await screen.findByText('Impostazioni punti salvate.');
  expect(shop.policy).toEqual({ issuanceBps: 2500, maximumSpendBps: 5000, minimumSpendMinor: 1250 });
  await press('Ricarica impostazioni punti');
  await confirm('20');
  await screen.findByText('Impostazioni punti salvate.');
  expect(shop.policy.minimumSpendMinor).toBe(2000);
});

test('settings that somebody else has overtaken are refused, and can be let go', async () => {
  const { circuit, shop, reopen } = start();
  await screen.findByText('Salva impostazioni punti');
  circuit.state(`points version ${shop.id}`, () => ({ version: 1 })).version = 5;
  // The reload has to fail: had it worked, the form would have picked up version 5 and the save
  // below would no longer be behind.
  circuit.fail({ action: 'pointsSettings', kind: 'unreachable' });
  await press('Annulla modifiche punti');
  await screen.findByText(/^Impossibile caricare le impostazioni/);
  await confirm('20');
  await screen.findByText('Operazione rifiutata.');
  await press('Scarta comando rifiutato');
  await press('Carica impostazioni punti');
  await screen.findByText('Salva impostazioni punti');
  reopen();
  await screen.findByText('Salva impostazioni punti');
  const code = 'REQUEST_CONFLICT';
  circuit.fail({ action: 'savePointsSettings', kind: 'refused', status: 409, code });
  await confirm('20');
  await press('Scarta comando rifiutato');
});

test('a damaged command gives way once the settings show again', async () => {
  const { circuit, shop, reopen } = start();
  circuit.fail({ action: 'savePointsSettings', kind: 'unreachable' });
  await confirm('20');
  // A lone brace is not complete JSON, so reading any kept command fails at the next opening.
  for (const key of keystore.keys()) keystore.set(key, '{');
  reopen();
  await screen.findByText('Salva impostazioni punti');
  expect(canPress('Salva impostazioni punti')).toBe(false);
  await press('Scarta richiesta');
  await confirm('30');
  await screen.findByText('Impostazioni punti salvate.');
  expect(shop.policy.minimumSpendMinor).toBe(3000);
});

test('an amount that the service would refuse is not sent', async () => {
  start();
  // 10000,01 is 1,000,001 hundredths, one more than preparedCommand accepts as a minimum.
  await write('Ordine minimo per usare NB (€)', '10000,01');
  await press('Salva impostazioni punti');
  await screen.findByText(/^Inserisci percentuali/);
});

test.each([
  ['20', 2000],
  [' 12,5 ', 1250],
  ['0.05', 5],
  ['100', 10_000],
  ['100.01', null],
  ['1.234', null],
  ['-1', null],
  ['.5', null],
  ['5.', null],
  ['', null],
])('"%s" is %s hundredths', (typed, hundredths) => {
  const read = () => pointsDecimal(typed, 10_000);
  if (hundredths === null) expect(read).toThrow('INVALID_POINTS_SETTINGS');
  else expect(read()).toBe(hundredths);
});

test('the phone finds what it keeps by its whole scope', () => {
  const scope = { origin: 'o', actorId: 'a', storeId: 's', getToken: async () => '' };
  // Each character of the scope takes four hexadecimal digits. These are all ASCII with two-digit
  // codes, so "00" in front is enough: "[" becomes 005b.
  const letters = '["o","a","s"]'.split('').map((letter) => `00${letter.charCodeAt(0).toString(16)}`);
  expect(pointsStore(scope).key).toBe(`zefo.pvpoints.${letters.join('')}`);
});
