import { type ApiCommand, type CommandArea, cashRequest } from '#/core/requests/commands';
import { type ShopRequestBody, shopRequest } from '#/core/requests/shopRequest';
import { readAttendanceContext, readAttendanceState } from '#/staff/attendance/attendance';
import { validateWorkData } from '#/staff/hub/operationsView';
import { readEmployeePayroll, sendEmployeePayroll } from '#/staff/payroll/payroll';
import { commandFor } from '#/staff/payroll/payrollRecords';
import { createCircuit } from '../../machine/circuit';
import { signedIn } from '../../machine/signedIn';
import { staffOf } from '../../town/staff';
import { pizzeria } from '../../town/stores';

const merchantId = pizzeria.id;
const minute = 60_000;

/** A store on a quiet noon, whose clock the test sets. */
function openStore() {
  const clock = { now: Date.parse('2027-03-17T12:05:00+01:00') };
  const circuit = createCircuit({ now: () => clock.now });
  const ask = (name: string, command: ApiCommand, area: CommandArea = 'delivery') => {
    const { origin, getToken, actorId } = signedIn(circuit, name);
    // biome-ignore lint/suspicious/noExplicitAny: the test reads what the reply must hold
    return cashRequest(origin, getToken, { merchantId, ...command }, actorId, area) as Promise<any>;
  };
  const view = async (name = 'Marco Esposito') => {
    const reply = await ask(name, { action: 'operations' });
    return validateWorkData(reply) && reply;
  };
  return { circuit, clock, ask, view };
}

type Store = ReturnType<typeof openStore>;

async function clockOf({ circuit, ask }: Store, name: string) {
  const { origin, getToken, actorId } = signedIn(circuit, name);
  const [registration] = (await readAttendanceContext(origin, getToken, actorId)).registrations;
  const profileId = registration?.profileId as string;
  const scope = { origin, actorId, merchantId, profileId };
  const read = () => readAttendanceState(scope, getToken, 'it');
  const send = async (command: ApiCommand) => {
    const { requestKey, expectedBinding } = await read();
    const sent = { profileId, requestKey, expectedBinding, ...command };
    return ask(name, sent, 'employee-attendance');
  };
  return { read, send, profileId };
}

test('one shift, from the rules to the payment, is the same to whoever looks at it', async () => {
  const store = openStore();
  const { clock, ask, view, circuit } = store;
  const emma = await clockOf(store, 'Emma Dubois');
  const { document, allowedActions } = await emma.read();
  expect(allowedActions).toEqual(['acceptRules']);
  const rules = { documentDigest: document?.digest, documentVersion: document?.version, confirmed: true };
  await emma.send({ action: 'acceptRules', ...rules });

  clock.now += 2 * 60 * minute;
  const { chosenPlan } = await emma.read();
  const plan = staffOf(circuit).plans.find(({ planId }) => planId === chosenPlan?.planId);
  Object.assign(plan ?? {}, { rateMinor: 2_500 });
  const entry = {
    action: 'clockIn',
    expectedPlanId: chosenPlan?.planId,
    expectedPlanRevision: chosenPlan?.revision,
    expectedRulesDigest: document?.digest,
  };
  const { storeQr: old } = await view();
  clock.now += 5 * minute;
  await expect(emma.send({ ...entry, qr: old })).rejects.toThrow('CLOCK_QR_EXPIRED');
  const { storeQr: qr } = await view();
  const { sessionId } = await emma.send({ ...entry, qr });
  expect((await emma.read()).activeSession).toMatchObject({ sessionId, planId: chosenPlan?.planId });
  const rate = async () =>
    (await view()).profiles.find(({ id }: { id: string }) => id === emma.profileId).policy.hourly_rate_euro;
  expect(await rate()).toBe(25);

  clock.now += 90 * minute;
  const { requestKey } = await view();
  const end = { clockOutTime: new Date(clock.now - 2000).toISOString(), confirmed: true };
  await ask('Marco Esposito', { action: 'reconcileAttendance', sessionId, requestKey, ...end });
  const stars = { action: 'assignStaffStars', attendanceId: sessionId, stars: 5, notes: 'Grazie!' };
  await ask('Marco Esposito', stars);
  await expect(ask('Marco Esposito', stars)).rejects.toThrow('STAFF_REWARD_ALREADY_GIVEN');

  expect(await rate()).toBe(15.2);
  const amount = { duration_minutes: 90, earned_minor: 3_750 };
  const { attendance } = await view('Emma Dubois');
  expect(attendance.find(({ id }: { id: string }) => id === sessionId)).toMatchObject({
    ...amount,
    star_reward: { stars: 5, reward_points: 100 },
  });
  expect((await emma.read()).history.items[0]).toMatchObject({ durationMinutes: 90, earnedMinor: '3750' });

  const { getToken, ...scope } = { ...signedIn(circuit, 'Marco Esposito'), merchantId };
  const unpaid = await readEmployeePayroll(scope, getToken, 'unpaid');
  const row = unpaid.rows.find(({ target }) => target.id === sessionId);
  expect(row).toMatchObject({ amountMinor: '3750', reward: { stars: 5 }, canMarkPaid: true });
  const command = commandFor(row as NonNullable<typeof row>, merchantId);
  const receipt = await sendEmployeePayroll(scope, getToken, command);
  expect(await sendEmployeePayroll(scope, getToken, command)).toEqual(receipt);
  const paid = await readEmployeePayroll(scope, getToken, 'paid');
  const sums = [unpaid, paid].map(({ totals }) => BigInt(totals.paid.knownAmountMinor));
  expect((sums[1] as bigint) - (sums[0] as bigint)).toBe(3_750n);
});

test('whoever is taken on works at once, after the rate and the rules', async () => {
  const store = openStore();
  const { ask } = store;
  const area = 'employee-lifecycle';
  const { activationQr: qr } = await store.view();
  const { storeId, registration } = await ask('Giulia Ferrari', { action: 'employeeQrPreview', qr }, area);
  const { expectedRevision, expectedBase, expectedBinding, requestKey } = registration;
  const seen = { expectedRevision, expectedBase, expectedBinding, requestKey };
  await ask('Giulia Ferrari', { action: 'applyEmployee', storeId, ...seen }, area);
  const waiting = await (await clockOf(store, 'Giulia Ferrari')).read();
  expect(waiting).toMatchObject({ status: 'pending_approval', allowedActions: [] });

  const roster = () => ask('Marco Esposito', { action: 'employeeRoster' }, area);
  const isGiulia = ({ displayName }: { displayName: string }) => displayName === 'Giulia Ferrari';
  const asked = (await roster()).activations.find(isGiulia);
  const { activationId, accountId, revision } = asked;
  const about = { activationId, accountId, expectedRevision: revision, requestKey: asked.requestKey };
  const decision = { decision: 'approve', confirmed: true };
  await ask('Marco Esposito', { action: 'reviewEmployee', ...about, ...decision }, area);
  const hired = (await roster()).profiles.find(isGiulia);
  const change = {
    profileId: hired.profileId,
    expectedRevision: hired.revision,
    expectedBase: hired.base,
    expectedBinding: hired.expectedBinding,
    requestKey: hired.requestKey,
    fields: { rateMinor: 1_450 },
  };
  await ask('Marco Esposito', { action: 'updateEmployee', ...change }, area);

  const giulia = await clockOf(store, 'Giulia Ferrari');
  const { document } = await giulia.read();
  await giulia.send({ action: 'acceptRules', documentDigest: document?.digest, confirmed: true });
  expect((await giulia.read()).allowedActions).toEqual(['clockIn']);
  expect((await store.view('Giulia Ferrari')).canManage).toBe(false);
});

test('the register is read to its end, each shift once, and its totals hold', async () => {
  const { circuit } = openStore();
  const { getToken, ...scope } = { ...signedIn(circuit, 'Marco Esposito'), merchantId };
  for (const status of ['unpaid', 'paid'] as const) {
    const rows = [];
    let cursor: string | null | undefined;
    let page: Awaited<ReturnType<typeof readEmployeePayroll>>;
    do {
      page = await readEmployeePayroll(scope, getToken, status, 'all', cursor);
      rows.push(...page.rows);
      cursor = page.nextCursor;
    } while (cursor);
    const known = rows.reduce((sum, { amountMinor }) => sum + BigInt(amountMinor ?? 0), 0n);
    expect(new Set(rows.map(({ key }) => key)).size).toBe(Number(page.totals[status].count));
    expect(String(known)).toBe(page.totals[status].knownAmountMinor);
  }
});

test('a store filled for a bench has its sixty people', async () => {
  const { circuit, view } = openStore();
  const text = JSON.stringify({ merchantId, people: 60 });
  await circuit.receive({ method: 'POST', address: '/circuit/team', headers: {}, text });
  const { profiles } = await view();
  expect(profiles.filter(({ kind }: { kind: string }) => kind === 'employee')).toHaveLength(60);
});

test('whoever is far from the store cannot clock once it asks for the position', async () => {
  const store = openStore();
  const luca = await clockOf(store, 'Luca Moretti');
  await store.ask('Marco Esposito', { action: 'clockGeofence', enabled: true, radiusM: 100 });
  const { storeQr: qr } = await store.view();
  const { activeSession } = await luca.read();
  const { latitude, longitude } = pizzeria;
  const leave = (geo?: object) =>
    luca.send({ action: 'clockOut', qr, sessionId: activeSession?.sessionId, ...(geo && { geo }) });
  await expect(leave()).rejects.toThrow('GEOFENCE_POSITION_REQUIRED');
  const outside = { latitude: latitude + 0.01, longitude, accuracy: 10 };
  await expect(leave(outside)).rejects.toThrow('GEOFENCE_OUTSIDE');
  await expect(leave({ latitude, longitude, accuracy: 10 })).resolves.toMatchObject({ status: 'completed' });
});

test('a right that the owner gives opens the menu to an employee, and goes when it is taken', async () => {
  const { circuit } = openStore();
  const ask = (name: string, body: ShopRequestBody) => {
    const { origin, getToken, actorId } = signedIn(circuit, name);
    // biome-ignore lint/suspicious/noExplicitAny: the test reads what the reply must hold
    return shopRequest(origin, getToken, body, actorId) as Promise<any>;
  };
  const menus = async () => (await ask('Luca Moretti', { action: 'context' })).catalogStores.length;
  for (const canManageMenu of [true, false]) {
    const read = { action: 'readStaffPermissions', merchantId };
    const { profiles, revision, requestKey } = await ask('Marco Esposito', read);
    const { profileId, targetBinding } = profiles.find(
      ({ name }: { name: string }) => name === 'Luca Moretti',
    );
    const seen = { expectedRevision: revision, expectedBinding: targetBinding, requestKey };
    const wanted = { profileId, canManageMenu, canManageStaff: false };
    await ask('Marco Esposito', { action: 'saveStaffPermissions', merchantId, ...seen, ...wanted });
    expect(await menus()).toBe(canManageMenu ? 1 : 0);
  }
  await expect(ask('Luca Moretti', { action: 'readStaffPermissions', merchantId })).rejects.toThrow(
    'SHOP_FORBIDDEN',
  );
});
