import { keepingSameParts } from './sameParts';

const marinara = { id: 'm', name: 'Marinara', allergens: ['glutine'] };
const cola = { id: 'c', name: 'Cola', allergens: [] };
const copy = <T>(value: T): T => JSON.parse(JSON.stringify(value));

test('what says the same stays the same object, wherever it moved in its list', () => {
  const menu = { items: [marinara, cola], open: true };
  expect(keepingSameParts(menu, copy(menu))).toBe(menu);

  const next = copy({ items: [{ ...cola, id: 'z' }, cola, { ...marinara, name: 'Rossa' }], open: true });
  const kept = keepingSameParts(menu, next);
  expect(kept).toEqual(next);
  expect(kept.items[1]).toBe(cola);
  expect(kept.items[2]?.allergens).toBe(marinara.allergens);

  expect(keepingSameParts([marinara, cola], copy([cola, marinara]))).toEqual([cola, marinara]);
  expect(keepingSameParts([1, 2], [1])).toEqual([1]);
});

test('what has its parts inside is taken as new', () => {
  const next = new Map([['c', 2]]);
  expect(keepingSameParts(new Map([['c', 1]]), next)).toBe(next);
  expect(keepingSameParts({ at: new Date(0) }, { at: new Date(1) })).toEqual({ at: new Date(1) });
});
