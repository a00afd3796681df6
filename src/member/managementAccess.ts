import {
  also,
  anything,
  type Checked,
  distinct,
  flag,
  list,
  object,
  oneOf,
  optional,
  printable,
  text,
} from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';

/** A business of the circuit in which the signed-in person has a task. */
export type ManagedMerchant = { id: string; name: string };

/** What one area says: who asks, and where this person may manage that area. */
export type AreaMerchantAccess = { actorId: string; merchants: ManagedMerchant[] };

/** Each list holds a merchant once; a list whose area gave nothing is empty. */
export type ManagementAccess = {
  actorId?: string;
  merchants: ManagedMerchant[];
  operationsMerchants: ManagedMerchant[];
  shopMerchants: ManagedMerchant[];
  catalogMerchants: ManagedMerchant[];
  staffPermissionMerchants: ManagedMerchant[];
  payrollMerchants: ManagedMerchant[];
  peopleMerchants: ManagedMerchant[];
  schedulingMerchants: ManagedMerchant[];
  supervisionMerchants: ManagedMerchant[];
  /** The areas speak of different people, so nothing is granted. */
  conflict: boolean;
};

const storeId = also(text(160, 1), (id) => id === id.trim() && printable(id));
const storeIds = also(list(storeId), distinct);
const unnamed = 'Punto vendita';

/** Somebody's stores: those in which they work, or that they manage. */
export const operationsContext = object({
  actorId: cashUuid,
  operationsMerchants: list(object({ id: cashUuid, name: text() })),
});

const shopActor = object({ actorId: cashUuid });

const shopContext = object({
  actorId: cashUuid,
  managedStores: storeIds,
  managedStoreLinks: list(object({ storeId, merchantId: cashUuid })),
  stores: optional(anything),
});

const capabilityContext = object({
  actorId: cashUuid,
  catalogStores: storeIds,
  staffPermissionStores: storeIds,
  capabilityStoreLinks: list(
    object({
      storeId,
      merchantId: cashUuid,
      name: text(),
      canManageCatalog: flag,
      canManageStaffPermissions: flag,
    }),
  ),
});

/** One store of the shop service with what the person may do there. */
export type CapabilityStoreLink = Checked<typeof capabilityContext>['capabilityStoreLinks'][number];

const payrollContext = object({
  actorId: cashUuid,
  payrollAvailable: flag,
  payrollMerchants: list(object({ id: cashUuid, public_name: text(), canManagePayroll: oneOf(true) })),
});

const peopleContext = object({
  actorId: cashUuid,
  peopleAvailable: flag,
  peopleMerchants: list(object({ id: cashUuid, public_name: text(), canManagePeople: oneOf(true) })),
});

const schedulingContext = object({
  actorId: cashUuid,
  schedulingAvailable: flag,
  schedulingWritable: flag,
  schedulingMerchants: list(object({ id: cashUuid, public_name: text(), canManageScheduling: oneOf(true) })),
});

const supervisionContext = object({
  actorId: cashUuid,
  available: flag,
  writable: flag,
  merchants: list(object({ merchantId: cashUuid, displayName: text(), canNominate: flag })),
});

/** An area is taken whole or not at all: one doubtful entry withholds all of it. */
function area(
  actorId: string,
  merchants: ManagedMerchant[],
  available = true,
): AreaMerchantAccess | undefined {
  const sound = distinct(merchants.map(({ id }) => id)) && (available || merchants.length === 0);
  return sound ? { actorId, merchants } : undefined;
}

const named = (merchants: { id: string; public_name: string }[]) =>
  merchants.map(({ id, public_name }) => ({ id, name: public_name }));

function operational(context: unknown) {
  return operationsContext(context) ? area(context.actorId, context.operationsMerchants) : undefined;
}

export function payrollMerchantAccess(context: unknown) {
  if (!payrollContext(context)) return undefined;
  return area(context.actorId, named(context.payrollMerchants), context.payrollAvailable);
}

export function peopleMerchantAccess(context: unknown) {
  if (!peopleContext(context)) return undefined;
  return area(context.actorId, named(context.peopleMerchants), context.peopleAvailable);
}

export function schedulingMerchantAccess(context: unknown) {
  if (!schedulingContext(context)) return undefined;
  return area(context.actorId, named(context.schedulingMerchants), context.schedulingAvailable);
}

export function supervisionMerchantAccess(context: unknown) {
  if (!supervisionContext(context)) return undefined;
  const merchants = context.merchants.map(({ merchantId, displayName }) => ({
    id: merchantId,
    name: displayName,
  }));
  return area(context.actorId, merchants, context.available);
}

function shopManagement(context: unknown): AreaMerchantAccess | undefined {
  if (!shopContext(context)) return undefined;
  const { actorId, managedStores, managedStoreLinks: links } = context;
  const linked = links.map((link) => link.storeId);
  const everyStoreOnce =
    distinct(linked) &&
    linked.length === managedStores.length &&
    linked.every((store) => managedStores.includes(store));
  if (!everyStoreOnce) return undefined;
  const merchants = links.map((link) => ({
    id: link.merchantId,
    name: storeName(context.stores, link.storeId),
  }));
  return { actorId, merchants: eachOnce(merchants) };
}

function storeName(directory: unknown, id: string): string {
  const stores: ({ id?: unknown; name?: unknown } | null)[] = Array.isArray(directory) ? directory : [];
  const name = stores.find((store) => store?.id === id)?.name;
  return typeof name === 'string' && name.trim() !== '' ? name : unnamed;
}

/** The stores of the shop service with the person's rights on each; empty when the context is not sound. */
export function capabilityStoreLinks(context: unknown): CapabilityStoreLink[] {
  if (!shopActor(context)) return [];
  const tellsCapabilities = ['catalogStores', 'staffPermissionStores', 'capabilityStoreLinks'].some((field) =>
    Object.hasOwn(context, field),
  );
  if (!tellsCapabilities) return managedStoreLinks(context);
  if (!capabilityContext(context)) return [];

  const { catalogStores, staffPermissionStores, capabilityStoreLinks: links } = context;
  const catalog = new Set(catalogStores);
  const staffPermissions = new Set(staffPermissionStores);
  const linked = new Set(links.map((link) => link.storeId));
  const sound =
    linked.size === links.length &&
    [...catalogStores, ...staffPermissionStores].every((store) => linked.has(store)) &&
    links.every(
      (link) =>
        link.canManageCatalog === catalog.has(link.storeId) &&
        link.canManageStaffPermissions === staffPermissions.has(link.storeId),
    );
  return sound ? links : [];
}

/** A service that doesn't tell single rights: who manages a store edits its menu, and grants nothing to staff. */
function managedStoreLinks(context: unknown): CapabilityStoreLink[] {
  const managed = shopManagement(context);
  if (!managed || !shopContext(context)) return [];
  const names = new Map(managed.merchants.map(({ id, name }) => [id, name]));
  return context.managedStoreLinks.map((link) => ({
    ...link,
    name: names.get(link.merchantId) ?? unnamed,
    canManageCatalog: true,
    canManageStaffPermissions: false,
  }));
}

function eachOnce(merchants: ManagedMerchant[]): ManagedMerchant[] {
  const known = new Map<string, ManagedMerchant>();
  for (const merchant of merchants) {
    if (!known.has(merchant.id)) known.set(merchant.id, merchant);
  }
  return [...known.values()];
}

const ofLinks = (links: CapabilityStoreLink[]) =>
  eachOnce(links.map(({ merchantId, name }) => ({ id: merchantId, name })));

/**
 * Which stores the signed-in person may manage, and in which area, from the areas' own "context" replies.
 * A reply that is missing or not sound grants nothing; replies about different people grant nothing at all.
 */
export function managementAccess(
  operationsReply?: unknown,
  shopReply?: unknown,
  payrollReply?: unknown,
  peopleReply?: unknown,
  schedulingReply?: unknown,
  supervisionReply?: unknown,
): ManagementAccess {
  const operations = operational(operationsReply);
  const shop = shopManagement(shopReply);
  const payroll = payrollMerchantAccess(payrollReply);
  const people = peopleMerchantAccess(peopleReply);
  const scheduling = schedulingMerchantAccess(schedulingReply);
  const supervision = supervisionMerchantAccess(supervisionReply);

  // The shop names its person even when the rest of its reply is refused.
  const shopPerson = shopActor(shopReply) ? shopReply : undefined;
  const actors = [operations, shopPerson, payroll, people, scheduling, supervision].flatMap(
    (access) => access?.actorId ?? [],
  );
  if (new Set(actors).size > 1) return { ...nothing(), conflict: true };

  const links = capabilityStoreLinks(shopReply);
  const lists = {
    operationsMerchants: operations?.merchants ?? [],
    shopMerchants: shop?.merchants ?? [],
    catalogMerchants: ofLinks(links.filter((link) => link.canManageCatalog)),
    staffPermissionMerchants: ofLinks(links.filter((link) => link.canManageStaffPermissions)),
    payrollMerchants: payroll?.merchants ?? [],
    peopleMerchants: people?.merchants ?? [],
    schedulingMerchants: scheduling?.merchants ?? [],
    supervisionMerchants: supervision?.merchants ?? [],
  };
  // A merchant that several areas name keeps the name of the first.
  return { actorId: actors[0], merchants: eachOnce(Object.values(lists).flat()), ...lists, conflict: false };
}

function nothing(): ManagementAccess {
  return {
    merchants: [],
    operationsMerchants: [],
    shopMerchants: [],
    catalogMerchants: [],
    staffPermissionMerchants: [],
    payrollMerchants: [],
    peopleMerchants: [],
    schedulingMerchants: [],
    supervisionMerchants: [],
    conflict: false,
  };
}

/** Whoever runs the operations of some stores chooses among those; the areas' own lists stay whole. */
export function scopeToOwnMerchants(access: ManagementAccess): ManagementAccess {
  const own = new Set(access.operationsMerchants.map(({ id }) => id));
  if (own.size === 0) return access;
  return { ...access, merchants: access.merchants.filter(({ id }) => own.has(id)) };
}
