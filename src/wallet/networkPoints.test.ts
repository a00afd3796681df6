import { networkChartRatio, networkEarningsChart, networkPoints } from './networkPoints';

test('points keep all their digits', () => {
  expect(networkPoints('007')).toBe('7');
  expect(networkPoints('12345678901234567890123456789012345678')).toBe(
    '12.345.678.901.234.567.890.123.456.789.012.345.678',
  );
  for (const wrong of ['', '1.5', '-1']) expect(() => networkPoints(wrong)).toThrow('INVALID_NETWORK_POINTS');
});

test('a share is cut, never rounded up', () => {
  expect(networkChartRatio('2', '3')).toBe(0.6666);
  expect(networkChartRatio('99999999999999999999999999999999999999', `1${'0'.repeat(38)}`)).toBe(0.9999);
  expect(networkChartRatio('0', '0')).toBe(0);
  expect(() => networkChartRatio('4', '3')).toThrow('INVALID_NETWORK_SCALE');
  expect(() => networkChartRatio('-1', '3')).toThrow('INVALID_NETWORK_POINTS');
});

test('months are drawn against the best of them', () => {
  const chart = networkEarningsChart([
    { month: '2026-06', cashback: '10', commission: '30' },
    { month: '2026-07', cashback: '20', commission: '0' },
  ]);
  expect(chart.maximum).toBe('40');
  expect(chart.items).toEqual([
    { month: '2026-06', cashback: '10', commission: '30', cashbackRatio: 0.25, totalRatio: 1 },
    { month: '2026-07', cashback: '20', commission: '0', cashbackRatio: 0.5, totalRatio: 0.5 },
  ]);
  expect(networkEarningsChart([]).maximum).toBe('0');
});
