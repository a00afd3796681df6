import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Back, backTable } from '#/ui/NativeBack';
import { promotionsOf } from '#dev/circuit/areas/admin/promotions';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import { stockOf } from '#dev/circuit/areas/shop/stock';
import { orderRecharge } from '#dev/circuit/areas/stock/recharges';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press, write } from '#dev/testing/screen';
import { CoinPurchasesAdmin } from './CoinPurchasesAdmin';
import { keptInPlace, type StockPurchaseRequest } from './coinPurchases';
import { PromotionsAdmin } from './PromotionsAdmin';

test('a discount saved again after a lost answer is made once, and its code cannot be taken twice', async () => {
  const { circuit } = open((account) => <PromotionsAdmin {...account} />, 'Chiara Romano');
  await press('+ Nuovo codice sconto');
  await write('Codice', 'carnevale');
  await write('Titolo', 'Carnevale');
  await press('Importo fisso');
  await write('Sconto €', '2,50');
  circuit.fail({ action: 'command', kind: 'lost' });
  circuit.fail({ action: 'command', kind: 'lost' });
  await press('Salva');
  await screen.findByText('Esito non ricevuto. Aggiorna l’elenco prima di riprovare.');
  await press('Salva');
  await screen.findByText('Creato.');
  expect(await screen.findAllByText('CARNEVALE')).toHaveLength(1);
  expect(screen.getByText(/^2,50\s€ · usi 0$/)).toBeTruthy();

  await press('+ Nuovo codice sconto');
  await write('Codice', 'CARNEVALE');
  await write('Titolo', 'Un altro');
  await write('Sconto %', '5');
  await press('Salva');
  await screen.findByText('Esiste già un codice sconto uguale.');
  expect(screen.getByLabelText('Titolo').props.value).toBe('Un altro');
});

test('a sponsorship that was changed after a lost answer is not made a second time', async () => {
  const { circuit } = open((account) => <PromotionsAdmin {...account} />, 'Chiara Romano');
  const { sponsorships } = promotionsOf(circuit);
  const before = sponsorships.length;
  await press('Sponsorizzazioni');
  await press('+ Nuova sponsorizzazione');
  await press('Pizzeria Vesuvio');
  await write('NB acquistati', '100');
  await write('Inizio (AAAA-MM-GG)', '2027-02-01');
  await write('Fine (AAAA-MM-GG)', '2027-02-28');
  circuit.fail({ action: 'command', kind: 'lost' });
  circuit.fail({ action: 'command', kind: 'lost' });
  await press('Salva');
  await screen.findByText('Esito non ricevuto. Aggiorna l’elenco prima di riprovare.');
  await write('Testo promozionale', 'Tutto febbraio');
  await press('Salva');
  await screen.findByText(/^L’invio precedente era già arrivato/);
  expect(sponsorships).toHaveLength(before + 1);
});

test('a sponsorship that got no answer is made once, though its form was left and the list is old', async () => {
  const { circuit } = open((account) => <PromotionsAdmin {...account} />, 'Chiara Romano');
  const { sponsorships } = promotionsOf(circuit);
  const before = sponsorships.length;
  async function make() {
    await press('+ Nuova sponsorizzazione');
    await press('Pizzeria Vesuvio');
    await write('NB acquistati', '100');
    await write('Inizio (AAAA-MM-GG)', '2027-02-01');
    await write('Fine (AAAA-MM-GG)', '2027-02-28');
    await press('Salva');
  }
  await press('Sponsorizzazioni');
  circuit.fail({ action: 'command', kind: 'lost' });
  circuit.fail({ action: 'command', kind: 'lost' });
  circuit.fail({ path: '/admin-promotions', action: 'list', kind: 'refused', status: 503 });
  await make();
  await screen.findByText(/^Promozioni non disponibili/);
  await press('Annulla');
  await press('Archivia');
  // The question tells which of a store's sponsorships it is about.
  expect(screen.getAllByText(/^GOLD · 12\.000 NB/)).toHaveLength(2);
  await press('Annulla');
  await make();
  await screen.findByText('Creato.');
  expect(sponsorships).toHaveLength(before + 1);
});

test('a form is neither left while it saves, nor closed by the end of something else', async () => {
  const back = backTable();
  const { circuit } = open(
    (account) => (
      <Back value={back}>
        <PromotionsAdmin {...account} />
      </Back>
    ),
    'Chiara Romano',
  );
  const late = () => circuit.fail({ action: 'command', kind: 'late', milliseconds: 50 });
  const title = () => screen.getByLabelText('Titolo').props.value;
  await press('+ Nuovo codice sconto');
  await write('Codice', promotionsOf(circuit).discounts[0]?.code ?? '');
  await write('Titolo', 'Un altro');
  await write('Sconto %', '5');
  late();
  fireEvent.press(screen.getByText('Salva'));
  act(() => void back.press());
  await screen.findByText('Esiste già un codice sconto uguale.');
  expect(title()).toBe('Un altro');
  await press('Annulla');

  await press('Archivia');
  await write('Motivo', 'Creato per prova');
  await waitFor(() => expect(canPress('Conferma archiviazione')).toBe(true));
  late();
  fireEvent.press(screen.getByText('Conferma archiviazione'));
  await press('+ Nuovo codice sconto');
  await write('Titolo', 'Carnevale');
  await screen.findByText('Archiviato.');
  expect(title()).toBe('Carnevale');
});

test('a discount whose switch got no answer is switched back, and a switch tells what it found', async () => {
  const circuit = createCircuit();
  const { discounts } = promotionsOf(circuit);
  const [discount] = discounts.splice(0, 2);
  if (!discount) throw new Error('The circuit has no discounts.');
  discounts.push(discount);
  open((account) => <PromotionsAdmin {...account} />, 'Chiara Romano', circuit);

  circuit.fail({ action: 'command', kind: 'lost' });
  await press('Disattiva');
  await screen.findByText('Disattivato.');
  expect(discount.active).toBe(false);
  await screen.findByText('Disattivo');
  await waitFor(() => expect(canPress('Attiva')).toBe(true), { timeout: 3_000 });
  await press('Attiva');
  await screen.findByText('Attivato.');
  expect(discount.active).toBe(true);

  // Where the list can't be read again, the next press still turns it back.
  circuit.fail({ path: '/admin-promotions', action: 'list', kind: 'refused', status: 503 });
  await waitFor(() => expect(canPress('Disattiva')).toBe(true), { timeout: 3_000 });
  await press('Disattiva');
  await screen.findByText(/^Promozioni non disponibili/);
  await waitFor(() => expect(canPress('Attiva')).toBe(true), { timeout: 3_000 });
  await press('Attiva');
  await screen.findByText('Attivato.');
  expect(discount.active).toBe(true);

  // No word comes back at all, and a colleague turns it on again: the next press is another one.
  for (const _ of ['first', 'second']) circuit.fail({ action: 'command', kind: 'lost' });
  await waitFor(() => expect(canPress('Disattiva')).toBe(true), { timeout: 3_000 });
  await press('Disattiva');
  await screen.findByText('Disattivato.');
  discount.active = true;
  await press('Aggiorna');
  await waitFor(() => expect(canPress('Disattiva')).toBe(true), { timeout: 3_000 });
  await press('Disattiva');
  await screen.findByText('Disattivato.');
  expect(discount.active).toBe(false);
  await waitFor(() => expect(canPress('Attiva')).toBe(true), { timeout: 3_000 });
  await press('Attiva');
  await screen.findByText('Attivato.');

  // Another administrator is quicker.
  discount.active = false;
  await waitFor(() => expect(canPress('Disattiva')).toBe(true), { timeout: 3_000 });
  await press('Disattiva');
  await screen.findByText('Attivato.');
});

test('a request is credited for a reason, once, whoever else has decided meanwhile', async () => {
  const circuit = createCircuit();
  const shop = shopsOf(circuit)[0];
  if (!shop) throw new Error('The circuit has no shops.');
  const person = circuit.person('Marco Esposito');
  const body = { merchantId: shop.merchantId, points: 5_000, requestKey: crypto.randomUUID() };
  orderRecharge({ person, body, circuit }, shop, 'manual');
  const before = stockOf(shop, circuit);
  open((account) => <CoinPurchasesAdmin {...account} />, 'Chiara Romano', circuit);

  await press('Accredito manuale');
  await write('Motivo dell’intervento', ' si  ');
  await press('Conferma accredito');
  expect(screen.getByText('Inserisci un motivo di almeno 5 caratteri.')).toBeTruthy();
  expect(screen.getByText('Sarà salvato nel registro azioni. 5/1000')).toBeTruthy();
  await write('Motivo dell’intervento', 'Bonifico del 31 dicembre');
  circuit.fail({ action: 'approve', kind: 'lost' });
  await press('Conferma accredito');
  await screen.findByText('Ricarica verificata, accreditata e registrata');
  expect(stockOf(shop, circuit)).toBe(before + 5_000);
  expect(canPress('Accredito manuale')).toBe(false);
});

test.each([['a,b,c,d'], ['b,c,d,a'], ['b,c,d']])('from %s, the one being decided stays first', (listed) => {
  const requests = listed.split(',').map((id) => ({ id, status: 'approved' }) as StockPurchaseRequest);
  const request = { id: 'a', status: 'pending' } as StockPurchaseRequest;
  const shown = keptInPlace(requests, { request, place: 0 });
  expect(shown.map(({ id }) => id)).toEqual(['a', 'b', 'c', 'd']);
  expect(shown[0]?.status).toBe(listed.includes('a') ? 'approved' : 'pending');
});
