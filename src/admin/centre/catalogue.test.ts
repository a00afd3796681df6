import { translateUI } from '#/i18n/translate';
import { adminCatalog, searchAdminTools } from './catalogue';
import { adminControlParams } from './controlParams';
import { adminBadges, overviewIn } from './overview';

const found = (query: string) => searchAdminTools(query).map(({ id }) => id);

test.each([
  ['p', []],
  [' p ', []],
  [' PV ', ['pv_management', 'pv_editor', 'pv_features', 'pv_stories']],
  ['pagamento', ['st_withdrawals', 'st_coins']],
  [
    'di',
    [
      'ops_delivery',
      'pv_management',
      'pv_editor',
      'pv_features',
      'pl_graph',
      'pl_interventions',
      'pl_first_purchase',
      'pl_bulk',
    ],
  ],
])('%j finds %j', (query, ids) => {
  expect(found(query)).toEqual(ids);
});

test('a tool is found by the name that it shows', () => {
  const inFrench = (query: string) => searchAdminTools(query, (name) => translateUI('fr', name));
  expect(inFrench('securite').map(({ id }) => id)).toEqual(['sys_security']);
  expect(inFrench('sicurezza').map(({ id }) => id)).toContain('sys_security');
});

test('every tool is there once', () => {
  expect(new Set(adminCatalog.map(({ id }) => id)).size).toBe(adminCatalog.length);
  expect(new Set(adminCatalog.map(({ tool }) => tool)).size).toBe(adminCatalog.length);
});

test('an identifier is taken as it is typed, but for the blanks around it', () => {
  const id = '3F6C1D52-8A0E-4B7F-9C35-51D2E8A4F701';
  expect(adminControlParams('order', ` ${id}`)).toEqual({ action: 'settlement', orderId: id });
  expect(adminControlParams('decay', id)).toEqual({ action: 'decay', walletId: id });
  expect(adminControlParams('decay', id, 'merchantId')).toEqual({ action: 'decay', merchantId: id });
  for (const wrong of [id.slice(1), `${id}0`, id.replaceAll('-', '0')]) {
    expect(() => adminControlParams('order', wrong)).toThrow('INVALID_CONTROL_ID');
  }
});

test('badges count what the overview tells, and nothing without one', () => {
  expect(adminBadges()).toEqual({ area: {}, item: {} });
  const coins = { key: 'coins', label: 'Acquisti Coin', target: 'st_coins', count: 2 };
  expect(adminBadges(overviewIn({ attention: [null, coins] })).item).toEqual({ st_support: 0, st_coins: 2 });
  expect(adminBadges({ attentionAreas: 3, openSupport: 2 })).toEqual({
    area: { operations: 3 },
    item: { st_support: 2, st_coins: 0 },
  });
});
