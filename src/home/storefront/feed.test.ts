import { slideIndex } from './carousel';
import { activePromos, homeOrders, latestUnread } from './feed';
import { bonusLine } from './HomePromoRail';

const order = (storeId: string, status: string, deliveryState?: string) => ({
  storeId,
  storeName: storeId,
  status,
  deliveryState,
});

test('the order in progress is the first that has not arrived', () => {
  const done = order('vesuvio', 'ready', 'delivered');
  const coming = order('etna', 'preparing', 'in_transit');
  const { activeOrder, activeOrderTitle, reorderStoreIds } = homeOrders([done, coming]);
  expect([activeOrder, activeOrderTitle]).toEqual([coming, 'Il tuo ordine è in arrivo']);
  expect([...reorderStoreIds]).toEqual(['vesuvio', 'etna']);
  const old = homeOrders([...Array(30).fill(order('', 'completed')), coming]);
  expect([old.activeOrder, old.reorderStoreIds.size]).toEqual([null, 0]);
});

test('trusts a list of notices as a whole or not at all', () => {
  const notice = { id: '1', title: '', message: 'Ciao', isRead: false };
  expect(latestUnread([{ ...notice, isRead: true }, notice])).toBe(notice);
  expect(() => latestUnread([notice, { ...notice, isRead: undefined }])).toThrow('INVALID_NOTIFICATIONS');
});

test('shows offers until they end, and what they bring', () => {
  const promo = (storeId: string, endsAt: string | null) => ({
    id: storeId,
    storeId,
    storeName: '',
    title: '',
    bonusPoints: null,
    multiplier: null,
    endsAt,
    followed: null,
  });
  const promos = [
    promo('', null),
    promo('ended', '2027-01-01'),
    promo('runs', '2027-01-02'),
    promo('open', null),
  ];
  const shown = activePromos(promos, Date.parse('2027-01-01T12:00:00Z'));
  expect(shown.map(({ id }) => id)).toEqual(['runs', 'open']);
  expect(bonusLine({ bonusPoints: '1234567', multiplier: null })).toBe('+€12345.67 · +1.234.567 NB');
  expect(bonusLine({ bonusPoints: '0', multiplier: '1.5' })).toBe('1.5× cashback');
});

test('the carousel comes to rest at a card', () => {
  expect([slideIndex(160, 100, 3), slideIndex(900, 100, 3), slideIndex(50, 0, 3)]).toEqual([2, 2, 0]);
});
