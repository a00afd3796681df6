/*
 * Follows the quick tools from capabilities to the shown selection, then through storage and the
 * hook, and last through an owner's assignment to an employee. The catalogue tests call plain
 * functions, the storage tests work on the keystore and the storage mocks, and the assignment test
 * signs two people in to one circuit.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import * as storage from '#/platform/secureStorage';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { pizzeria } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { failuresOnMutations } from '#dev/testing/mutations';
import { quickToolAccess } from './access';
import {
  allowedQuickTools,
  type QuickDestination,
  type QuickToolCapabilities,
  type QuickToolKey,
  quickDestination,
  quickTools,
  selectedQuickTools,
  toggleQuickTool,
} from './catalogue';
import { parseQuickTools, quickToolsStorageKey } from './selection';
import { readMyQuickTools, readStaffQuickTools, setStaffQuickTool, validRoster } from './staffTools';
import { useQuickTools } from './useQuickTools';

/**
 * The call changes only the type, so that the tests can read recorded calls and plan a failure.
 */
const stored = jest.mocked(storage);

/**
 * Every case below adds these to its expectation, so the table lists only what a role brings on
 * top.
 */
const always = ['orders', 'transactions', 'notifications'];
/**
 * The keys that mayUse leaves to its default case, which follows shopManagement before workspace.
 */
const shopTools = [
  'pv_orders',
  'pv_phone',
  'pv_room',
  'pv_reservations',
  'pv_settings',
  'pv_marketing',
  'pv_stories',
];
/**
 * Each of these needs both a workspace and work.
 */
const operationTools: QuickToolKey[] = ['pv_cash', 'pv_deliveries', 'pv_drivers', 'pv_dashboard', 'pv_coin'];

// The false values matter: a missing shopManagement or catalog would fall back to workspace and
// allow more tools.
test.each<[string, QuickToolCapabilities, string[]]>([
  ['a member', {}, []],
  ['a driver', { driver: true }, ['management']],
  [
    'a shop’s manager without operations',
    { workspace: true, shopManagement: true, work: false, catalog: false },
    ['management', 'store', ...shopTools],
  ],
  [
    'payroll alone',
    { workspace: true, payroll: true, shopManagement: false, catalog: false },
    ['management', 'store', 'pv_team'],
  ],
  [
    'somebody who may do all',
    { workspace: true, work: true, cash: true, delivery: true, transfer: true },
    quickTools.map(({ key }) => key).filter((key) => !always.includes(key)),
  ],
  ['operations without a workspace', { work: true }, ['employee_shifts']],
])('%s may use what the role allows', (_name, capabilities, more) => {
  const keys = allowedQuickTools(capabilities).map(({ key }) => key);
  // Both sides are sorted because only membership is tested here, not the order of the bar.
  expect([...keys].sort()).toEqual([...always, ...more].sort());
  // With work but no workspace both sides are false, which shows that one capability alone doesn't
  // open these tools.
  expect(operationTools.every((key) => keys.includes(key))).toBe(
    !!(capabilities.workspace && capabilities.work),
  );
});

test('a driver’s management is called after the driver', () => {
  // Management is the first entry of the table, so index 0 finds it even with the other tools
  // filtered out.
  expect(allowedQuickTools({ driver: true })[0]).toMatchObject({ label: 'Driver', icon: 'Driver' });
});

test('an empty choice is a choice, and no choice means the defaults', () => {
  const allowed = allowedQuickTools({ cash: true, delivery: true });
  const keys = (saved: string[] | null, assigned?: string[]) =>
    selectedQuickTools(saved, allowed, assigned).map(({ key }) => key);
  // 'management' is a default but missing from the first result, as neither workspace nor driver
  // is given. 'pv_menu' is assigned yet dropped for the same kind of reason: it isn't among the
  // allowed tools.
  expect([keys(null), keys([]), keys([], ['delivery', 'pv_menu'])]).toEqual([
    ['cash', 'delivery'],
    [],
    ['delivery'],
  ]);
  expect(toggleQuickTool(null, 'cash')).toEqual(['management', 'delivery']);
  expect(toggleQuickTool(null, 'orders')).toEqual(['management', 'cash', 'delivery', 'orders']);
});

test.each<[QuickToolKey, QuickDestination]>([
  ['management', { kind: 'management' }],
  ['pv_team', { kind: 'management', section: 'team' }],
  ['pv_settings', { kind: 'management', section: 'pvWorkspace', tool: 'data' }],
  ['cash', { kind: 'panel', panel: 'cash' }],
])('%s leads to its place', (key, destination) => expect(quickDestination(key)).toEqual(destination));

test('reads only stored lists of known tools', () => {
  // The unknown 'old' is dropped and the repeated 'orders' kept once, whereas a value that isn't a
  // list of texts throws as a whole.
  expect(parseQuickTools('["orders","old","orders"]')).toEqual(['orders']);
  for (const text of ['{}', 'null', '[1]', 'no']) {
    expect(() => parseQuickTools(text)).toThrow('INVALID_QUICK_TOOLS');
  }
  // The characters a, b, : and 1 have the code points 61, 62, 3a and 31 in hexadecimal.
  expect(quickToolsStorageKey('ab:1', '')).toBe('zefo.quick-tools.v1.61-62-3a-31.');
});

test('a choice shows once it is stored, and only to the person who made it', async () => {
  // Stored before the hook is rendered, so its first reading finds it.
  keystore.set(quickToolsStorageKey('o', 'anna'), '["cash"]');
  const { result, rerender } = renderHook(
    ({ identity }: { identity: string }) => useQuickTools('o', identity, {}),
    {
      initialProps: { identity: 'anna' },
    },
  );
  await waitFor(() => expect(result.current).toMatchObject({ ready: true, saved: ['cash'] }));
  // The second save starts while the first is still running and is dropped: storage sees one
  // write, and the empty choice stays.
  await act(async () => {
    void result.current.save([]);
    void result.current.save(['orders']);
  });
  expect(stored.setItem.mock.calls).toEqual([[quickToolsStorageKey('o', 'anna'), '[]']]);
  expect(result.current.saved).toEqual([]);

  // Saving null removes the stored entry, so the failure has to be set on deleteItem.
  stored.deleteItem.mockRejectedValueOnce(new Error('full'));
  await act(() => result.current.save(null));
  expect(result.current).toMatchObject({
    saved: [],
    error: 'Salvataggio dei tasti veloci non completato. La selezione precedente resta attiva.',
  });

  rerender({ identity: 'luca' });
  // Checked right after the change of person, before the new reading ends: Anna's choice and error
  // must not show for Luca even briefly.
  expect(result.current).toMatchObject({ ready: false, saved: null, error: '' });
  await waitFor(() => expect(result.current.ready).toBe(true));
});

test('an unreadable choice stays where it is until it can be read', async () => {
  const key = quickToolsStorageKey('o', 'anna');
  // An object is valid JSON but no list of texts, so parsing it throws.
  keystore.set(key, '{}');
  const { result } = renderHook(() => useQuickTools('o', 'anna', {}));
  await waitFor(() => expect(result.current.error).toMatch(/non sono leggibili/));
  // Saving is refused while the stored text can't be read; otherwise null would delete it.
  await act(() => result.current.save(null));
  expect(keystore.get(key)).toBe('{}');
  keystore.delete(key);
  await act(() => result.current.retry());
  expect(result.current).toMatchObject({ ready: true, saved: null, error: '' });
});

test('an owner puts a tool into the bar of an employee', async () => {
  const circuit = createCircuit();
  const { origin, getToken, actorId } = signedIn(circuit, 'Marco Esposito');
  const owner = [origin, getToken, actorId] as const;
  // The id is sent in capitals to show that the case of the requested id doesn't matter.
  const { staff } = await readStaffQuickTools(...owner, pizzeria.id.toUpperCase());
  const luca = staff.find(({ name }) => name === 'Luca Moretti')?.profileId as string;
  const changed = await setStaffQuickTool(...owner, pizzeria.id, luca, 'cash', true);
  expect(changed.staff.find(({ profileId }) => profileId === luca)?.tools).toEqual(['cash']);

  const employee = signedIn(circuit, 'Luca Moretti');
  // Read through the employee's own session on the same circuit, so the owner's change must really
  // have been kept there.
  expect(await readMyQuickTools(origin, employee.getToken, employee.actorId)).toEqual(['cash']);
  // Only the requested id is put into lower case; a reply that carries capitals is refused.
  expect(validRoster({ ...changed, merchantId: pizzeria.id.toUpperCase() }, pizzeria.id)).toBe(false);
  expect(failuresOnMutations(changed, (reply) => validRoster(reply, pizzeria.id))).toEqual([]);
});

test('turns the areas’ answers into what the shell offers', () => {
  // Also serves as the id of the payroll store, so that it differs from the operational one.
  const actorId = '2e5b08d7-41fc-4a96-9d70-c83a1f5e6202';
  const operations = { actorId, operationsMerchants: [{ id: pizzeria.id, name: 'Vesuvio' }] };
  const payroll = {
    actorId,
    payrollAvailable: true,
    payrollMerchants: [{ id: actorId, public_name: 'Bar', canManagePayroll: true }],
  };
  // toEqual ignores undefined properties, which is why the merchants without a store aren't
  // listed.
  expect(quickToolAccess(operations, undefined, payroll)).toEqual({
    work: true,
    workspace: true,
    catalog: false,
    staffPermissions: false,
    payroll: true,
    people: false,
    shopManagement: false,
    merchant: actorId,
    payrollMerchant: actorId,
    operationalMerchant: pizzeria.id,
  });
  // The replies now name different actors, and work is lost although the operations reply is
  // unchanged.
  expect(quickToolAccess(operations, undefined, { ...payroll, actorId: pizzeria.id }).work).toBe(false);
});
