/*
 * Pins down what the catalogue checks accept, refuse and normalise, from typed prices to photo
 * size. Most cases are table rows that pair an input with its expected result, where "no" stands
 * for a refusal. Those for prices and products go through one helper, which turns the expected
 * error into that word so that both kinds of row share one assertion.
 */
import type { CatalogItem } from '#/shop/service/pricing';
import {
  CATALOG_PHOTO_MAX_BYTES,
  catalogBulkPrice,
  catalogDate,
  catalogMoney,
  catalogProduct,
  catalogToppings,
  syncCatalogToppings,
  validCatalogPhoto,
} from './catalogue';
import { productFields } from './productFields';

/** What comes of it, or "no" where it is refused as the rules refuse. */
function outcome<T>(attempt: () => T): T | 'no' {
  try {
    return attempt();
  } catch (error) {
    // Another error, such as a TypeError from a broken check, fails here instead of passing as a
    // refusal.
    expect(error).toEqual(new Error('INVALID_CATALOG'));
    return 'no';
  }
}

test.each([
  ['12', 1200],
  ['12,5', 1250],
  ['12.05', 1205],
  [' 7,9 ', 790],
  ['50000', 5_000_000],
  ['50000,01', 'no'],
  ['1.234', 'no'],
  ['-1', 'no'],
  ['1e3', 'no'],
  ['', 'no'],
])('a price typed "%s" is %s cents', (typed, cents) => {
  expect(outcome(() => catalogMoney(typed))).toBe(cents);
});

// 250 by "-7" is 232.5, which rounds up to 233; 2,500,001 doubled is 5,000,002, just over the
// largest price.
test.each([
  [999, '-5', 949],
  [50, '1', 51],
  [250, '2,5', 256],
  [250, '-7', 233],
  [1000, '-100', 0],
  [5_000_000, '+0,000001', 5_000_000],
  [1000, '-100,5', 'no'],
  [1000, '-0,00', 'no'],
  [1000, '1,1234567', 'no'],
  [2_500_001, '100', 'no'],
])('%i cents changed by "%s" per cent are %s', (cents, percentage, changed) => {
  expect(outcome(() => catalogBulkPrice(cents, percentage))).toBe(changed);
});

/**
 * The name must be filled in: a new product's fields start with an empty one, which is refused.
 */
const pizza = { ...productFields(), name: 'Napoli' };

test.each<[string, object, object | 'no']>([
  ['blanks around its texts', { name: ' Napoli ', description: ' ' }, { name: 'Napoli', description: '' }],
  [
    'an ingredient written twice',
    { ingredients: ['olive', 'olive ', 'Olive'] },
    { ingredients: ['olive', 'Olive'] },
  ],
  ['no picture address', { imageUrl: '' }, { imageUrl: null }],
  ['an unsafe address', { imageUrl: 'http://a.be/pizza.jpg' }, 'no'],
  ['an address with a name in it', { imageUrl: 'https://anna@a.be/pizza.jpg' }, 'no'],
  ['no name', { name: ' ' }, 'no'],
  ['another category', { category: 'promozione' }, 'no'],
  ['a size twice', { sizes: ['Grande', 'grande '].map((label) => ({ label, priceMinor: 900 })) }, 'no'],
  ['a day that never comes', { soldOutDate: '2023-02-29' }, 'no'],
  ['half a place', { sortOrder: 2.5 }, 'no'],
  ['a field too many', { colour: 'red' }, 'no'],
  ['a field too few', { sortOrder: undefined }, 'no'],
])('a product with %s', (_case, given, expected) => {
  const product = outcome(() => catalogProduct({ ...pizza, ...given }));
  // The whole product is compared, so fields that a row doesn't name must come through unchanged.
  if (expected === 'no') expect(product).toBe('no');
  else expect(product).toEqual({ ...pizza, ...expected });
});

test('toppings are written alike, each once, and 200 at most', () => {
  expect(catalogToppings([' Funghi', 'funghi', ' '])).toEqual(['funghi']);
  expect(catalogToppings(Array.from({ length: 250 }, (_, i) => `n${i}`)).at(-1)).toBe('n199');
  const dish = (category: string, own: Partial<CatalogItem>) => ({ category, ...own }) as CatalogItem;
  const menu = [
    dish('pizza', { ingredients: ['Zucca', 'aglio'], removable_ingredients: ['aglio '] }),
    dish('dolce', { ingredients: ['cacao'] }),
  ];
  // The dessert's "cacao" stays out, and "aglio " merges with "aglio" once trimmed.
  expect(syncCatalogToppings(menu)).toEqual(['aglio', 'zucca']);
  expect([catalogDate('2024-02-29'), catalogDate('2024-2-29')]).toEqual([true, false]);
});

test.each([
  [CATALOG_PHOTO_MAX_BYTES, true],
  [CATALOG_PHOTO_MAX_BYTES + 1, false],
])('a photo of %i bytes can be sent: %s', (size, accepted) => {
  // Both sizes encode to 682,668 characters, so only the count without padding tells them apart.
  const base64 = Buffer.concat([Buffer.from([0xff, 0xd8, 0xff]), Buffer.alloc(size - 3)]).toString('base64');
  expect(validCatalogPhoto({ base64 })).toBe(accepted);
  expect(validCatalogPhoto({ base64, uri: 'file:///a' })).toBe(false);
});
