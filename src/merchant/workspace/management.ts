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

export type Wish = {
  /** The merchant that was asked for: nobody is led to another one instead. */
  asked?: string;
  /** The one that was open before. */
  selected?: string;
};

type Area = (origin: string, getToken: GetToken) => Promise<unknown>;

/** In the order in which they name the stores. */
const areas: Area[] = [
  (origin, getToken) => cashRequest(origin, getToken, { action: 'context' }, undefined, 'delivery'),
  (origin, getToken) => shopRequest(origin, getToken, { action: 'context' }),
  readPayrollContext,
  (origin, getToken) => readEmployeeContext(origin, getToken),
  (origin, getToken) => readSchedulingContext(origin, getToken),
  (origin, getToken) => readSupervisionContext(origin, getToken),
];

/** What the areas said last to each person, in their order. */
const lastReplies = new WeakMap<GetToken, unknown[]>();

/** Takes up what others have just read of the first areas: so the tools need not wait for the same replies. */
export function rememberReplies(getToken: GetToken, replies: unknown[]): void {
  const known = lastReplies.get(getToken) ?? [];
  lastReplies.set(
    getToken,
    areas.map((_, place) => replies[place] ?? known[place]),
  );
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
  const known = lastReplies.get(getToken) ?? [];
  const replies = [...known];
  let { selected } = wish;
  function tellSoon() {
    const [operations, shop] = replies;
    if (!onSoon || operations === undefined || shop === undefined) return;
    // A store that only the newer of the two knows would open with half of its tools.
    if ((operations === known[0]) !== (shop === known[1])) return;
    const soon = managementFrom(replies, { ...wish, selected });
    const { merchantId, access } = soon;
    if (!merchantId) return;
    // The store asked for may have opened between the two answers that are remembered.
    const isOld = shop === known[1];
    if (isOld && wish.asked && !access?.shopMerchants.some(({ id }) => id === merchantId)) return;
    // Who has begun in this store stays there, whichever comes first in the end.
    selected = merchantId;
    onSoon(soon);
  }
  async function readArea(read: Area, place: number) {
    try {
      replies[place] = await read(origin, getToken);
      tellSoon();
    } catch (failure) {
      // Whoever is at work goes on when an answer is lost. A refusal counts.
      if (isRefusal(failure)) replies[place] = undefined;
      throw failure;
    }
  }
  tellSoon();
  const reads = await Promise.allSettled(areas.map(readArea));
  lastReplies.set(getToken, replies);
  const management = managementFrom(replies, { ...wish, selected });
  const isPartial = reads.some(
    (read, place) => read.status === 'rejected' && replies[place] === undefined && !isRefusal(read.reason),
  );
  // Where no store at all is known, nobody can say that the one asked for has gone.
  const isUnknown = isPartial && management.access?.merchants.length === 0;
  const error = (!isUnknown && management.error) || readingErrors(reads);
  return { ...management, error, isPartial };
}

function managementFrom(replies: unknown[], { asked, selected }: Wish): Management {
  const found = managementAccess(...replies);
  if (found.conflict) {
    return { merchantId: '', error: cashRequestMessage(new CashRequestError('FORBIDDEN')) };
  }
  const own = scopeToOwnMerchants(found);
  const access = { ...own, merchants: withoutTestStores(own.merchants) };
  const merchantId = choose(access.merchants, { asked, selected });
  const isGone = asked && !merchantId;
  return {
    access,
    shopContext: replies[1],
    merchantId,
    error: isGone ? 'Il punto vendita selezionato non è più disponibile per questo account.' : '',
  };
}

type Read = PromiseSettledResult<unknown>;

function readingErrors(reads: Read[]): string {
  const [operations, shop, payroll, people, scheduling, supervision] = reads as [
    Read,
    Read,
    Read,
    Read,
    Read,
    Read,
  ];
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

function failure(read: Read, about: string, message: (reason: unknown) => string) {
  return read.status === 'rejected' ? about + message(read.reason) : '';
}

export function managementErrors(operations: Read, shop: Read): string {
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
  tool?: string,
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
