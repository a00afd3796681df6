import { CashRequestError, cashRequest, cashRequestMessage } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { readEmployeeContext } from '#/roles/employeeClient';
import { employeeMessage } from '#/roles/employeeMessages';
import { shopMessage } from '#/shop/service/shopMessage';
import { shopRequest } from '#/shop/service/shopRequest';
import { readPayrollContext } from '#/staff/payroll/payroll';
import { readSchedulingContext } from '#/staff/scheduling/scheduling';
import { readSupervisionContext } from '#/staff/supervision/supervision';
import {
  type ManagedMerchant,
  type ManagementAccess,
  managementAccess,
  scopeToOwnMerchants,
} from './managementAccess';

/** What the person may manage, the merchant that opens first ("" for none), and what went wrong meanwhile. */
export type Management = {
  access?: ManagementAccess;
  /** The shop's own reply, unchecked; absent when it could not be read. */
  shopContext?: unknown;
  merchantId: string;
  error: string;
};

export type Wish = {
  /** The merchant that was asked for: nobody is led to another one instead. */
  asked?: string;
  /** The one that was open before. */
  selected?: string;
};

/** Reads what every area allows the person. One that fails takes nothing from the others. */
export async function readManagement(
  origin: string,
  getToken: GetToken,
  { asked, selected }: Wish,
): Promise<Management> {
  const context = { action: 'context' };
  const [operations, shop, payroll, people, scheduling, supervision] = await Promise.allSettled([
    cashRequest(origin, getToken, context, undefined, 'delivery'),
    shopRequest(origin, getToken, context),
    readPayrollContext(origin, getToken),
    readEmployeeContext(origin, getToken),
    readSchedulingContext(origin, getToken),
    readSupervisionContext(origin, getToken),
  ]);
  const found = managementAccess(...[operations, shop, payroll, people, scheduling, supervision].map(reply));
  if (found.conflict) {
    return { merchantId: '', error: cashRequestMessage(new CashRequestError('FORBIDDEN')) };
  }
  const own = scopeToOwnMerchants(found);
  const access = { ...own, merchants: withoutTestStores(own.merchants) };
  const merchantId = choose(access.merchants, { asked, selected });
  const errors = [
    managementErrors(operations, shop),
    failure(payroll, 'Compensi Team: ', cashRequestMessage),
    failure(people, 'Persone Team: ', employeeMessage),
    failure(scheduling, 'Turni: ', cashRequestMessage),
    failure(supervision, 'Controllo PV: ', cashRequestMessage),
  ];
  const error =
    asked && !merchantId
      ? 'Il punto vendita selezionato non è più disponibile per questo account.'
      : errors.filter(Boolean).join('\n\n');
  return { access, shopContext: reply(shop), merchantId, error };
}

const reply = (read: PromiseSettledResult<unknown>) => (read.status === 'fulfilled' ? read.value : undefined);

function failure(read: PromiseSettledResult<unknown>, about: string, message: (reason: unknown) => string) {
  return read.status === 'rejected' ? about + message(read.reason) : '';
}

export function managementErrors(
  operations: PromiseSettledResult<unknown>,
  shop: PromiseSettledResult<unknown>,
): string {
  return [
    failure(shop, 'Punto vendita e ordini: ', shopMessage),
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
