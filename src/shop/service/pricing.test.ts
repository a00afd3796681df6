import {
  available,
  type CartLine,
  type CatalogItem,
  type CatalogPromotion,
  cents,
  offMenu,
  priceCartFrom,
  toppings,
} from './pricing';
import { referenceStores } from './reference/stores';

const store = 'store';
/** Half past midnight on Wednesday, 1 July, in the stores; still June in UTC. */
const now = new Date('2026-06-30T22:30:00Z');

function item(id: string, base_price: number, more: Partial<CatalogItem> = {}): CatalogItem {
  return {
    id,
    punto_vendita_id: store,
    name: id,
    description: '',
    category: 'pizza',
    base_price,
    image_url: null,
    ingredients: ['#pomodoro', 'basilico'],
    available_toppings: ['speck', 'olive'],
    ...more,
  };
}

function promotion(id: string, price: number, more: Partial<CatalogPromotion> = {}): CatalogItem {
  const itemIds = ['margherita'];
  const rules = { type: 'combo', active: true, days: [], itemIds, bonus: '0', ...more };
  return item(id, price, { promotion: rules });
}

const sizes = [
  { label: 'Media', price: 9.5 },
  { label: 'Grande', price: 14.25 },
];

const menu = [
  item('margherita', 9.5),
  item('sized', 99, { sizes, topping_price: 2.25 }),
  item('free extras', 8, { topping_price: 0 }),
  item('just under half a cent', 1.005),
  item('half a cent', 0.125),
  item('free', 0),
  item('dear', 50_000),
  item('too dear', 50_000.01),
  item('unpriced extras', 8, { topping_price: Number.NaN }),
  item('off', 8, { is_available: false }),
  item('sold out in June', 8, { sold_out_date: '2026-06-30' }),
  item('sold out in July', 8, { sold_out_date: '2026-07-01' }),
  promotion('points', 12, { bonus: '2.5' }),
  promotion('fine points', 12, { bonus: '0.1666' }),
  promotion('too fine points', 12, { bonus: '0.16666' }),
  promotion('until June', 12, { end: '2026-06-30' }),
  promotion('one day', 12, { start: '2026-07-01', end: '2026-07-01', days: [3] }),
  promotion('Tuesdays', 12, { days: [2] }),
  promotion('bad days', 12, { days: [3, 7] }),
  promotion('odd', 12, { type: 'raffle' }),
  promotion('nothing in it', 12, { itemIds: [] }),
  promotion('sold out in it', 12, { itemIds: ['margherita', 'sold out in July'] }),
  promotion('given away', 0),
];
(menu.find(({ id }) => id === 'points') as CatalogItem).is_available = false;

const line = (itemId: string, more: Partial<CartLine> = {}): CartLine => ({
  itemId,
  quantity: 1,
  size: null,
  added: [],
  removed: [],
  notes: '',
  ...more,
});

function price(...lines: unknown[]): string | [total: number, points: number] {
  try {
    const cart = priceCartFrom(menu, store, lines as CartLine[], now);
    return [cart.totalMinor, cart.promotionBonusPoints];
  } catch (error) {
    return (error as Error).message;
  }
}

// Worked out by hand, in cents.
test.each<[string, CartLine[], [number, number]]>([
  ['2 × 950', [line('margherita', { quantity: 2 })], [1900, 0]],
  ['950 + 2 × 150, the usual price', [line('margherita', { added: ['speck', 'olive'] })], [1250, 0]],
  ['nothing back for what is left out', [line('margherita', { removed: ['#pomodoro'] })], [950, 0]],
  [
    '3 × (1425 + 2 × 225) + 950',
    [
      line('sized', { quantity: 3, size: 'Grande', added: ['olive', 'speck'] }),
      line('sized', { size: 'Media' }),
    ],
    [6575, 0],
  ],
  ['800 + 1 × 0', [line('free extras', { added: ['speck'] })], [800, 0]],
  ['3 × 100: 1.005 is a little less in binary', [line('just under half a cent', { quantity: 3 })], [300, 0]],
  ['50 × 13: each piece is rounded', [line('half a cent', { quantity: 50 })], [650, 0]],
  ['0 + 800: June is over', [line('free'), line('sold out in June')], [800, 0]],
  ['the largest cart', [line('dear')], [5_000_000, 0]],
  ['50 lines of 950', Array.from({ length: 50 }, () => line('margherita')), [47_500, 0]],
  ['3 × 2.5 points are 8, on 3 × 1200', [line('points', { quantity: 3 })], [3600, 8]],
  ['3 × 0.1666 points are none, 4 are one', [line('fine points', { quantity: 3 })], [3600, 0]],
  ['4 × 0.1666 points', [line('fine points', { quantity: 4 })], [4800, 1]],
  ['950 + 1200', [line('margherita'), line('one day')], [2150, 0]],
])('%s', (_sum, lines, expected) => {
  expect(price(...lines)).toEqual(expected);
});

test.each<[string, unknown[], string]>([
  ['an item of another store', [line('elsewhere')], 'PRODUCT_UNAVAILABLE'],
  ['an item that is off', [line('off')], 'PRODUCT_UNAVAILABLE'],
  ['an item that ran out today', [line('sold out in July')], 'PRODUCT_UNAVAILABLE'],
  ['no line', [], 'INVALID_CART'],
  ['51 lines', Array.from({ length: 51 }, () => line('margherita')), 'INVALID_CART'],
  ['51 pieces', [line('margherita', { quantity: 51 })], 'INVALID_CART'],
  ['half a piece', [line('margherita', { quantity: 0.5 })], 'INVALID_CART'],
  ['a long note', [line('margherita', { notes: 'n'.repeat(501) })], 'INVALID_CART'],
  ['a line that is none', [null], 'INVALID_CART'],
  ['a cart for nothing', [line('free')], 'INVALID_CART'],
  ['a cart beyond the largest', [line('dear'), line('half a cent')], 'INVALID_CART'],
  ['a price beyond the largest', [line('too dear')], 'INVALID_PRICE'],
  ['extras without a price, none chosen', [line('unpriced extras')], 'INVALID_PRICE'],
  ['an extra twice', [line('margherita', { added: ['speck', 'speck'] })], 'INVALID_OPTIONS'],
  ['an unknown extra', [line('margherita', { added: ['Speck'] })], 'INVALID_OPTIONS'],
  ['an unknown ingredient', [line('margherita', { removed: ['pomodoro'] })], 'INVALID_OPTIONS'],
  ['an empty size where there are none', [line('margherita', { size: '' })], 'INVALID_OPTIONS'],
  ['no size where there are some', [line('sized')], 'INVALID_OPTIONS'],
  ['a bad option before a bad price', [line('unpriced extras', { size: 'L' })], 'INVALID_OPTIONS'],
  ['the first failure of several', [line('margherita', { size: 'L' }), line('off')], 'INVALID_OPTIONS'],
  ['a promotion with an extra', [line('points', { added: ['speck'] })], 'INVALID_OPTIONS'],
  ...[
    'too fine points',
    'until June',
    'Tuesdays',
    'bad days',
    'odd',
    'nothing in it',
    'sold out in it',
    'given away',
  ].map((id): [string, unknown[], string] => [`promotion: ${id}`, [line(id)], 'PROMOTION_UNAVAILABLE']),
])('refuses %s', (_what, lines, code) => {
  expect(price(...lines)).toBe(code);
});

test('the menu shows what can be ordered today', () => {
  const hidden = menu.filter((each) => !available(each, now)).map(({ id }) => id);
  expect(hidden).toEqual(['off', 'sold out in July', 'points', 'until June', 'Tuesdays']);
});

test('a price is whole cents, halves up, within the limits', () => {
  expect([0.005, 19.99, 50_000].map(cents)).toEqual([1, 1999, 5_000_000]);
  for (const euros of [-0.01, Number.POSITIVE_INFINITY, '5' as unknown as number]) {
    expect(() => cents(euros)).toThrow('INVALID_PRICE');
  }
});

test('a choice that an item offers no more is told by name, unless the item is gone itself', () => {
  const line = { itemId: '', quantity: 1, size: null, notes: '' };
  const choice = { ...line, added: ['speck', 'funghi'], removed: ['basilico', 'aglio'] };
  expect(offMenu(choice, item('margherita', 9.5))).toEqual(['funghi', 'aglio']);
  expect(offMenu(choice, item('off', 8, { is_available: false }))).toEqual([]);
  expect(offMenu(choice)).toEqual([]);
});

test('an item offers its store’s extras, or else its own', () => {
  const [without, withToppings] = referenceStores;
  const offered = (more: Partial<CatalogItem>) => toppings(item('any', 1, more));
  expect(offered({ global_toppings: ['b', ' ', 'a', 'b'] })).toEqual(['b', 'a']);
  expect(offered({ punto_vendita_id: withToppings?.id })).toHaveLength(128);
  expect(offered({ punto_vendita_id: withToppings?.id, global_toppings: [] })).toEqual(['speck', 'olive']);
  expect(offered({ punto_vendita_id: without?.id })).toEqual(['speck', 'olive']);
});
