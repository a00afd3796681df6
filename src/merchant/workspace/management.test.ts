import { type ManagedMerchant, managementAccess } from '#/member/managementAccess';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { forgetAreas, type Management, nextMerchant, readManagement, rememberReplies } from './management';
import { gatesFor, storeMappingFrom, toolCalled, workspaceTools } from './workspaceTools';

const origin = 'https://circuito.zefo.test';
const getToken = async () => 'token';
const id = (digit: number) => `${digit}f6c1d52-8a0e-4b7f-9c35-51d2e8a4f701`;
const actorId = id(9);
const vesuvio = { id: id(1), name: 'Vesuvio' };
const caffe = { id: id(2), name: 'Caffè' };

const operations = (...operationsMerchants: ManagedMerchant[]) => ({ actorId, operationsMerchants });
const shop = (...merchants: ManagedMerchant[]) => ({
  actorId,
  managedStores: merchants.map(({ id: merchantId }) => `store ${merchantId}`),
  managedStoreLinks: merchants.map(({ id: merchantId }) => ({ storeId: `store ${merchantId}`, merchantId })),
  stores: merchants.map(({ id: merchantId, name }) => ({ id: `store ${merchantId}`, name })),
});

/** Answers the areas' "context"; whatever is not given is refused. */
function answer(contexts: Record<string, unknown>) {
  globalThis.fetch = (async (url: string) => {
    const context = contexts[url.split('/').at(-1) as string];
    const body = JSON.stringify(context ?? { error: 'FORBIDDEN' });
    return new Response(body, { status: context ? 200 : 403 });
  }) as typeof fetch;
}

beforeEach(() => forgetAreas(getToken));

const read = (asked?: string, selected?: string) => readManagement(origin, getToken, { asked, selected });

test.each([
  ['the first store', operations(vesuvio, caffe), undefined, vesuvio.id],
  ['the store asked for', operations(vesuvio, caffe), caffe.id, caffe.id],
  ['no store in place of one that is gone', operations(vesuvio), caffe.id, ''],
  ['no store made for tests', operations({ ...vesuvio, name: 'PV-TEST' }, caffe), undefined, caffe.id],
  ['such a store when there is no other', operations({ ...vesuvio, name: 'test' }), undefined, vesuvio.id],
  [
    'a store that only sounds so',
    operations({ ...vesuvio, name: 'Testaccio' }, caffe),
    undefined,
    vesuvio.id,
  ],
])('opens %s', async (_name, delivery, asked, opened) => {
  answer({ delivery, shop: shop(vesuvio, caffe) });
  expect((await read(asked)).merchantId).toBe(opened);
});

test('one area that fails takes nothing from the others, and says so in its place', async () => {
  answer({ shop: shop(vesuvio) });
  const { merchantId, error } = await read();
  expect(merchantId).toBe(vesuvio.id);
  expect(error.split('\n\n').map((line) => line.split(':')[0])).toEqual([
    'Consegne e reparti operativi',
    'Compensi Team',
    'Persone Team',
    'Turni',
    'Controllo PV',
  ]);

  answer({ delivery: operations(vesuvio), shop: { ...shop(vesuvio), actorId: id(8) } });
  expect(await read()).toMatchObject({
    merchantId: '',
    error: 'Questo account non è abilitato a questo reparto.',
  });
});

test('the way to the next store stays among those on offer', () => {
  const third = { id: id(3), name: 'Trattoria' };
  const access = managementAccess(operations(vesuvio, caffe), shop(vesuvio, caffe, third));
  const offered = { ...access, merchants: [vesuvio, caffe] };
  expect(nextMerchant(offered, vesuvio.id, 'orders')).toBe(caffe.id);
  expect(nextMerchant(offered, caffe.id, 'orders')).toBe(vesuvio.id);
});

test.each([
  ['a store and its operations', shop(vesuvio), { operationalAccess: true }, 'orders', 21],
  ['operations alone', undefined, { operationalAccess: true }, 'cash', 21],
  ['the payroll alone', undefined, { payrollAccess: true }, 'team', 1],
  ['a store of somebody else', { ...shop(vesuvio), actorId: id(8) }, {}, undefined, 0],
])('whoever has %s begins with the right tool', (_name, context, access, first, listed) => {
  const mapping = context && storeMappingFrom(context, actorId, vesuvio.id, '');
  const tools = workspaceTools(gatesFor(mapping, access));
  expect([tools.find(({ key, live }) => key && live)?.key, tools.length]).toEqual([first, listed]);
});

const desk = 'orders phone room reservations';
const shopTools = 'settings data analytics growth stories';
const dayTools = 'cash delivery driver map dashboard stock team';
const bossTools = `${desk} ${dayTools} ${shopTools} supervision menu`;

/** Who may open what, in the store that shows first. Whoever is named without tools has no store at all. */
test.each([
  ['Marco Esposito', 'Pizzeria Vesuvio', `${bossTools} staff`, 21],
  ['Sophie Lambert', 'Trattoria sulla Mosa', bossTools, 21],
  ['Luca Moretti', 'Pizzeria Vesuvio', dayTools, 21],
  ['Emma Dubois', 'Pizzeria Vesuvio', dayTools, 21],
  ['Chiara Romano', 'Pizzeria Vesuvio', dayTools, 21],
  ['Karim Benali', undefined, '', 0],
  ['Giulia Ferrari', undefined, '', 0],
])('%s opens what their place allows, and nothing else', async (name, store, open, rows) => {
  const account = signedIn(createCircuit(), name);
  const { access, shopContext, merchantId } = await readManagement(account.origin, account.getToken, {});
  expect(access?.merchants[0]?.name).toBe(store);
  const runs = (area?: ManagedMerchant[]) => area?.some((merchant) => merchant.id === merchantId) ?? false;
  const tools = workspaceTools(
    gatesFor(storeMappingFrom(shopContext, account.actorId, merchantId, ''), {
      operationalAccess: runs(access?.operationsMerchants),
      supervisionAccess: runs(access?.supervisionMerchants),
      schedulingAccess: runs(access?.schedulingMerchants),
      peopleAccess: runs(access?.peopleMerchants),
      payrollAccess: runs(access?.payrollMerchants),
    }),
  );
  const live = tools.flatMap((tool) => (tool.live && tool.key ? [tool.key] : []));
  expect(live.sort()).toEqual(open.split(' ').filter(toolCalled).sort());
  expect(tools).toHaveLength(rows);
});

test('the tools need not wait for what was read just before', async () => {
  rememberReplies(getToken, { operations: operations(vesuvio), shop: shop(vesuvio) });
  const told: Management[] = [];
  let endAll = () => {};
  const ended = new Promise<void>((resolve) => {
    endAll = resolve;
  });
  globalThis.fetch = () => ended.then(() => Promise.reject(new TypeError('Network request failed')));
  const reading = readManagement(origin, getToken, {}, (management) => told.push(management));
  expect(told.map(({ merchantId }) => merchantId)).toEqual([vesuvio.id]);
  endAll();
  await reading;
});

test('a store that has just opened shows no half of its tools', async () => {
  rememberReplies(getToken, { operations: operations(vesuvio), shop: shop() });
  answer({ delivery: operations(vesuvio), shop: shop(vesuvio) });
  const told: unknown[] = [];
  await readManagement(origin, getToken, { asked: vesuvio.id }, (soon) => told.push(soon.shopContext));
  expect(new Set(told.map((context) => JSON.stringify(context)))).toEqual(
    new Set([JSON.stringify(shop(vesuvio))]),
  );
});

test('a lost answer takes no tool from whoever is at work, a refusal does', async () => {
  answer({ delivery: operations(vesuvio), shop: shop(vesuvio) });
  await read();
  globalThis.fetch = () => Promise.reject(new TypeError('Network request failed'));
  expect(await read()).toMatchObject({ merchantId: vesuvio.id });
  answer({});
  expect(await read()).toMatchObject({ merchantId: '' });
});
