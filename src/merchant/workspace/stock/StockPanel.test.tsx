/*
 * Drives the whole StockPanel against a simulated circuit and checks that a recharge is asked for
 * once, whatever happens to the answers. Tests arm a failure with circuit.fail, act through the
 * screen, and then compare three places: the text shown, the phone's keystore and the circuit's
 * own list of recharges. A failure has to be armed before the press that should meet it. Reopening
 * the panel on the same circuit plays a restart, as the keystore keeps its content.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { settings } from '#/core/settings';
import { Alert } from '#/platform/alert';
import { openLink } from '#/platform/links';
import { setItem } from '#/platform/secureStorage';
import { changePayment, paymentById } from '#dev/circuit/areas/shop/payments';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import { stockOf } from '#dev/circuit/areas/shop/stock';
import { credit, rechargesOf } from '#dev/circuit/areas/stock/recharges';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { pizzeria } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, write } from '#dev/testing/screen';
import { StockPanel } from './StockPanel';
import { stockRequest } from './stockClient';
import { points } from './stockFormats';
import { contextFrom, overviewFrom } from './stockRecords';

// No browser is opened; the promise resolves, so the panel goes on as if the page had opened, and
// the calls can be counted.
jest.mock('#/platform/links', () => ({ openLink: jest.fn(async () => {}) }));

// Set anew before each test, because the card test below points it to another host.
beforeEach(() => {
  settings.checkoutHost = 'pagamento.zefo.test';
});

/**
 * The field's accessibility label in RechargeForm; a change of that text must be made here too.
 */
const quantity = 'Quantità punti stock';

/**
 * Opens the panel for a person and returns what `open` gave along with helpers bound to the same
 * shop and circuit. The helpers look at the circuit's records and not at the screen, so they show
 * what really arrived.
 */
function openStock(name = 'Marco Esposito', circuit = createCircuit()) {
  const [shop] = shopsOf(circuit);
  if (!shop) throw new Error('The circuit has no shop.');
  const show = (person: string) =>
    open(
      (account) => <StockPanel {...account} initialMerchant={pizzeria.id} onClose={jest.fn()} />,
      person,
      circuit,
    );
  // Unmounts before opening again, which discards the component's state; the stored request and
  // the circuit remain. Another name opens the same circuit for somebody else.
  const again = (person = name) => {
    screen.unmount();
    return show(person);
  };
  const pending = () => rechargesOf(shop, circuit).filter(({ status }) => status === 'pending');
  /** A card payment that somebody gives up on the provider's page. */
  const giveUpCard = () => {
    // Recharges come newest first, as the expected lists below show, so this finds the latest card
    // payment. Without one the id is empty.
    const { paymentId = '' } = rechargesOf(shop, circuit).find(({ method }) => method === 'card') ?? {};
    const payment = paymentById(paymentId, circuit);
    if (payment) changePayment(payment, 'cancelled');
  };
  return { ...show(name), shop, again, pending, giveUpCard };
}

/** Answers the next alert with its button of this name. */
function answer(name: string) {
  // Covers one alert and must be called before the press that raises it. The button is pressed
  // inside the mocked call itself; if none has this name, nothing is pressed.
  return jest.spyOn(Alert, 'alert').mockImplementationOnce((_title, _message, buttons) => {
    buttons?.find(({ text }) => text === name)?.onPress?.();
  });
}

/**
 * Waits for the text that ends in "punti stock", a sign that the overview has been read and the
 * form can be used.
 */
const overview = () => screen.findByText(/ punti stock$/);

/**
 * Inside this function `points` is the typed text and hides the formatter of the same name.
 */
async function ask(points: string) {
  await overview();
  await write(quantity, points);
  await press('Richiedi ricarica manuale');
}

test('a request whose answer is lost stays on the phone, and is asked for once', async () => {
  const { circuit, again, pending } = openStock();
  await overview();
  // The empty function satisfies the type until the promise's executor, which runs at once, puts
  // the real resolver in its place.
  let letGo = () => {};
  const until = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  // The answer is held until letGo is called, which gives the test a moment to look at the phone
  // while the request is still under way.
  circuit.fail({ action: 'request', kind: 'lost', until });
  // The leading zero is accepted: the stored copy below holds the number 500.
  await ask('0500');
  await waitFor(() => expect(keystore.size).toBe(1));
  const earlier = /^Una richiesta precedente deve essere risolta/;
  // The copy is already stored, but the note about an earlier request must wait until the outcome
  // is really in doubt.
  expect(screen.queryByText(earlier)).toBeNull();
  letGo();
  await screen.findByText('Stock non disponibile. Controlla la connessione e riprova.');
  screen.getByText(earlier);
  expect([...keystore.values()].map((value) => JSON.parse(value))).toMatchObject([
    { uncertain: true, merchantId: pizzeria.id, points: 500 },
  ]);
  // With a request unresolved the card stays available, while the button named after the other
  // store is blocked.
  expect(canPress('Paga con carta')).toBe(true);
  expect(canPress('Caffè della Cattedrale')).toBe(false);
  await press('Riprova la stessa richiesta');
  await screen.findByText(/^Richiesta registrata/);
  // The retry empties the keystore and leaves one pending request, so the second sending was not
  // recorded as a second purchase.
  expect([keystore.size, pending().length]).toEqual([0, 1]);

  circuit.fail({ action: 'request', kind: 'lost' });
  await ask('700');
  await screen.findByText(/^Stock non disponibile/);
  // This time nobody presses retry: the reopened panel finds the stored copy, learns that the
  // request had arrived and removes it. The count goes from 1 to 2, not to 3.
  again();
  await screen.findByText('La richiesta precedente risulta già registrata.');
  expect([keystore.size, pending().length]).toEqual([0, 2]);

  // Found while its button is in sight, it is not asked for a second time by that button.
  circuit.fail({ action: 'request', kind: 'lost' });
  await ask('800');
  await screen.findByText(/^Stock non disponibile/);
  await press('Aggiorna stato pagamento');
  await screen.findByText('La richiesta precedente risulta già registrata.');
  await press('Richiedi ricarica manuale');
  // The message about the quantity shows that the press sent nothing: finding the request had also
  // emptied the field. The count therefore stays at 3.
  await screen.findByText('Inserisci da 100 a 10.000.000 punti interi.');
  expect(pending()).toHaveLength(3);
});

test('a request that ends late lets go of itself, and not of the one that has taken its place', async () => {
  const { circuit } = openStock();
  let arrive = () => {};
  const until = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  circuit.fail({ action: 'request', kind: 'late', until });
  await ask('500');
  await waitFor(() => expect(keystore.size).toBe(1));
  // Gives the stored copy another key while the first request is still on its way, as if a newer
  // request had been put in its place.
  for (const [key, text] of keystore) {
    keystore.set(key, JSON.stringify({ ...JSON.parse(text), requestKey: crypto.randomUUID() }));
  }
  arrive();
  await screen.findByText(/^Richiesta registrata/);
  // The finished request removes a copy under its own key alone; clearing without comparing keys
  // would leave 0 here.
  expect(keystore.size).toBe(1);
});

test('what is refused at once is forgotten; a refused retry can only be let go', async () => {
  const { circuit } = openStock();
  // Serves a single call, so it is armed again before each press that should be refused.
  const refuse = () =>
    circuit.fail({ action: 'request', kind: 'refused', status: 409, code: 'MANUAL_STOCK_DISABLED' });
  await overview();
  refuse();
  await ask('500');
  await screen.findByText('Ricarica manuale non attiva.');
  // A first sending that is refused has a known outcome, and nothing needs to be kept.
  expect(keystore.size).toBe(0);

  // Now the first sending ends without an answer. The copy stays, and discarding it is not offered
  // yet.
  circuit.fail({ action: 'request', kind: 'unreachable' });
  await ask('500');
  await screen.findByText(/^Stock non disponibile/);
  expect(screen.queryByText('Scarta richiesta')).toBeNull();
  refuse();
  await press('Riprova la stessa richiesta');
  await screen.findByText('Ricarica manuale non attiva.');
  // The retry is refused, yet that says nothing certain about the first sending, so the copy is
  // kept and the user is given the choice to discard it.
  await screen.findByText('Scarta richiesta');
  circuit.fail({ action: 'request', kind: 'unreachable' });
  await press('Riprova la stessa richiesta');
  await screen.findByText(/^Stock non disponibile/);
  // An unreachable retry puts the outcome in doubt again, and the offer to discard disappears
  // until the next refusal.
  expect(screen.queryByText('Scarta richiesta')).toBeNull();
  refuse();
  await press('Riprova la stessa richiesta');
  expect(keystore.size).toBe(1);
  // Discarding asks for confirmation, so the answer must be ready before the press; after it the
  // form returns to its ordinary button.
  answer('Scarta');
  await press('Scarta richiesta');
  await waitFor(() => expect(canPress('Richiedi ricarica manuale')).toBe(true));
  expect(keystore.size).toBe(0);
});

test('a request whose key another phone was quicker to use is free to go again', async () => {
  const { account, pending } = openStock();
  await overview();
  // Fetches the context directly to get the key the open panel is holding, and then uses it for
  // 300 points, which plays the other phone.
  const { requestKey } = contextFrom(await stockRequest(account, { action: 'context' }));
  await stockRequest(account, { action: 'request', merchantId: pizzeria.id, points: 300, requestKey });
  await ask('500');
  await screen.findByText('Questa richiesta esiste già con una quantità diversa.');
  // The first attempt clashed, 500 against 300 under one key. The second goes through, which shows
  // that the panel had let go of the used key.
  await ask('500');
  await screen.findByText(/^Richiesta registrata/);
  expect(pending().map(({ points }) => points)).toEqual([500, 300]);
});

test('a damaged copy and a malformed reply leave the rest of the screen alive', async () => {
  const { circuit, again } = openStock();
  await overview();
  circuit.fail({ action: 'request', kind: 'unreachable' });
  await ask('500');
  await waitFor(() => expect(keystore.size).toBe(1));
  // Cuts the stored copy off in the middle of its JSON, so that parsing it throws.
  for (const key of keystore.keys()) keystore.set(key, '{"points":');
  circuit.fail({ action: 'autonomy', kind: 'malformed' });
  again();
  await overview();
  await screen.findByText('Autonomia non disponibile. Controlla la connessione e riprova.');
  // The button has its ordinary text, not the one for a retry: a copy that can't be read does not
  // count as an unresolved request.
  expect(canPress('Richiedi ricarica manuale')).toBe(true);
  // Refreshing the payment's state also renews the forecast, whose malformed reply was armed for
  // one call. The damaged copy is gone by the end.
  await press('Aggiorna stato pagamento');
  await screen.findByText('Ricarica consigliata');
  expect(keystore.size).toBe(0);
});

test('a request that the phone can’t keep is not sent, and not said to be', async () => {
  const { pending } = openStock();
  await overview();
  // Storing comes before sending, so a failure to store must stop the request. It fails once, and
  // the second press succeeds without the quantity being typed again.
  jest.mocked(setItem).mockRejectedValueOnce(new Error('full'));
  await ask('500');
  await screen.findByText('Impossibile salvare la richiesta sul dispositivo. Nessun invio eseguito.');
  expect(pending()).toEqual([]);
  await press('Richiedi ricarica manuale');
  await screen.findByText(/^Richiesta registrata/);
});

// 99 and 10000001 lie one outside the limits of 100 and 10,000,000. "1e3" and " 500" would pass a
// plain conversion to a number, and "500.5" is not whole; all three must fail on how they are
// written.
test.each(['', '99', '10000001', '1e3', ' 500', '500.5'])('nobody buys "%s" points', async (typed) => {
  const { pending } = openStock();
  await ask(typed);
  await screen.findByText('Inserisci da 100 a 10.000.000 punti interi.');
  expect(pending()).toEqual([]);
});

test('pays by card on the provider’s page only, and nothing takes the key of something else', async () => {
  const { circuit, pending } = openStock();
  await overview();
  await write(quantity, '1000');
  await press('Paga con carta');
  await screen.findByText(/^Completa il pagamento con carta nel browser/);
  // The pattern is tied to the start of the address and ends the host with a slash, so a longer
  // host name that merely begins alike would not match.
  expect(openLink).toHaveBeenCalledWith(expect.stringMatching(/^https:\/\/pagamento\.zefo\.test\//));
  await write(quantity, '1500');
  await press('Paga con carta');
  // Another quantity starts a payment of its own and does not continue the one for 1000.
  await waitFor(() => expect(pending().map(({ points }) => points)).toEqual([1500, 1000]));
  await screen.findByText(/^Completa il pagamento con carta nel browser/);
  await press('Richiedi ricarica manuale');
  await screen.findByText(/^Richiesta registrata/);
  // The manual request for the same 1500 points becomes a third entry; it neither reuses nor
  // replaces the open card payment.
  expect(pending().map(({ method }) => method)).toEqual(['manual', 'card', 'card']);

  // Sent once, the form has nothing left to send again.
  await press('Richiedi ricarica manuale');
  await screen.findByText('Inserisci da 100 a 10.000.000 punti interi.');
  screen.getByText(/^Richiesta registrata/);
  await press('Acquista punti');
  await screen.findByText(/^Quantità precompilata/);
  // Filling in the recommended quantity clears the complaint about the empty field.
  expect(screen.queryByText(/^Inserisci da 100/)).toBeNull();
  await press('Nascondi');
  expect(screen.queryByText(/^Quantità precompilata/)).toBeNull();
  // Filling in alone sends nothing: there are still three.
  expect(pending()).toHaveLength(3);

  circuit.fail({ action: 'request', kind: 'lost' });
  await ask('1500');
  // The bank may still be at work on the payment for as many points.
  await press('Paga con carta');
  await screen.findByText(/^Completa il pagamento con carta nel browser/);
  await press('Aggiorna stato pagamento');
  await write(quantity, '1500');
  await press('Paga con carta');
  await screen.findByText(/^Completa il pagamento con carta nel browser/);
  // Two more presses for 1500 by card add no card entry, so the open payment for that quantity was
  // taken up again. The single new entry is the manual request whose answer was lost.
  expect(pending().map(({ method }) => method)).toEqual(['manual', 'manual', 'card', 'card']);

  // The address now fails the comparison with the expected host and is not opened. The count of 4
  // is one opening for 1000 and three for 1500.
  settings.checkoutHost = 'elsewhere.test';
  await press('Paga con carta');
  await screen.findByText(/^Esito non ricevuto/);
  expect(openLink).toHaveBeenCalledTimes(4);
});

test('a manual request and a card payment under one key are not taken for each other', async () => {
  const { circuit, shop, pending, giveUpCard } = openStock();
  await overview();
  // The manual request never reaches the circuit here, unlike a lost one, which arrives and loses
  // its answer.
  circuit.fail({ action: 'request', kind: 'unreachable' });
  await ask('500');
  await screen.findByText(/^Stock non disponibile/);
  await press('Paga con carta');
  await screen.findByText(/^Completa il pagamento con carta nel browser/);
  giveUpCard();
  await press('Aggiorna stato pagamento');
  // The card payment made meanwhile must not pass for the missing manual request: the panel
  // reports that it did not arrive and drops the copy.
  await screen.findByText(/^La richiesta manuale precedente non è arrivata/);
  expect(keystore.size).toBe(0);

  circuit.fail({ action: 'card', kind: 'refused', status: 409, code: 'STOCK_CARD_DISABLED' });
  await press('Paga con carta');
  await screen.findByText('Pagamento con carta non ancora attivo.');
  // The refused card attempt leaves the quantity in the field, and the manual way works with it at
  // once.
  await press('Richiedi ricarica manuale');
  await screen.findByText(/^Richiesta registrata/);
  const [request] = pending();
  // Credits the request directly in the circuit, so the panel can learn of it through the refresh
  // alone.
  if (request) credit(request, shop, 'approved', circuit);
  await press('Aggiorna stato pagamento');
  await screen.findByText('500 punti · 6,05 € · Approvata');
  // The payment given up earlier must not be reported as the outcome of the request that was
  // approved.
  expect(screen.queryByText(/^Il pagamento è scaduto/)).toBeNull();
});

test('a recharge is a new one also where the last one’s reading got lost, and fails without its success', async () => {
  const { circuit, shop, pending } = openStock();
  await overview();
  // Makes the reading of the context fail once around the request, so the panel can't count on it
  // for the next key.
  circuit.fail({ action: 'context', kind: 'unreachable' });
  await ask('500');
  await screen.findByText(/^Richiesta registrata/);
  await ask('500');
  // Two entries for the same 500 points show that the second was not taken for a repeat of the
  // first.
  await waitFor(() => expect(pending()).toHaveLength(2));
  await write(quantity, '1000');
  await press('Paga con carta');
  await screen.findByText(/^Completa il pagamento/);
  const { paymentId = '' } = rechargesOf(shop, circuit)[0] ?? {};
  const payment = paymentById(paymentId, circuit);
  // Paid on the provider's side without the panel being told; the next press on the card button
  // discovers it and reports the confirmation.
  if (payment) changePayment(payment, 'paid');
  circuit.fail({ action: 'context', kind: 'unreachable' });
  await press('Paga con carta');
  await screen.findByText(/^Pagamento confermato/);
  // The same quantity once more, but the earlier payment is settled, so this press has to begin a
  // new one.
  await write(quantity, '1000');
  await press('Paga con carta');
  await screen.findByText(/^Completa il pagamento/);

  circuit.fail({ action: 'request', kind: 'refused', status: 409, code: 'MANUAL_STOCK_DISABLED' });
  await ask('500');
  await screen.findByText('Ricarica manuale non attiva.');
  // A refusal must also remove the success messages of earlier purchases, or the screen would say
  // both.
  expect(screen.queryByText(/^Richiesta registrata|^Completa il pagamento/)).toBeNull();
});

test('an administrator credits what was paid outside the app, once sure', async () => {
  const { circuit, shop, again, pending } = openStock();
  await ask('500');
  await screen.findByText(/^Richiesta registrata/);
  await ask('700');
  await waitFor(() => expect(pending()).toHaveLength(2));
  // Taken before any decision, as the measure for both the cancelled and the confirmed approval.
  const before = stockOf(shop, circuit);
  again('Chiara Romano');
  await overview();
  // Opens the statement early, so that its final balance can be compared after the approval.
  await press('Rendiconto mensile');
  // Six characters as typed but two without the spaces, and so below the minimum of 5.
  await write('Motivo verifica offline', '  ok  ');
  await press('Approva pagamento offline');
  await screen.findByText('Inserisci il motivo della verifica, almeno 5 caratteri.');
  await write('Motivo verifica offline', 'Bonifico del 3');
  // Cancelling comes first: the alert must name the points and the amount, must not be dismissible
  // by a tap outside it, and must leave the stock as it was.
  const alert = answer('Annulla');
  await press('Approva pagamento offline');
  expect(alert.mock.lastCall?.[1]).toMatch(/^500 punti stock · 6,05 €\. Confermi/);
  expect(alert.mock.lastCall?.[3]).toMatchObject({ cancelable: false });
  expect(stockOf(shop, circuit)).toBe(before);
  // The approval takes effect but its answer is lost; the panel must still report success and not
  // a connection failure.
  circuit.fail({ action: 'approve', kind: 'lost' });
  answer('Pagamento verificato');
  await press('Approva pagamento offline');
  await screen.findByText('Pagamento offline verificato e stock accreditato.');
  expect(screen.queryByText(/^Stock non disponibile/)).toBeNull();
  // Exactly 500 more, so the approval was credited once in spite of the lost answer.
  expect(stockOf(shop, circuit)).toBe(before + 500);
  // The forecast and the open statement speak of the same stock as the balance above them.
  await screen.findByText(`${points(before + 500)} pt`);
  await screen.findByText(`Saldo finale: ${points(before + 500)} pt`);
  // Of the next request it would not be true.
  await press('Approva pagamento offline');
  // The reason was cleared along with the approval, so the next request needs one of its own.
  await screen.findByText('Inserisci il motivo della verifica, almeno 5 caratteri.');
  expect(screen.queryByText(/^Pagamento offline verificato/)).toBeNull();
});

// Calls overviewFrom directly, without a screen. Of two requests that differ in totalMinor alone,
// the one with null is dropped and the other kept, while the missing sourceGroups become an empty
// list.
test('a request that makes no sense hides itself, and not the stock', () => {
  const request = { id: '1', status: 'pending', points: '500', totalMinor: '605' };
  const overview = {
    merchant: { id: '1', name: 'Vesuvio' },
    stockPoints: '800',
    openOrders: 0,
    decay: { debitedPoints: '0' },
    requests: [{ ...request, totalMinor: null }, request],
  };
  expect(overviewFrom(overview)).toMatchObject({ requests: [request], sourceGroups: [] });
});
