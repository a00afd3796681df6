import { sampleNetwork } from '#dev/testing/sampleNetwork';
import { careerProgress, careerQualification, networkCareerTone } from './career';

test.each([
  [0, 0, 'Cliente', { level: 'Promotore', missingDirect: 1, missingNetwork: 0 }],
  [0, 500, 'Cliente', { level: 'Promotore', missingDirect: 1, missingNetwork: 0 }],
  [5, 14, 'Promotore', { level: 'Leader', missingDirect: 0, missingNetwork: 1 }],
  [5, 120, 'Direttore', null],
] as const)('%i buyers invited and %i in the network make a %s', (direct, network, level, next) => {
  expect(careerQualification(direct, network)).toMatchObject({ level, next });
});

test.each([1.5, -1])('%d is no count of people', (count) => {
  expect(() => careerQualification(0, count)).toThrow('INVALID_CAREER_COUNTS');
});

test.each([
  [3, 6, 'Leader', { directPercent: 60, networkPercent: 40, percent: 50 }],
  [7, 0, 'Leader', { directPercent: 100, networkPercent: 0, percent: 50 }],
  [0, 0, 'Promotore', { directPercent: 0, networkPercent: 100, percent: 0 }],
  [5, 120, null, { directPercent: 100, networkPercent: 100, percent: 100 }],
] as const)(
  '%i and %i buyers are on their way to %s',
  (directPurchased, networkPurchased, level, progress) => {
    const next = level && { level, missingDirect: 0, missingNetwork: 0 };
    const career = { level: 'Cliente' as const, directPurchased, networkPurchased, next };
    expect(careerProgress(sampleNetwork({ career }))).toEqual(progress);
  },
);

test('the tone changes at whole steps', () => {
  expect([80, 79.99, 50, 25, 24.9].map(networkCareerTone)).toEqual([
    '#23c483',
    '#f5bf38',
    '#f5bf38',
    '#629de8',
    '#e61e4b',
  ]);
});
