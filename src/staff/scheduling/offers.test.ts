import { offerCommands, offerHours, offerRateMinor, toggledDay } from './offers';

test.each([
  ['12', 1200],
  ['12,5', 1250],
  [' 7.05 ', 705],
  ['500', 50_000],
  ['500.01', undefined],
  ['0', undefined],
  ['1234', undefined],
  ['12,', undefined],
])('a rate of %p', (typed, minor) => {
  expect(offerRateMinor(typed)).toBe(minor);
});

test('a shift lasts through midnight', () => {
  const times: [string, string][] = [
    ['18:00', '20:30'],
    ['22:00', '02:00'],
    ['18:00', '18:00'],
    ['18:00', '24:00'],
  ];
  expect(times.map((time) => offerHours(...time))).toEqual([2.5, 4, undefined, undefined]);
});

const offer = {
  merchantId: crypto.randomUUID(),
  dates: ['2027-04-02', '2027-03-28', '2027-04-02'],
  start: '18:00',
  end: '21:00',
  role: 'altro',
  urgency: 'normal',
  capacity: 1,
  rateMinor: 1200,
  description: 'Sala',
  newKey: () => crypto.randomUUID(),
} as const;

test('an offer makes one command a day, or none at all', () => {
  const commands = offerCommands({ ...offer, dates: [...offer.dates] });
  expect(commands.map((command) => 'fields' in command && command.fields.date)).toEqual([
    '2027-03-28',
    '2027-04-02',
  ]);
  expect(new Set(commands.map(({ requestKey }) => requestKey)).size).toBe(2);
  // The night of summer time has no half past two.
  expect(() => offerCommands({ ...offer, dates: [...offer.dates], start: '02:30' })).toThrow();
  expect(() => offerCommands({ ...offer, dates: [...offer.dates], description: 'Sala\ne cassa' })).toThrow();
});

test('a day too many is not taken', () => {
  const days = Array.from({ length: 31 }, (_, day) => `2027-01-${String(day + 1).padStart(2, '0')}`);
  expect(toggledDay(days, '2027-02-01')).toBe(days);
  expect(toggledDay(days, '2027-01-01')).toHaveLength(30);
});
