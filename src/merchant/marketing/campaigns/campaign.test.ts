/*
 * Pins down the rules of a campaign from the draft to the figures shown. Drafts go through the
 * step checks and `toCampaignInput`, and what comes out is the valid input that the write tests
 * then spoil one field at a time. Summaries, as the service would list them, feed the totals, the
 * advice and the sorting. Many cases sit in pairs on both sides of a limit, so moving a limit by
 * one breaks a test.
 */
import {
  type CampaignDraft,
  defaultCampaignDraft,
  stepError,
  submitBlocker,
  toCampaignInput,
  unitsEstimate,
  upsellExample,
} from './campaign';
import { campaignAdvice, campaignStats, creationDay, nbFromMinor } from './campaignFigures';
import { type CampaignSummary, campaignErrorMessage, newestCampaigns } from './campaignService';
import { parseCampaignWrite } from './campaignWrite';

/**
 * The blanks around the texts are deliberate, as trimming is under test. A change replaces a whole
 * top-level field, so a test that alters `content` has to spread the old one.
 */
const written = (change: Partial<CampaignDraft> = {}): CampaignDraft => ({
  ...defaultCampaignDraft(),
  name: ' Pizza ',
  content: { title: ' A 5 euro ', description: 'Solo oggi', ctaText: '  ', mediaCount: 3 },
  ...change,
});

/**
 * Unchanged, this summary earns no advice: it has spent nothing of 1000 coins and has no
 * impressions or clicks. Each advice test can therefore blame its own change.
 */
const summary = (change: Partial<CampaignSummary> = {}): CampaignSummary => ({
  id: 'one',
  name: 'Pizza',
  status: 'active',
  pricingModel: 'CPI',
  objective: 'traffic',
  createdAt: '2027-01-01T10:00:00Z',
  budgetSpentMinor: '0',
  budgetTotalMinor: '100000',
  impressions: 0,
  clicks: 0,
  conversions: 0,
  ...change,
});

// The name keeps its blanks here because `parseCampaignWrite` trims it later. A call of blanks
// falls back to the usual one.
test('a campaign is sent trimmed, but for its name, and with a call', () => {
  const { name, content } = toCampaignInput(written());
  expect(name).toBe(' Pizza ');
  expect(content).toEqual({ title: 'A 5 euro', description: 'Solo oggi', ctaText: 'Ordina Ora' });
});

// Only steps 1 and 4 ask for text, so the others answer null even for this blank draft. Passing
// `false` leaves the image out of the question.
test('names, titles and descriptions of blanks hold up the steps that ask for them', () => {
  const empty = defaultCampaignDraft();
  const blank = { ...empty, name: ' ', content: { ...empty.content, title: 'A 5 euro', description: ' ' } };
  expect([1, 2, 3, 4, 5].map((step) => stepError(blank, step))).toEqual([
    'Inserisci un nome per la campagna',
    null,
    null,
    'Completa titolo e descrizione',
    null,
  ]);
  expect(submitBlocker(blank, false)).toBe('Completa nome, titolo e descrizione per creare la campagna.');
  expect(submitBlocker(written(), false)).toBeNull();
  expect(submitBlocker(written({ content: { ...written().content, mediaCount: 0 } }))).toBe(
    "Carica almeno un'immagine allo Step 4",
  );
});

// 1000 coins at 3 each buy 333 clicks, and the coin left over buys nothing.
test('the budget buys whole units, and none at no cost', () => {
  const estimate = (costPerUnitNb: number) => unitsEstimate(written({ costPerUnitNb, pricingModel: 'CPC' }));
  expect(estimate(3)).toEqual({ count: 333, label: 'click' });
  expect(estimate(0).count).toBe(0);
});

// From 40 to 60 euros the halfway spend is 50: the first 40 earn 160 coins, and the 10 above them
// earn 40, doubled to 80. A goal that isn't above the average, or an average of 0, gives no
// example.
test.each([
  [40, 60, { spend: 50, normal: 160, bonus: 80, total: 240 }],
  [12.5, 20, { spend: 16.25, normal: 50, bonus: 30, total: 80 }],
  [40, 40, null],
  [0, 20, null],
])('somebody halfway from %s to %s euros earns %j', (baseAmount, targetAmount, example) => {
  expect(upsellExample({ enabled: true, baseAmount, targetAmount, multiplier: 2 })).toEqual(example);
});

describe('what may be written', () => {
  // Shared by the tests below, which spread it into new objects and never change it.
  const valid = toCampaignInput(written());
  const rule = { days: [], percentage: 50 };

  test('is stored in hundredths of a coin', () => {
    // The daily limit equals the total here, which is still allowed; 1001 in the next test is not.
    expect(parseCampaignWrite({ ...valid, budgetDailyLimitNb: 1000 })).toMatchObject({
      name: 'Pizza',
      budgetTotalMinor: '100000',
      budgetDailyLimitMinor: '100000',
      costPerUnitMinor: '1000',
    });
    expect(parseCampaignWrite(valid).budgetDailyLimitMinor).toBeNull();
  });

  // Each change is laid over the valid input, and every fault ends in the same error, so the label
  // is what tells a failing case apart.
  test.each([
    ['a daily limit above the total', { budgetDailyLimitNb: 1001 }],
    [
      'a segment in capitals',
      { audience: { segmentIds: ['7D1E5C08-3B94-4F2A-8C61-0A9F4E27D501'], geoRadiusKm: 1 } },
    ],
    ['a day named twice', { bonus: { ...valid.bonus, days: ['monday', 'monday'] } }],
    ['half a coin', { bonus: { ...valid.bonus, review: 10.5 } }],
    ['fifteen rules', { acceptance: { enabled: true, schedule: Array(15).fill(rule) } }],
    ['a broken percentage', { acceptance: { enabled: true, schedule: [{ ...rule, percentage: 100.5 }] } }],
    ['a number of images', { content: written().content }],
    ['a name of blanks', { name: '  ' }],
  ])('is not %s', (_fault, change) => {
    expect(() => parseCampaignWrite({ ...valid, ...change })).toThrow('INVALID_CAMPAIGN');
  });
});

// 150 and 199 hundredths make 349, so 3 whole coins; rounding each first would give 2. The
// fraction, the negative amount and null add nothing.
test('coins spent are rounded once over all campaigns, and what is no amount counts for nothing', () => {
  const spent = ['150', '199', '1.5', '-300', null].map((budgetSpentMinor) => summary({ budgetSpentMinor }));
  expect(campaignStats(spent).spentNb).toBe(3);
  expect(campaignStats([summary({ clicks: 3, impressions: 7 })]).ctr).toBe(42.86);
  expect(['199', '', '-5'].map(nbFromMinor)).toEqual([1, 0, 0]);
});

// The budget warning starts at exactly 90 percent, 900 of 1000 coins, and only for active
// campaigns. A total of 0 counts as used up, since 0 is at least 90 percent of 0. Impressions must
// exceed 50 and clicks 20 before they are judged.
test.each([
  [{ budgetSpentMinor: '89900' }, undefined],
  [{ budgetSpentMinor: '90000' }, /Budget in Esaurimento/],
  [{ budgetSpentMinor: '90000', status: 'paused' }, undefined],
  [{ budgetTotalMinor: '0' }, /Budget in Esaurimento/],
  [{ impressions: 50 }, undefined],
  [{ impressions: 51 }, /Basso Rendimento/],
  [{ clicks: 20 }, undefined],
  [{ clicks: 21 }, /zero conversioni/],
  [{ clicks: 21, conversions: 1 }, undefined],
])('a campaign with %j gets the advice %s', (change, advice) => {
  const given = campaignAdvice([summary(change)]);
  expect(given).toEqual(advice ? [expect.stringMatching(advice)] : []);
});

// Dates are compared as text, so a bare day sorts properly beside a full timestamp. Unsound rows
// are dropped one by one, but a reply without a list throws.
test('the list is newest first, and leaves out what can’t be shown', () => {
  const items = [summary(), summary({ id: 'two', createdAt: '2027-01-02' }), null, { id: 'three' }];
  expect(newestCampaigns({ items }).map(({ id }) => id)).toEqual(['two', 'one']);
  expect(() => newestCampaigns({})).toThrow();
});

// Noon in UTC keeps the date the same in time zones less than twelve hours away.
test('a day reads as people write it', () => {
  expect(creationDay('2025-03-05T12:00:00Z')).toBe('05 mar 2025');
  expect(creationDay('')).toBe('');
});

// The code is put in brackets behind the sentence; a failure without one leaves the sentence
// alone.
test('an unknown failure shows its code', () => {
  expect(campaignErrorMessage(new Error('RESULT_UNKNOWN'))).toBe(
    'Operazione non confermata. Riprova tra poco. (RESULT_UNKNOWN)',
  );
  expect(campaignErrorMessage('?')).toBe('Operazione non confermata. Riprova tra poco.');
});
