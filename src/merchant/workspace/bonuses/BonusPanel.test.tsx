import { screen } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { pizzeria } from '#dev/circuit/town/stores';
import { canPress, open, press, write } from '#dev/testing/screen';
import { BonusPanel } from './BonusPanel';
import { newCampaign, readBonuses, saveBonus } from './storeBonuses';

const circuit = createCircuit();

function openBonuses(name: string) {
  return open(
    ({ actorId, ...account }) => (
      <BonusPanel {...account} actor={actorId} merchant={pizzeria.id} onClose={() => {}} />
    ),
    name,
    circuit,
  );
}

test('a manager pauses a campaign and starts another, unless somebody was faster', async () => {
  openBonuses('Marco Esposito');
  await write('Nome campagna', ' Fine settimana ');
  await press('Metti in pausa');
  await screen.findByText('Campagna in pausa. I nuovi ordini non ricevono il bonus.');
  expect(canPress('Metti in pausa')).toBe(false);

  await write('Moltiplicatore punti', '1,15');
  for (const day of ['Dom', 'Ven']) await press(day);
  await press('Crea campagna');
  await screen.findByText('Fine settimana · ×1.15 · Attivo');
  screen.getByText('Ven, Dom');
  expect(circuit.requests.at(-1)?.text).toContain('"targetDays":["sunday","friday"]');

  circuit.fail({ action: 'saveBonus', kind: 'refused', status: 409, code: 'BONUS_VERSION_CONFLICT' });
  await press('Metti in pausa');
  await screen.findByText(/^Campagne modificate da un altro operatore/);
  expect(canPress('Metti in pausa')).toBe(true);

  // Told as not done, it would be turned back by the next press.
  circuit.fail({ action: 'saveBonus', kind: 'lost' });
  await press('Metti in pausa');
  await screen.findByText('Campagna in pausa. I nuovi ordini non ricevono il bonus.');
});

test('a campaign that a colleague began meanwhile is not told as one’s own', async () => {
  const { account } = openBonuses('Marco Esposito');
  await write('Nome campagna', 'Sabato');
  await write('Moltiplicatore punti', '3');
  const store = { ...account, actor: account.actorId, merchant: pizzeria.id };
  const known = await readBonuses(store);
  const theirs = newCampaign(known.newCampaignId ?? '', { name: 'Sabato', multiplier: '2', days: [] });
  if (theirs) await saveBonus(store, known, theirs);
  circuit.fail({ action: 'saveBonus', kind: 'unreachable' });
  await press('Crea campagna');
  await screen.findByText(/^Salvataggio non confermato/);
  await screen.findByText('Sabato · ×2 · Attivo');
});

test('a campaign that was made though nobody heard of it is found when it is sent again', async () => {
  openBonuses('Marco Esposito');
  await write('Nome campagna', 'Natale');
  for (const action of ['saveBonus', 'bonuses']) circuit.fail({ action, kind: 'lost' });
  await press('Crea campagna');
  await screen.findByText(/^Salvataggio non confermato/);
  await press('Crea campagna');
  await screen.findByText(/^Campagna salvata/);
  expect(screen.getAllByText(/^Natale/)).toHaveLength(1);
});

test('staff at the till see the campaigns and change nothing', async () => {
  openBonuses('Luca Moretti');
  await screen.findByText('Pizze della casa · ×1.5 · In pausa');
  expect(canPress('Attiva')).toBe(false);
  expect(screen.queryByText('Nuova campagna')).toBeNull();
});

test.each([
  ['100', 1_000_000],
  ['001', 10_000],
  ['1,15', 11_500],
  ['100,01', undefined],
  ['0.99', undefined],
  ['1.234', undefined],
  ['2,', undefined],
  [' 2', undefined],
])('the multiplier %j is stored as %p', (multiplier, stored) => {
  expect(newCampaign('1', { name: 'Estate', multiplier, days: [] })?.multiplierBps).toBe(stored);
});
