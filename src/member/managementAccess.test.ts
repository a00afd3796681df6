/*
 * Runs managementAccess on sound context replies and on copies with a single fault, to show what
 * each fault takes away. The fixtures share one actor, so a conflict arises only where a case puts
 * another person into one of several replies. The shop fixtures matter most: they feed the managed
 * stores and the single rights, which are judged apart.
 */
import { changed, mutations } from '#dev/testing/mutations';
import { managementAccess, scopeToOwnMerchants } from './managementAccess';

const id = (digit: number) => `${digit}f6c1d52-8a0e-4b7f-9c35-51d2e8a4f701`;
const actorId = id(9);
const named = (digit: number, name: string) => ({ id: id(digit), name });

const operations = { actorId, operationsMerchants: [named(1, 'Vesuvio')] };
/**
 * Stores a and b belong to one merchant, and b is linked first, so that merchant is called
 * 'Vesuvio Centro'. The null entry must be skipped, and the blank name of c falls back to 'Punto
 * vendita'.
 */
const olderShop = {
  actorId,
  managedStores: ['a', 'b', 'c'],
  managedStoreLinks: [
    { storeId: 'b', merchantId: id(1) },
    { storeId: 'a', merchantId: id(1) },
    { storeId: 'c', merchantId: id(2) },
  ],
  stores: [null, { id: 'b', name: 'Vesuvio Centro' }, { id: 'a', name: 'Vesuvio' }, { id: 'c', name: ' ' }],
};
/**
 * The newer lists must agree with the flags of the links. Store d is not among the managed stores,
 * so its merchant counts for staff permissions but not for the shop.
 */
const shop = {
  ...olderShop,
  catalogStores: ['a'],
  staffPermissionStores: ['d'],
  capabilityStoreLinks: [
    {
      storeId: 'a',
      merchantId: id(1),
      name: 'A',
      canManageCatalog: true,
      canManageStaffPermissions: false,
    },
    {
      storeId: 'd',
      merchantId: id(3),
      name: 'D',
      canManageCatalog: false,
      canManageStaffPermissions: true,
    },
  ],
};
const payroll = {
  actorId,
  payrollAvailable: true,
  payrollMerchants: [{ id: id(1), public_name: 'Vesuvio Srl', canManagePayroll: true }],
};
const people = {
  actorId,
  peopleAvailable: true,
  peopleMerchants: [{ id: id(4), public_name: 'Caffè', canManagePeople: true }],
};
const scheduling = {
  actorId,
  schedulingAvailable: true,
  schedulingWritable: false,
  schedulingMerchants: [{ id: id(5), public_name: 'Bar', canManageScheduling: true }],
};
/**
 * Neither `writable` nor `canNominate` withholds a merchant: with both false it is still listed.
 */
const supervision = {
  actorId,
  available: true,
  writable: false,
  merchants: [{ merchantId: id(6), displayName: 'Trattoria', canNominate: false }],
};

// The joined list follows the order of the areas. Merchant 1 comes as 'Vesuvio', 'Vesuvio Centro',
// 'A' and 'Vesuvio Srl', and the first of these stays, while each area's own list keeps its own
// name.
test('joins the areas, each store once and under its first name', () => {
  const access = managementAccess(operations, shop, payroll, people, scheduling, supervision);
  expect(access).toEqual({
    actorId,
    merchants: [
      named(1, 'Vesuvio'),
      named(2, 'Punto vendita'),
      named(3, 'D'),
      named(4, 'Caffè'),
      named(5, 'Bar'),
      named(6, 'Trattoria'),
    ],
    operationsMerchants: [named(1, 'Vesuvio')],
    shopMerchants: [named(1, 'Vesuvio Centro'), named(2, 'Punto vendita')],
    catalogMerchants: [named(1, 'A')],
    staffPermissionMerchants: [named(3, 'D')],
    payrollMerchants: [named(1, 'Vesuvio Srl')],
    peopleMerchants: [named(4, 'Caffè')],
    schedulingMerchants: [named(5, 'Bar')],
    supervisionMerchants: [named(6, 'Trattoria')],
    conflict: false,
  });
  const own = scopeToOwnMerchants(access);
  expect([own.merchants, own.shopMerchants]).toEqual([[named(1, 'Vesuvio')], access.shopMerchants]);
  // Without an operations reply there is nothing to scope by, so the very same object comes back.
  const shopOnly = managementAccess(undefined, shop);
  expect(scopeToOwnMerchants(shopOnly)).toBe(shopOnly);
});

test('a shop that tells no single rights grants the menus of the managed stores', () => {
  const { catalogMerchants, staffPermissionMerchants } = managementAccess(undefined, olderShop);
  expect(catalogMerchants).toEqual([named(1, 'Vesuvio Centro'), named(2, 'Punto vendita')]);
  expect(staffPermissionMerchants).toEqual([]);
});

// Payroll is the only reply here, so once it is refused no actor is left, and none is no conflict.
test.each([
  ['an actor in capitals', { actorId: actorId.toUpperCase() }],
  ['stores although it is not available', { payrollAvailable: false }],
  ['a store without the right', { 'payrollMerchants.0.canManagePayroll': false }],
  ['a store twice', { 'payrollMerchants.1': payroll.payrollMerchants[0] }],
])('an area with %s grants nothing', (_name, fault) => {
  const access = managementAccess(undefined, undefined, changed(payroll, fault));
  expect(access).toMatchObject({ actorId: undefined, payrollMerchants: [], conflict: false });
});

// The two numbers are the shop merchants and the catalog merchants left. A fault in the managed
// links empties only the first list, one in the newer lists only the second. A newer field that is
// present, even as null, rules out the fallback to the managed stores.
test.each([
  ['a managed store without a link', { managedStores: ['a', 'b', 'c', 'e'] }, 0, 1],
  ['a link to another store', { 'managedStoreLinks.0.storeId': 'e' }, 0, 1],
  ['two links to one store', { 'managedStoreLinks.0.storeId': 'a' }, 0, 1],
  ['a right that its lists deny', { 'capabilityStoreLinks.0.canManageCatalog': false }, 2, 0],
  ['only some of the newer lists', { catalogStores: undefined }, 2, 0],
  ['null for a newer list', { catalogStores: null }, 2, 0],
])('a shop with %s withholds what it tells so', (_name, fault, shops, catalogs) => {
  const access = managementAccess(undefined, changed<unknown>(shop, fault));
  expect([access.shopMerchants.length, access.catalogMerchants.length]).toEqual([shops, catalogs]);
});

// An unavailable area with no merchants is still sound, so its actor counts. The shop's actor
// counts too, although 'all' is no list of stores.
test.each([
  ['two areas', [operations, undefined, { ...payroll, actorId: id(8) }]],
  [
    'an area that is not available',
    [operations, undefined, { actorId: id(8), payrollAvailable: false, payrollMerchants: [] }],
  ],
  ['a shop whose stores are refused', [operations, { actorId: id(8), managedStores: 'all' }]],
])('%s that speak of different people grant nothing at all', (_name, contexts) => {
  const { conflict, merchants, operationsMerchants, actorId: actor } = managementAccess(...contexts);
  expect({ conflict, merchants, operationsMerchants, actor }).toEqual({
    conflict: true,
    merchants: [],
    operationsMerchants: [],
    actor: undefined,
  });
});

test('takes any reply without failing, and only lists sound stores', () => {
  const good = [operations, shop, payroll, people, scheduling, supervision];
  // The mutations reach the argument list itself, so what is no longer an array is passed as no
  // replies.
  for (const contexts of mutations(good)) {
    const access = managementAccess(...(Array.isArray(contexts) ? contexts : []));
    const ids = access.merchants.map((merchant) => merchant.id);
    expect(ids.every((found) => /^[0-9a-f-]{36}$/.test(found))).toBe(true);
    expect(new Set(ids).size).toBe(ids.length);
  }
});
