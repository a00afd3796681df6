import type { HomeSummary } from '#/member/memberFormat';
import { activityPresentation, walletStory } from './memberDay';

const quiet = { count: '0', points: '0', signups: null, levels: [] };
const activity = {
  active: true,
  exempt: false,
  suspended: false,
  daysLeft: 3,
  totalDays: 30,
  expiresOn: null,
  purchasedOn: null,
};
const home = (today: Partial<HomeSummary['today']>) => ({
  day: '2026-12-31',
  today: { ...quiet, ...today },
  activity,
});

test.each([
  [{}, { heldPoints: '250', availablePoints: '0' }, '250 NB protetti · 0 NB disponibili'],
  [{}, { heldPoints: '250' }, '250 NB protetti · Apri Wallet per la disponibilità'],
  [{ points: '900' }, { heldPoints: '0', availablePoints: '0' }, 'Nessun punto attualmente disponibile'],
  [{ points: '900' }, null, 'La tua rete oggi ti ha portato +9,00\u00a0€'],
  [{ signups: '1' }, null, '1 nuovo player è entrato nella tua rete'],
  [{ signups: '01', count: '4' }, null, '01 nuovi player sono entrati nella tua rete'],
  [{ signups: '0', count: '4' }, null, 'La tua rete si è mossa oggi'],
  [{}, null, 'Apri Wallet per vedere i punti disponibili'],
  [{}, { heldPoints: '0', availablePoints: '1200' }, '1200 NB disponibili nei negozi abilitati'],
])('says what matters most about the day: %j, %j', (today, wallet, sentence) => {
  expect(walletStory(home(today), 'it-IT', wallet)).toBe(sentence);
});

test('has a sentence without a day, and one of its own in each language', () => {
  expect(walletStory(null, 'it-IT', null)).toBe('Valore di sconto nei negozi aderenti');
  expect(walletStory(home({ points: '123456' }), 'fr-BE', null)).toBe(
    'Votre réseau vous a apporté +1\u202f234,56\u00a0€ aujourd’hui',
  );
  expect(walletStory(home({ signups: '1' }), 'es-ES', null)).toBe('1 nuevo player ha entrado en tu red');
  expect(activityPresentation(activity, 'en-GB').detail).toBe('3 days left');
  expect(activityPresentation(activity, 'nl').detail).toBe('3 giorni rimasti');
});

const inactive = { active: false, daysLeft: null };

test.each([
  [{ expiresOn: '2026-12-31' }, 'Commissioni attive', '3 giorni rimasti · scadenza 31/12/2026', 13, 10],
  [{ daysLeft: 1 }, 'Commissioni attive', '1 giorno rimasto', 4, 100 / 30],
  [{ daysLeft: 0 }, 'Commissioni attive', 'Scadono oggi: un acquisto fa ripartire il mese', 0, 3],
  [{ daysLeft: 40 }, 'Commissioni attive', '40 giorni rimasti', 125, 100],
  [
    { exempt: true, daysLeft: null, totalDays: null },
    'Commissioni sempre attive',
    'Profilo esente dal rinnovo',
    125,
    100,
  ],
  [
    { ...inactive, purchasedOn: '2026-10-01' },
    'Commissioni inattive',
    'Fai un acquisto per riattivare le commissioni',
    null,
    0,
  ],
  [inactive, 'Commissioni inattive', 'Il primo acquisto attiva il tuo mese personale', null, 0],
  [{ ...inactive, suspended: true }, 'Commissioni inattive', 'Account sospeso', null, 0],
])('shows the month of commissions: %j', (changes, title, detail, hue, width) => {
  const tone = hue === null ? 'hsl(0, 72%, 43%)' : `hsl(${hue}, 72%, 39%)`;
  const shown = activityPresentation({ ...activity, ...changes }, 'it-IT');
  expect(shown).toMatchObject({ title, detail, tone });
  expect(shown.width).toBeCloseTo(width);
});
