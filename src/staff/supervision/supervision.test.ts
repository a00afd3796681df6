/*
 * Checks the readers of supervision.ts and the record checks behind them. viewOf signs somebody in
 * to a fresh circuit and reads a real context and dashboard; the tests then bend these sound
 * replies in one place and feed them to a check directly, or to a reader through a replaced fetch.
 * Because viewOf needs the circuit's own answers, it has to run before a test replaces fetch.
 */
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { failuresOnMutations } from '#dev/testing/mutations';
import {
  completeSupervisionPage,
  readSupervisionContext,
  readSupervisionDashboard,
  readSupervisionDetail,
  type SupervisionScope,
} from './supervision';
import { supervisionContext, supervisionDashboard, supervisionDetail } from './supervisionRecords';

/**
 * Builds the scope as the reply to the context allows: a manager gets the first store, a worker
 * the first registration together with its staff profile.
 */
async function viewOf(name: string, mode: SupervisionScope['mode']) {
  const { origin, actorId, getToken } = signedIn(createCircuit(), name);
  const context = await readSupervisionContext(origin, getToken, actorId);
  const place = mode === 'manager' ? context.merchants[0] : context.registrations[0];
  const scope: SupervisionScope = {
    origin,
    actorId,
    merchantId: place?.merchantId ?? '',
    mode,
    profileId: mode === 'self' ? (context.registrations[0]?.profileId ?? null) : null,
    registerId: null,
  };
  return { context, scope, getToken, dashboard: await readSupervisionDashboard(scope, getToken) };
}

/**
 * From here on, each request gets this same reply, whatever it asks.
 */
const answerWith = (reply: unknown) => {
  globalThis.fetch = async () => new Response(JSON.stringify(reply));
};

test('replies are taken whole or not at all', async () => {
  const { context, dashboard, scope, getToken } = await viewOf('Marco Esposito', 'manager');
  const [register] = dashboard.registers.items;
  const detail = await readSupervisionDetail({ ...scope, registerId: register?.registerId ?? '' }, getToken);
  expect(failuresOnMutations(context, supervisionContext)).toEqual([]);
  expect(failuresOnMutations(dashboard, supervisionDashboard)).toEqual([]);
  expect(failuresOnMutations(detail, supervisionDetail)).toEqual([]);

  // A known capability must be present and have the expected value, while an unknown one is let
  // through, so the service can add capabilities without breaking this reader.
  const capable = (change: object) => ({ ...context, capabilities: { ...context.capabilities, ...change } });
  expect(supervisionContext(capable({ photos: true }))).toBe(false);
  expect(supervisionContext(capable({ importedMutation: undefined }))).toBe(false);
  expect(supervisionContext(capable({ somethingNew: true }))).toBe(true);

  const withRevision = (revision: string) =>
    supervisionDashboard({ ...dashboard, config: { ...dashboard.config, revision } });
  // A revision is a string of digits: zero and fifteen digits pass, while sixteen digits, a
  // leading zero and a sign fail.
  expect(['0', '9'.repeat(15), '9'.repeat(16), '01', '-1'].map(withRevision)).toEqual([
    true,
    true,
    false,
    false,
    false,
  ]);
  // complete and nextCursor must agree: a finished list has no cursor, and an unfinished one needs
  // a cursor that isn't empty.
  const ending = (page: object) =>
    supervisionDashboard({ ...dashboard, events: { ...dashboard.events, ...page } });
  expect(ending({ complete: true, nextCursor: 'more' })).toBe(false);
  expect(ending({ complete: false, nextCursor: '' })).toBe(false);
});

test('the answer must be about what was asked', async () => {
  const own = await viewOf('Luca Moretti', 'self');
  const { scope, getToken, dashboard } = own;
  const [register] = dashboard.registers.items;
  const ofOther = { ...register, profileId: crypto.randomUUID() };
  // Each reply differs from Luca's own dashboard in one respect, so a refusal can be put down to
  // that difference.
  const refused = {
    'another person': { ...dashboard, actorId: crypto.randomUUID() },
    'a manager’s view': { ...dashboard, view: 'manager' },
    'no profile': { ...dashboard, profileId: null },
    'a colleague’s register': { ...dashboard, registers: { ...dashboard.registers, items: [ofOther] } },
  };
  for (const [what, reply] of Object.entries(refused)) {
    answerWith(reply);
    const outcome = await readSupervisionDashboard(scope, getToken).catch((error: Error) => error.message);
    // Comparing the name along with the outcome makes a failure say which case it was.
    expect([what, outcome]).toEqual([what, 'INVALID_SUPERVISION_RESPONSE']);
  }
});

test('a list is read to its end, unless it changes, turns in a circle or is no longer wanted', async () => {
  const { scope, getToken, dashboard } = await viewOf('Marco Esposito', 'manager');
  const [one, two, three] = dashboard.registers.items;
  if (!one || !two || !three) throw new Error('Too few registers.');
  const page = (items: object[], nextCursor: string | null, fingerprint = 'a') => {
    return { items, fingerprint, complete: nextCursor === null, nextCursor } as typeof dashboard.registers;
  };
  // The first page is handed over directly, and the others answer the requests in turn. Success
  // becomes a count and failure a message, so both kinds can be compared through resolves.
  const complete = async (...pages: object[]) => {
    const [first, ...others] = pages;
    globalThis.fetch = async () => new Response(JSON.stringify(others.shift()));
    const list = completeSupervisionPage(scope, getToken, 'registers', first as never, () => true);
    return list.then(
      (items) => items.length,
      (error: Error) => error.message,
    );
  };
  // Cursor b leads to the second page, c to the third, and null ends the list with three items.
  await expect(complete(page([one], 'b'), page([two], 'c'), page([three], null))).resolves.toBe(3);
  await expect(complete(page([one], 'b'), page([two], null, 'z'))).resolves.toBe(
    'SUPERVISION_REVISION_CONFLICT',
  );
  const invalid = 'INVALID_SUPERVISION_RESPONSE';
  // The second page points to b again, which has been followed already.
  await expect(complete(page([one], 'b'), page([two], 'b'))).resolves.toBe(invalid);
  // The cursors are in order here, but the same register comes twice, which shows once the list is
  // complete.
  await expect(complete(page([one], 'b'), page([one], null))).resolves.toBe(invalid);

  // Not even the page at hand is returned when nobody wants the list any more.
  const unwanted = completeSupervisionPage(scope, getToken, 'registers', page([one], 'b'), () => false);
  await expect(unwanted).resolves.toEqual([]);
});
