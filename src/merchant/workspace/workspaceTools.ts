import { capabilityStoreLinks, managementAccess } from '#/member/managementAccess';

/** What the person must be allowed for a tool to open. */
export type Gate = 'store' | 'operations' | 'supervision' | 'catalogue' | 'staff' | 'team' | 'map' | 'never';
export type Gates = Record<Gate, boolean>;

export type Category = 'Operazioni' | 'Gestione' | 'Crescita' | 'Assistenza';

/** What the management screen opens with: all the tools of a store, or one department. */
export type ManagementSection = 'pvWorkspace' | 'team' | 'driver';

export type ToolKey =
  | 'orders'
  | 'phone'
  | 'room'
  | 'reservations'
  | 'cash'
  | 'delivery'
  | 'supervision'
  | 'menu'
  | 'staff'
  | 'team'
  | 'driver'
  | 'map'
  | 'settings'
  | 'data'
  | 'dashboard'
  | 'analytics'
  | 'stock'
  | 'growth'
  | 'stories';

type Tool = {
  cat: Category;
  name: string;
  /** The name where there is little room. */
  label: string;
  /** Absent as long as the tool does not exist. */
  key?: ToolKey;
  icon: string;
  color: string;
  gate: Gate;
};

export type CalledTool = Tool & { key: ToolKey };

/** A tool as one store offers it to one person. */
export type WorkspaceTool = Tool & {
  live: boolean;
  /** What to ask for while it is closed. */
  status: string;
};

export const categoryIcons: Record<Category, string> = {
  Operazioni: 'Clipboard',
  Gestione: 'Wrench',
  Crescita: 'Rocket',
  Assistenza: 'Headset',
};

type Row = [name: string, key: ToolKey | undefined, icon: string, color: string, gate: Gate, label?: string];

function tools(cat: Category, rows: Row[]): Tool[] {
  return rows.map(([name, key, icon, color, gate, label = name]) => {
    return { cat, name, label, key, icon, color, gate };
  });
}

/** In the order of the picker; the first that is open is the one that shows unasked. */
const allTools: Tool[] = [
  ...tools('Operazioni', [
    ['Ordini', 'orders', 'Clipboard', '#3b82f6', 'store'],
    ['Telefono', 'phone', 'Phone', '#22d3ee', 'store'],
    ['Sala', 'room', 'Ordina', '#8b5cf6', 'store'],
    ['Prenotazioni', 'reservations', 'Calendar', '#fbbf24', 'store', 'Prenot.'],
    ['Cassa', 'cash', 'QR', '#22c55e', 'operations'],
    ['Consegne', 'delivery', 'Bike', '#f97316', 'operations'],
  ]),
  ...tools('Gestione', [
    ['Controllo PV', 'supervision', 'Shield', '#6366f1', 'supervision'],
    ['Menu', 'menu', 'Ordina', '#10b981', 'catalogue'],
    ['Permessi staff', 'staff', 'Team', '#ec4899', 'staff', 'Permessi'],
    ['Team', 'team', 'Team', '#8b5cf6', 'team'],
    ['Driver', 'driver', 'Bike', '#e11d48', 'operations'],
    ['Mappa', 'map', 'MapPin', '#0ea5e9', 'map'],
    ['Impostazioni', 'settings', 'Settings', '#64748b', 'store', 'Impostaz.'],
    ['Dati', 'data', 'PV', '#f59e0b', 'store'],
  ]),
  ...tools('Crescita', [
    ['Dashboard', 'dashboard', 'Gestione', '#14b8a6', 'operations'],
    ['Analytics', 'analytics', 'Gestione', '#7aa8ff', 'store'],
    ['Stock punti', 'stock', 'Wallet', '#22c55e', 'operations', 'Stock'],
    ['Marketing', 'growth', 'Rete', '#f43f5e', 'store'],
    ['Storie', 'stories', 'Camera', '#a855f7', 'store'],
    ['AI', undefined, 'Magic', '#6366f1', 'never'],
  ]),
  ...tools('Assistenza', [['Review', undefined, 'Trophy', '#f59e0b', 'never']]),
];

const closedTexts: Record<Gate, string> = {
  store: 'Accesso gestionale richiesto',
  operations: 'Accesso operativo richiesto',
  supervision: 'Accesso gestionale richiesto',
  catalogue: 'Accesso catalogo richiesto',
  staff: 'Delega staff richiesta',
  team: 'Accesso operativo richiesto',
  map: 'Accesso gestionale richiesto',
  never: 'Da migrare',
};

/** What the shop service lets the person do for one merchant. */
export type StoreMapping = {
  key: string;
  /** The merchant's store whose desk the person runs. */
  storeId?: string;
  /** The merchant's store whose menu the person may edit; it may be another one. */
  catalogStoreId?: string;
  staff: boolean;
};

export function storeMappingFrom(
  context: unknown,
  actorId: string,
  merchantId: string,
  key: string,
): StoreMapping {
  const access = managementAccess(undefined, context);
  if (access.actorId !== actorId) return { key, staff: false };
  const links = capabilityStoreLinks(context).filter((link) => link.merchantId === merchantId);
  const managed = access.shopMerchants.some(({ id }) => id === merchantId);
  const { managedStoreLinks = [] } = context as {
    managedStoreLinks?: { storeId: string; merchantId: string }[];
  };
  return {
    key,
    storeId: managed ? managedStoreLinks.find((link) => link.merchantId === merchantId)?.storeId : undefined,
    catalogStoreId: links.find((link) => link.canManageCatalog)?.storeId,
    staff: links.some((link) => link.canManageStaffPermissions),
  };
}

/** The areas of one merchant in which the person has a task. */
export type AreaAccess = {
  operationalAccess: boolean;
  supervisionAccess: boolean;
  schedulingAccess: boolean;
  peopleAccess: boolean;
  payrollAccess: boolean;
};

export function gatesFor(mapping: StoreMapping | undefined, access: Partial<AreaAccess>): Gates {
  const { operationalAccess: operations = false, supervisionAccess: supervision = false } = access;
  const store = mapping?.storeId !== undefined;
  const staff = mapping?.staff === true;
  const isInTeam = access.schedulingAccess || access.peopleAccess || access.payrollAccess;
  return {
    store,
    operations,
    supervision,
    catalogue: mapping?.catalogStoreId !== undefined,
    staff,
    team: operations || supervision || staff || isInTeam === true,
    map: store || operations,
    never: false,
  };
}

/** The tool that a link, a push or a quick tool asks for, whether or not it is open. */
export function toolCalled(key: string | undefined): CalledTool | undefined {
  return allTools.find((tool): tool is CalledTool => tool.key !== undefined && tool.key === key);
}

/**
 * Whoever has neither the desk nor the operations of a store sees only what is open to them. As long as not all was
 * read, a closed tool may yet open.
 */
export function workspaceTools(gates: Gates, isPartial = false): WorkspaceTool[] {
  const tools = allTools.map((tool) => ({
    ...tool,
    live: gates[tool.gate],
    status: isPartial && tool.gate !== 'never' ? 'Accesso da verificare' : closedTexts[tool.gate],
  }));
  return gates.store || gates.operations ? tools : tools.filter(({ live }) => live);
}
