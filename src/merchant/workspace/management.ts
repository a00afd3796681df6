import { unread } from '#/core/requests/apiError';
import { CashRequestError, cashRequest, cashRequestMessage } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { isRefusal } from '#/core/requests/refusal';
import { shopRequest } from '#/core/requests/shopRequest';
import {
  type ManagedMerchant,
  type ManagementAccess,
  managementAccess,
  scopeToOwnMerchants,
} from '#/member/managementAccess';
import { deskMessage } from '#/shop/service/shopMessage';
import { readEmployeeContext } from '#/staff/lifecycle/employeeClient';
import { employeeMessage } from '#/staff/lifecycle/employeeMessages';
import { readPayrollContext } from '#/staff/payroll/payroll';
import { payrollError } from '#/staff/payroll/payrollMessages';
import { readSchedulingContext } from '#/staff/scheduling/scheduling';
import { readSupervisionContext } from '#/staff/supervision/supervision';
import type { ToolKey } from './workspaceTools';

/** What the person may manage, the merchant that opens first ("" for none), and what went wrong meanwhile. */
export type Management = {
  access?: ManagementAccess;
  /** The shop's own reply, unchecked; absent when it could not be read. */
  shopContext?: unknown;
  merchantId: string;
  error: string;
  /** The answer of some area was lost: more may be open to the person than is known. */
  isPartial?: boolean;
};

type Wish = {
  /** The merchant that was asked for: nobody is led to another one instead. */
  asked?: string;
  /** The one that was open before. */
  selected?: string;
};

type Area = 'operations' | 'shop' | 'payroll' | 'people' | 'scheduling' | 'supervision';
type Replies = { [Name in Area]?: unknown };

const areas: Record<Area, (origin: string, getToken: GetToken) => Promise<unknown>> = {
  operations: (origin, getToken) =>
    cashRequest(origin, getToken, { action: 'context' }, undefined, 'delivery'),
  shop: (origin, getToken) => shopRequest(origin, getToken, { action: 'context' }),
  payroll: readPayrollContext,
  people: (origin, getToken) => readEmployeeContext(origin, getToken),
  scheduling: (origin, getToken) => readSchedulingContext(origin, getToken),
  supervision: (origin, getToken) => readSupervisionContext(origin, getToken),
};

/** What the areas said last to each person. */
const lastReplies = new WeakMap<GetToken, Replies>();

/** Takes up what others have just read of some areas: so the tools need not wait for the same replies. */
export function rememberReplies(getToken: GetToken, replies: Replies): void {
  const given = Object.entries(replies).filter(([, reply]) => reply);
  lastReplies.set(getToken, { ...lastReplies.get(getToken), ...Object.fromEntries(given) });
}

/** After a right was withdrawn, nothing counts that was said before. */
export function forgetAreas(getToken: GetToken): void {
  lastReplies.delete(getToken);
}

/**
 * Reads what every area allows the person. One that fails takes nothing from the others. As soon as the stores are
 * known, `onSoon` has what can be told already.
 */
export async function readManagement(
  origin: string,
  getToken: GetToken,
  wish: Wish,
  onSoon?: (management: Management) => void,
): Promise<Management> {
  const known = lastReplies.get(getToken) ?? {};
  const replies = { ...known };
  const failures: Failures = {};
  let isPartial = false;
  let { selected } = wish;
  function tellSoon() {
    const { operations, shop } = replies;
    if (!onSoon || operations === undefined || shop === undefined) return;
    // A store that only the newer of the two knows would open with half of its tools.
    if ((operations === known.operations) !== (shop === known.shop)) return;
    const soon = managementFrom(replies, { ...wish, selected });
    const { merchantId, access } = soon;
    if (!merchantId) return;
    // The store asked for may have opened between the two answers that are remembered.
    const isOld = shop === known.shop;
    if (isOld && wish.asked && !access?.shopMerchants.some(({ id }) => id === merchantId)) return;
    // Who has begun in this store stays there, whichever comes first in the end.
    selected = merchantId;
    onSoon(soon);
  }
  async function readArea(area: Area) {
    try {
      replies[area] = await areas[area](origin, getToken);
      tellSoon();
    } catch (reason) {
      failures[area] = { status: 'rejected', reason };
      // Whoever is at work goes on when an answer is lost. A refusal counts.
      if (isRefusal(reason)) replies[area] = undefined;
      else isPartial ||= replies[area] === undefined;
    }
  }
  tellSoon();
  await Promise.all((Object.keys(areas) as Area[]).map(readArea));
  lastReplies.set(getToken, replies);
  const management = managementFrom(replies, { ...wish, selected });
  // Where no store at all is known, nobody can say that the one asked for has gone.
  const isUnknown = isPartial && management.access?.merchants.length === 0;
  const error = (!isUnknown && management.error) || readingErrors(failures);
  return { ...management, error, isPartial };
}

function managementFrom(replies: Replies, { asked, selected }: Wish): Management {
  const { operations, shop, payroll, people, scheduling, supervision } = replies;
  const found = managementAccess(operations, shop, payroll, people, scheduling, supervision);
  if (found.conflict) {
    return { merchantId: '', error: cashRequestMessage(new CashRequestError('FORBIDDEN')) };
  }
  const own = scopeToOwnMerchants(found);
  const access = { ...own, merchants: withoutTestStores(own.merchants) };
  const merchantId = choose(access.merchants, { asked, selected });
  const isGone = asked && !merchantId;
  return {
    access,
    shopContext: shop,
    merchantId,
    error: isGone ? 'Il punto vendita selezionato non è più disponibile per questo account.' : '',
  };
}

type Read = PromiseSettledResult<unknown>;
type Failures = { [Name in Area]?: Read };

function readingErrors({ operations, shop, payroll, people, scheduling, supervision }: Failures): string {
  return [
    managementErrors(operations, shop),
    failure(payroll, 'Compensi Team: ', payrollError),
    failure(people, 'Persone Team: ', (reason) => employeeMessage(reason, unread)),
    failure(scheduling, 'Turni: ', cashRequestMessage),
    failure(supervision, 'Controllo PV: ', cashRequestMessage),
  ]
    .filter(Boolean)
    .join('\n\n');
}

function failure(read: Read | undefined, about: string, message: (reason: unknown) => string) {
  return read?.status === 'rejected' ? about + message(read.reason) : '';
}

export function managementErrors(operations?: Read, shop?: Read): string {
  return [
    failure(shop, 'Punto vendita e ordini: ', deskMessage),
    failure(operations, 'Consegne e reparti operativi: ', cashRequestMessage),
  ]
    .filter(Boolean)
    .join('\n\n');
}

/** Stores made for trying things out are offered only to whoever has no other. */
function withoutTestStores(merchants: ManagedMerchant[]): ManagedMerchant[] {
  const real = merchants.filter(({ name }) => !/\btest\b/i.test(name));
  return real.length > 0 ? real : merchants;
}

function choose(merchants: ManagedMerchant[], { asked, selected }: Wish): string {
  const has = (wanted?: string) => merchants.some(({ id }) => id === wanted);
  if (asked) return has(asked) ? asked : '';
  return (has(selected) ? selected : merchants[0]?.id) ?? '';
}

/** The merchant after this one where the same tool can be used; undefined when there is none. */
export function nextMerchant(
  { merchants, catalogMerchants, operationsMerchants, shopMerchants }: ManagementAccess,
  current: string,
  tool?: ToolKey,
): string | undefined {
  const withTool = toolMerchants();
  const offered = merchants.filter(({ id }) => withTool.some((merchant) => merchant.id === id));
  const place = offered.findIndex(({ id }) => id === current);
  return offered[(place + 1) % offered.length]?.id;

  function toolMerchants() {
    if (tool === undefined) return merchants;
    if (tool === 'menu') return catalogMerchants;
    return ['dashboard', 'stock', 'cash', 'delivery'].includes(tool) ? operationsMerchants : shopMerchants;
  }
}
