/*
 * Runs the marketing panel against a simulated circuit and presses through it as a merchant would.
 * Tests line up failures by action in the circuit, act on the screen, and then check the visible
 * words, the requests that were sent or what members get to see. Much of it is about creations and
 * changes whose answer is late or lost, where the panel must neither do a thing twice nor claim
 * what it cannot know. Time is faked, so waits take no real time, but the order of presses and
 * passes counts.
 */
import { act, screen } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { showToast } from '#/platform/toast';
import { homeAds } from '#dev/circuit/areas/shop/ads';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press, write } from '#dev/testing/screen';
import { PVMarketingPanel } from './PVMarketingPanel';

// Jest lifts this above the imports, so the panel gets the mock as well and the tests can check
// which toast was asked for.
jest.mock('#/platform/toast', () => ({ showToast: jest.fn() }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The async variant lets promises settle between timers, and act applies the state changes that
 * follow. pass(0) therefore just lets pending work finish.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

/**
 * Rendering starts the first read, so a test that wants this read to fail must prepare its own
 * circuit and hand it in.
 */
function start(store = 'Pizzeria Vesuvio', circuit = createCircuit()) {
  const storeId = shopsOf(circuit).find(({ name }) => name === store)?.id as string;
  open(
    (who) => <PVMarketingPanel ctx={{ ...who, storeId }} onClose={jest.fn()} />,
    'Marco Esposito',
    circuit,
  );
  // Gives the parsed bodies for one action in the order they were sent; requests without a text
  // are skipped.
  const sent = (action: string) =>
    circuit.requests.map(({ text }) => text && JSON.parse(text)).filter((body) => body?.action === action);
  return { circuit, sent };
}

/**
 * Tries to go on without a name first, and sees the message come and vanish within three seconds.
 * It ends one step further in the wizard, and every call moves the fake clock by those three
 * seconds.
 */
async function writeCampaign(name = 'Pizza del lunedì') {
  await press('Nuova Campagna');
  await press('Avanti →');
  screen.getByText('Inserisci un nome per la campagna');
  await pass(3_000);
  expect(screen.queryByText('Inserisci un nome per la campagna')).toBeNull();
  await write('Nome Campagna', name);
  await press('Avanti →');
}

/**
 * Must follow writeCampaign, since it counts its steps from there. It ends where “✓ Crea Campagna”
 * can be pressed.
 */
async function finishCampaign() {
  await press('Avanti →');
  await press('Avanti →');
  await write('Titolo Annuncio', 'Lunedì pizza a 5 euro');
  await write('Descrizione', 'Fino alle 22.');
  await press('Avanti →');
}

test('a campaign whose answer gets lost is created once', async () => {
  const { circuit, sent } = start();
  await writeCampaign();
  await finishCampaign();
  screen.getByText('Stima: ~100 impressioni');
  // 'lost' means that the circuit carries out the request but the answer does not arrive. One
  // press then leads to two equal sendings and still a single campaign.
  circuit.fail({ action: 'campaignCreate', kind: 'lost' });
  await press('✓ Crea Campagna');
  screen.getByText(/È in bozza: premi Attiva/);
  expect(screen.getAllByText('Pizza del lunedì')).toHaveLength(1);
  const [first, second] = sent('campaignCreate');
  expect(second).toEqual(first);
});

test('that one campaign was created is not said of the next, which was not', async () => {
  const { circuit } = start();
  const create = async (name: string) => {
    await writeCampaign(name);
    await finishCampaign();
    await press('✓ Crea Campagna');
  };
  await create('Pizza del lunedì');
  screen.getByText(/È in bozza: premi Attiva/);
  // Two failures, one for each sending: a single press tries a second time by itself, so one
  // failure alone would go unnoticed.
  for (const _ of 'ab') circuit.fail({ action: 'campaignCreate', kind: 'unreachable' });
  await create('Pizza del martedì');
  await press('Chiudi');
  expect(screen.queryByText(/È in bozza: premi Attiva/)).toBeNull();
});

test('a campaign that was changed after its answer got lost is not said to have changed', async () => {
  const { circuit, sent } = start();
  await writeCampaign();
  await finishCampaign();
  // Both answers get lost although the campaign was created, so the wizard can only say that the
  // outcome is not confirmed.
  for (const _ of 'ab') circuit.fail({ action: 'campaignCreate', kind: 'lost' });
  await press('✓ Crea Campagna');
  screen.getByText(/Operazione non confermata/);
  await write('Budget Totale (Nubix)', '500');
  await press('✓ Crea Campagna');
  screen.getByText(/^L’invio precedente era già arrivato/);
  expect(screen.getAllByText('Pizza del lunedì')).toHaveLength(1);
  // Still two: the press after the budget was changed sends no further creation, and the campaign
  // keeps what was sent first.
  expect(sent('campaignCreate')).toHaveLength(2);
});

// After 'unreachable' nothing had arrived, so the next press really creates the campaign. After
// 'lost' it was there already, and the changed budget is not in it.
test.each([
  ['unreachable', /È in bozza: premi Attiva/],
  ['lost', /^L’invio precedente era già arrivato/],
] as const)(
  'where no list could be read before, a campaign whose answers were %s is found out',
  async (kind, outcome) => {
    const circuit = createCircuit();
    circuit.fail({ action: 'campaigns', kind: 'unreachable' });
    start('Pizzeria Vesuvio', circuit);
    await press('Analytics');
    screen.getByText('Dati non disponibili. Controlla la connessione e riprova.');
    expect(screen.queryByText('Panoramica Performance')).toBeNull();
    // The store already has a campaign of this name, as the last test shows, so the name alone
    // does not prove that the new one arrived. No list was read beforehand that could tell the two
    // apart.
    await writeCampaign('Festa della pizza');
    await finishCampaign();
    for (const _ of 'ab') circuit.fail({ action: 'campaignCreate', kind });
    await press('✓ Crea Campagna');
    await write('Budget Totale (Nubix)', '500');
    await press('✓ Crea Campagna');
    screen.getByText(outcome);
  },
);

test('what is changed while a campaign is being created is not said to be in it', async () => {
  const { circuit } = start();
  await writeCampaign();
  await finishCampaign();
  // The answer takes five seconds, which leaves time to change the budget after the sending has
  // left.
  circuit.fail({ action: 'campaignCreate', kind: 'late', milliseconds: 5_000 });
  await press('✓ Crea Campagna');
  await write('Budget Totale (Nubix)', '500');
  await pass(5_000);
  screen.getByText(/^L’invio precedente era già arrivato/);
});

// Both must hold at the end: the first campaign is in the list, and the second wizard still has
// the name typed into it.
test('a creation that ends after the wizard was closed leaves the next one open', async () => {
  const { circuit } = start();
  await writeCampaign();
  await finishCampaign();
  circuit.fail({ action: 'campaignCreate', kind: 'late', milliseconds: 5_000 });
  await press('✓ Crea Campagna');
  await press('Chiudi');
  await press('Nuova Campagna');
  await write('Nome Campagna', 'Pizza del martedì');
  await pass(5_000);
  screen.getByText('Pizza del lunedì');
  screen.getByDisplayValue('Pizza del martedì');
});

// Fills in the bonus and switches it off again before sending; its type, days and amount must
// still go along.
test('what is switched off or of another kind is sent as it was entered', async () => {
  const { sent } = start();
  await writeCampaign();
  await press('Punti bonus');
  await press('🌍 Tutti gli ordini');
  await press('📅 Giorni specifici');
  await press('Venerdì');
  await press('Lunedì');
  await press('📅 Giorni specifici');
  await press('🎂 Compleanno');
  await write('Bonus Compleanno (NB)', '12 monete');
  await press('Punti bonus');
  await press('Upsell intelligente a scalini');
  await write('Spesa Media (€) - Base AI', '12,');
  expect(screen.getByLabelText('Spesa Media (€) - Base AI').props.value).toBe('12,');
  await write('Spesa Media (€) - Base AI', '12,5');
  await write('Goal Target (€) - Decidi tu', '20');
  // Halfway between base and goal: 12.5 + (20 − 12.5) / 2 = 16.25.
  screen.getByText('• Cliente spende €16.25');
  await press('Accettazione NB dinamica');
  await press('+ Aggiungi Regola');
  await write('% Massima NB Accettati', '150');
  await finishCampaign();
  await press('✓ Crea Campagna');
  // The days keep the order in which they were pressed, Friday before Monday. Typed text becomes
  // numbers: '12 monete' gives 12, '12,5' gives 12.5, and 150 per cent is held to 100.
  expect(sent('campaignCreate')[0].campaign).toMatchObject({
    bonus: { enabled: false, type: 'birthday', days: ['friday', 'monday'], birthday: 12 },
    upsell: { enabled: true, baseAmount: 12.5, targetAmount: 20 },
    acceptance: { enabled: true, schedule: [{ days: [], percentage: 100 }] },
  });
});

test('a creation that fails after the wizard was closed is told', async () => {
  const { circuit } = start();
  const alert = jest.spyOn(Alert, 'alert').mockImplementation();
  await writeCampaign();
  await finishCampaign();
  for (const _ of 'ab') circuit.fail({ action: 'campaignCreate', kind: 'late' });
  await press('✓ Crea Campagna');
  await press('Chiudi');
  // Long enough for both tries to be given up. With the wizard closed there is no form left to
  // show the message, so an alert has to carry it.
  await pass(30_000);
  expect(alert).toHaveBeenCalledWith(
    'Crea Campagna Pubblicitaria',
    expect.stringContaining('Controlla nell’elenco se la campagna c’è'),
  );
});

test('members see what is on air, and no more once it pauses or is deleted', async () => {
  const { circuit } = start('Caffè della Cattedrale');
  // Asks the circuit what a member gets, not the merchant's screen, so it proves that the change
  // took effect.
  const shown = () =>
    homeAds({ person: circuit.person('Giulia Ferrari'), body: {}, circuit }).ads.map(({ title }) => title);
  await press('Pausa');
  screen.getByText('Campagna in pausa');
  expect(shown()).not.toContain('Colazione a 4 euro');
  // Right after the turn the button stays disabled for a moment, so that a second tap does not
  // undo the first. The press on “Attiva” has to wait until that is over.
  await pass(1_100);
  await press('Attiva');
  screen.getByText('Campagna attivata');
  expect(shown()).toContain('Colazione a 4 euro');
  // Stands in for the person who confirms: the last button of the alert is “Elimina”.
  const alert = jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => {
    buttons?.at(-1)?.onPress?.();
  });
  await press('Elimina campagna');
  await pass(0);
  expect(alert).toHaveBeenCalledWith('Eliminare questa campagna?', 'Colazione a 4 euro', expect.anything());
  screen.getByText('Nessuna Campagna Ancora');
  expect(showToast).toHaveBeenCalledWith('Campagna eliminata');
  expect(canPress('Esporta Report')).toBe(false);
  expect(shown()).not.toContain('Colazione a 4 euro');
});

test('what was done although its answer got lost is not offered once more', async () => {
  const { circuit } = start('Caffè della Cattedrale');
  const lose = async (action: string, name: string) => {
    circuit.fail({ action, kind: 'lost' });
    await press(name);
    expect(screen.queryByText(/Operazione non confermata/)).toBeNull();
  };
  await lose('campaignStatus', 'Pausa');
  screen.getByText('Campagna in pausa');
  await lose('campaignDuplicate', 'Duplica campagna');
  expect(showToast).toHaveBeenCalledWith('Campagna duplicata con successo');
  screen.getByText('Colazione a 4 euro (copia)');

  circuit.fail({ action: 'campaignDuplicate', kind: 'lost' });
  // With the reads of the list failing too, the panel cannot find out whether the copy was made
  // and has to say so.
  for (const _ of 'abc') circuit.fail({ action: 'campaigns', kind: 'unreachable' });
  await press('Duplica campagna');
  screen.getAllByText(/Operazione non confermata/);
  await press('Nuova Campagna');
  await press('Chiudi');
  await press('Duplica campagna');
  // One copy from before and one whose answer got lost make two. The last press found that one and
  // made no third.
  expect(screen.getAllByText('Colazione a 4 euro (copia)')).toHaveLength(2);

  const alert = jest.spyOn(Alert, 'alert').mockImplementation();
  const until = new Promise<void>((resolve) => setTimeout(resolve, 5_000));
  // The answer is held back until the promise resolves at five seconds. The screen is gone by
  // then, and nothing may pop up over whatever the person is looking at.
  circuit.fail({ action: 'campaignStatus', kind: 'lost', until });
  await press('Attiva');
  screen.unmount();
  await pass(5_000);
  expect(alert).not.toHaveBeenCalledWith('Campagne Pubblicitarie', expect.anything());
});

test('on a dead line the word comes within half a minute, and the same can be tried at once', async () => {
  const { circuit } = start('Caffè della Cattedrale');
  await screen.findByText('Colazione a 4 euro');
  const milliseconds = 90_000;
  // The duplication and the three reads after it would each take 90 seconds, so the word after 30
  // can only come from the panel giving up on its own.
  for (const action of ['campaignDuplicate', 'campaigns', 'campaigns', 'campaigns']) {
    circuit.fail({ action, kind: 'late', milliseconds });
  }
  await press('Duplica campagna');
  await pass(30_000);
  screen.getByText(/Operazione non confermata/);
  expect(canPress('Duplica campagna')).toBe(true);
});

test('the list is read every half minute, but not while a campaign is written', async () => {
  const { sent } = start();
  await screen.findByText('Festa della pizza');
  // One read on opening and one after half a minute make two; the 90 seconds in the wizard add
  // none.
  await pass(30_000);
  expect(sent('campaigns')).toHaveLength(2);
  await press('Nuova Campagna');
  await pass(90_000);
  expect(sent('campaigns')).toHaveLength(2);
  await press('Chiudi');
  await pass(29_000);
  // Counted shortly before the half minute is over. The next 31 seconds must bring at least one
  // more read, whatever the exact moment at which the clock started again.
  const before = sent('campaigns').length;
  await pass(31_000);
  expect(sent('campaigns').length).toBeGreaterThan(before);
});
