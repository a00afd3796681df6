/*
 * Reads and changes which shortcuts staff members get, over shopRequest. The owner's two calls
 * return a whole roster and throw when it is malformed or belongs to another store. The employee's
 * own reading is lenient and treats an unexpected reply as no tools.
 */
import { type Checked, flag, list, object, oneOf, text } from '#/core/checks/check';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';

/** The shortcuts that a store's owner can put into a staff member's bar. */
export const staffTools = [
  { key: 'cash', label: 'Cassa veloce' },
  { key: 'delivery', label: 'Foto consegne' },
] as const;

export type StaffTool = (typeof staffTools)[number]['key'];

/**
 * Repeats the keys of staffTools; a tool added only there would make replies containing it fail
 * the check.
 */
const tools = list(oneOf('cash', 'delivery'));
/**
 * Accepts nothing but enabled true, so a reply with the feature off counts as no assigned tools.
 */
const assigned = object({ enabled: oneOf(true), tools });

const roster = object({
  enabled: flag,
  merchantId: text(),
  staff: list(object({ profileId: text(), name: text(), tools })),
});

export type StaffQuickToolRoster = Checked<typeof roster>;
export type StaffMember = StaffQuickToolRoster['staff'][number] & { accountName?: unknown };

/**
 * The reply must carry the id in lower case: a request for 'AB1' matches 'ab1' but not 'AB1'.
 */
export function validRoster(reply: unknown, merchantId: string): reply is StaffQuickToolRoster {
  return roster(reply) && reply.merchantId === merchantId.toLowerCase();
}

function checked(reply: unknown, merchantId: string): StaffQuickToolRoster {
  if (!validRoster(reply, merchantId)) throw new Error('INVALID_STAFF_QUICK_TOOL_RESPONSE');
  return reply;
}

/** The tools that a store's owner assigned to the signed-in person. */
export async function readMyQuickTools(
  origin: string,
  getToken: GetToken,
  actorId: string,
  signal?: AbortSignal,
): Promise<StaffTool[]> {
  const reply = await shopRequest(origin, getToken, { action: 'myQuickTools' }, actorId, signal);
  return assigned(reply) ? reply.tools : [];
}

export async function readStaffQuickTools(
  origin: string,
  getToken: GetToken,
  actorId: string,
  merchantId: string,
  signal?: AbortSignal,
): Promise<StaffQuickToolRoster> {
  const request = { action: 'staffQuickTools', merchantId };
  return checked(await shopRequest(origin, getToken, request, actorId, signal), merchantId);
}

/** Gives the roster as it is after the change. */
export async function setStaffQuickTool(
  origin: string,
  getToken: GetToken,
  actorId: string,
  merchantId: string,
  profileId: string,
  tool: StaffTool,
  enabled: boolean,
): Promise<StaffQuickToolRoster> {
  // Unlike the readers, this takes no signal, so a caller has no way to call off a change once
  // sent.
  const request = { action: 'setStaffQuickTool', merchantId, profileId, tool, enabled };
  return checked(await shopRequest(origin, getToken, request, actorId), merchantId);
}
