/*
 * Reads supervision data from the service and accepts a reply only if it also fits the question.
 * Each reader sends a command built from the scope, lets read check the shape of the reply, and
 * then compares actor, store, person or register with what was asked. A mismatch throws the same
 * error code that read is given for an unsound reply, so callers needn't tell the two apart.
 * completeSupervisionPage follows the cursors of a list on top of the single-page reader.
 */
import { type Check, distinct } from '#/core/checks/check';
import { soundReader } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import {
  type SupervisionContext,
  type SupervisionDashboard,
  type SupervisionDetail,
  type SupervisionKind,
  type SupervisionPage,
  type SupervisionRegister,
  supervisionContext,
  supervisionDashboard,
  supervisionDetail,
  supervisionPages,
} from './supervisionRecords';

const unsound = 'INVALID_SUPERVISION_RESPONSE';
const read = soundReader('employee-supervision', unsound);

/** A store's missions as its manager sees them, or those of one worker; or a single register of either. */
export type SupervisionScope = {
  origin: string;
  actorId: string;
  merchantId: string;
  mode: 'manager' | 'self';
  /** The worker's staff profile; null for a manager. */
  profileId: string | null;
  /**
   * Null while no single register is meant; readSupervisionDetail then throws before it sends
   * anything.
   */
  registerId: string | null;
};

/**
 * Bounds a list whose cursors never end: the first page and 100 more are read, and a further
 * cursor on the last of them is an error.
 */
const mostCursors = 100;

export async function readSupervisionContext(
  origin: string,
  getToken: GetToken,
  actorId?: string,
): Promise<SupervisionContext> {
  const context = await read({ origin, actorId }, getToken, { action: 'context' }, supervisionContext);
  // Without an actorId there is nobody to compare with, and the context is taken for whomever it
  // names.
  if (actorId && context.actorId !== actorId) throw unverified();
  return context;
}

export async function readSupervisionDashboard(
  scope: SupervisionScope,
  getToken: GetToken,
): Promise<SupervisionDashboard> {
  const command = { action: 'dashboard', merchantId: scope.merchantId, ...viewOf(scope) };
  const dashboard = await read(scope, getToken, command, supervisionDashboard);
  // For a manager, profileId must be null on both sides; for a worker, every register on the first
  // page must be their own.
  const asked =
    isOfStore(scope, dashboard) &&
    dashboard.view === scope.mode &&
    dashboard.profileId === scope.profileId &&
    dashboard.registers.items.every((register) => isOfPerson(scope, register));
  if (!asked) throw unverified();
  return dashboard;
}

export async function readSupervisionDetail(
  scope: SupervisionScope,
  getToken: GetToken,
): Promise<SupervisionDetail> {
  const { merchantId, registerId } = scope;
  if (!registerId) throw unverified();
  const command = { action: 'detail', merchantId, registerId };
  const detail = await read(scope, getToken, command, supervisionDetail);
  // The register and all issues that come with it must belong to the register asked for.
  const asked =
    isOfStore(scope, detail) &&
    isOfPerson(scope, detail.register) &&
    [detail.register, ...detail.issues].every((record) => record.registerId === registerId);
  if (!asked) throw unverified();
  return detail;
}

export async function readSupervisionPage<Kind extends SupervisionKind>(
  scope: SupervisionScope,
  getToken: GetToken,
  kind: Kind,
  cursor: string,
): Promise<SupervisionPage<Kind>> {
  const { merchantId, registerId } = scope;
  // Events are narrowed by register if the scope has one; spreading null adds nothing, so
  // otherwise they are asked for the whole store.
  const about = kind === 'events' ? registerId && { registerId } : viewOf(scope);
  const command = { action: kind, merchantId, ...about, cursor };
  const valid = supervisionPages[kind] as Check<SupervisionPage<Kind>>;
  const page = await read(scope, getToken, command, valid);
  const asked = page.items.every((item) =>
    kind === 'registers'
      ? isOfPerson(scope, item as SupervisionRegister)
      : !registerId || item.registerId === registerId,
  );
  if (!asked) throw unverified();
  return page;
}

/** The whole of a list whose first page is at hand; nothing once the caller stops wanting it. */
export async function completeSupervisionPage<Kind extends SupervisionKind>(
  scope: SupervisionScope,
  getToken: GetToken,
  kind: Kind,
  first: SupervisionPage<Kind>,
  stillWanted: () => boolean,
): Promise<SupervisionPage<Kind>['items']> {
  const items: SupervisionPage<SupervisionKind>['items'][number][] = [];
  const cursors = new Set<string>();
  let page = first;
  // Asked again after each page, so a caller who has left costs at most the request under way.
  while (stillWanted()) {
    // Pages of differing fingerprints come from different states of the list and can't be joined.
    // The first page passes, being compared with itself.
    if (page.fingerprint !== first.fingerprint) throw new Error('SUPERVISION_REVISION_CONFLICT');
    items.push(...page.items);
    const { nextCursor } = page;
    if (nextCursor === null) {
      // Checked over the whole list, since an item may be repeated on a later page.
      if (!distinct(items.map((item) => item[idName[kind] as keyof typeof item]))) throw unverified();
      return items as SupervisionPage<Kind>['items'];
    }
    // A cursor seen before would lead round in a circle.
    if (cursors.has(nextCursor) || cursors.size === mostCursors) throw unverified();
    cursors.add(nextCursor);
    page = await readSupervisionPage(scope, getToken, kind, nextCursor);
  }
  // An empty list gives the same result, so the caller has to know for itself whether it stopped
  // wanting the answer.
  return [];
}

const idName = { registers: 'registerId', issues: 'issueId', events: 'eventId' } as const;

const viewOf = ({ mode, profileId }: SupervisionScope) => ({ view: mode, ...(profileId && { profileId }) });

function isOfStore(scope: SupervisionScope, reply: { actorId: string; merchantId: string }): boolean {
  return reply.actorId === scope.actorId && reply.merchantId === scope.merchantId;
}

/**
 * The store must match in both modes; a manager may see any profile in it, a worker only their
 * own.
 */
function isOfPerson(scope: SupervisionScope, register: { merchantId: string; profileId: string }): boolean {
  const { merchantId, mode, profileId } = scope;
  return register.merchantId === merchantId && (mode === 'manager' || register.profileId === profileId);
}

function unverified(): Error {
  return new Error(unsound);
}
