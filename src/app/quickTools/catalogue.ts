/*
 * Lists the quick tools, decides who may use them and says where each one leads. Capabilities
 * first narrow the table to the allowed tools, then the saved choice and the owner's assignments
 * narrow those to the ones shown. A key is turned into a destination separately, without another
 * check of the capabilities.
 */
import { toggleChoice } from '#/core/toggleChoice';
import type { ManagementSection, ToolKey } from '#/merchant/workspace/workspaceTools';
import { colours } from '#/ui/theme';
import type { Overlay } from '../shell/navigation';

type Group = 'service' | 'pv' | 'personal';

export type QuickDestination =
  | { kind: 'management'; section?: ManagementSection; tool?: ToolKey }
  | { kind: 'work' }
  | { kind: 'orders' }
  | { kind: 'panel'; panel: Overlay };

/**
 * The const assertion keeps the literal types; with plain strings the entries below would not
 * satisfy QuickDestination.
 */
const toWorkspace = (tool: ToolKey) => ({ kind: 'management', section: 'pvWorkspace', tool }) as const;

/** Any other quick tool opens the overlay of its name. */
const destinations = {
  management: { kind: 'management' },
  employee_shifts: { kind: 'work' },
  orders: { kind: 'orders' },
  store: { kind: 'management', section: 'pvWorkspace' },
  pv_team: { kind: 'management', section: 'team' },
  pv_drivers: { kind: 'management', section: 'driver' },
  pv_orders: toWorkspace('orders'),
  pv_phone: toWorkspace('phone'),
  pv_room: toWorkspace('room'),
  pv_reservations: toWorkspace('reservations'),
  pv_menu: toWorkspace('menu'),
  pv_settings: toWorkspace('data'),
  pv_dashboard: toWorkspace('dashboard'),
  pv_coin: toWorkspace('stock'),
  pv_marketing: toWorkspace('growth'),
  pv_cash: toWorkspace('cash'),
  pv_deliveries: toWorkspace('delivery'),
  pv_stories: toWorkspace('stories'),
} satisfies Record<string, QuickDestination>;

/**
 * The table uses "satisfies" instead of a type annotation so that its exact keys survive for this
 * union.
 */
export type QuickToolKey = keyof typeof destinations | Overlay;

/**
 * Looks at own keys only, so names inherited from Object.prototype don't count as entries. The
 * type guard also lets the caller index the table in the other branch.
 */
const opensOverlay = (key: QuickToolKey): key is Overlay => !Object.hasOwn(destinations, key);

/**
 * 'pv_cash' is in the table and leads to the workspace tool 'cash', while the key 'cash' is not
 * and opens the panel 'cash'.
 */
export function quickDestination(key: QuickToolKey): QuickDestination {
  return opensOverlay(key) ? { kind: 'panel', panel: key } : destinations[key];
}

export type QuickTool = { key: QuickToolKey; group: Group; label: string; icon: string; color: string };

/** What decides which tools a person may use. Absent is not the same as false. */
export type QuickToolCapabilities = {
  cash?: boolean;
  delivery?: boolean;
  transfer?: boolean;
  driver?: boolean;
  workspace?: boolean;
  work?: boolean;
  catalog?: boolean;
  staffPermissions?: boolean;
  payroll?: boolean;
  people?: boolean;
  shopManagement?: boolean;
};

export const quickToolGroups: { key: Group; label: string }[] = [
  { key: 'service', label: 'Servizio' },
  { key: 'pv', label: 'Punto vendita' },
  { key: 'personal', label: 'Personali' },
];

function tool(key: QuickToolKey, group: Group, label: string, icon: string, color: string): QuickTool {
  return { key, group, label, icon, color };
}

/**
 * The order here is the order on screen lists built from it: both filters below keep it, whatever
 * order the choice was saved in.
 */
export const quickTools: QuickTool[] = [
  tool('management', 'service', 'Il mio PV, Team e Driver', 'Gestione', colours.warning),
  tool('orders', 'personal', 'I miei ordini', 'ShoppingCart', colours.gold),
  tool('transactions', 'personal', 'Transazioni', 'History', colours.good),
  tool('notifications', 'personal', 'Notifiche', 'Bell', colours.violet),
  tool('cash', 'service', 'Cassa veloce', 'HandCoins', colours.good),
  tool('delivery', 'service', 'Scontrini e fotocamera', 'Camera', colours.violet),
  tool('transfer', 'personal', 'Invia punti', 'Send', colours.info),
  tool('employee_shifts', 'service', 'Turni personali', 'Clock', colours.warning),
  tool('store', 'pv', 'Panoramica PV', 'Store', colours.good),
  tool('pv_orders', 'pv', 'Ordini PV', 'Bag', colours.gold),
  tool('pv_phone', 'pv', 'Ordini telefono', 'Phone', colours.info),
  tool('pv_room', 'pv', 'Sala', 'UtensilsCrossed', colours.good),
  tool('pv_reservations', 'pv', 'Prenotazioni', 'CalendarDays', colours.gold),
  tool('pv_cash', 'pv', 'Cassa PV', 'Euro', '#22c55e'),
  tool('pv_deliveries', 'pv', 'Consegne PV', 'Consegne', '#f97316'),
  tool('pv_menu', 'pv', 'Menu', 'Book', colours.gold),
  tool('pv_team', 'pv', 'Team', 'Team', colours.violet),
  tool('pv_drivers', 'pv', 'Gestione driver', 'Driver', colours.warning),
  tool('pv_settings', 'pv', 'Dati PV', 'Settings', colours.info),
  tool('pv_dashboard', 'pv', 'Dashboard PV', 'Stats', colours.info),
  tool('pv_coin', 'pv', 'Stock punti', 'Coins', colours.good),
  tool('pv_marketing', 'pv', 'Marketing e campagne', 'Megaphone', colours.violet),
  tool('pv_stories', 'pv', 'Storie', 'Image', '#a855f7'),
];

/**
 * These are not checked against the person's capabilities; a default that isn't allowed simply
 * drops out when the selection is made.
 */
const defaultQuickTools = ['management', 'cash', 'delivery'];

/**
 * Missing capabilities count as refusals, except where a narrower one falls back to workspace.
 */
function mayUse(key: QuickToolKey, can: QuickToolCapabilities): boolean {
  switch (key) {
    case 'orders':
    case 'transactions':
    case 'notifications':
      return true;
    case 'management':
      // A driver gets in without a workspace, and the entry is then renamed in allowedQuickTools.
      return !!(can.workspace || can.driver);
    case 'cash':
      return !!can.cash;
    case 'delivery':
      return !!can.delivery;
    case 'transfer':
      return !!can.transfer;
    case 'employee_shifts':
      return !!can.work;
    case 'store':
      return !!can.workspace;
    case 'pv_menu':
      // Only an absent catalog falls back to workspace: { workspace: true } allows the menu, {
      // workspace: true, catalog: false } refuses it. Using || here would let the second one in.
      return !!(can.catalog ?? can.workspace);
    case 'pv_team':
      // A workspace is not enough; one of the four staff-related capabilities must come with it.
      return !!(can.workspace && (can.work || can.staffPermissions || can.payroll || can.people));
    case 'pv_drivers':
    case 'pv_dashboard':
    case 'pv_coin':
    case 'pv_cash':
    case 'pv_deliveries':
      return !!(can.workspace && can.work);
    default:
      // Serves the remaining shop tools such as 'pv_orders' and 'pv_stories'. A new key without
      // its own case lands here too, so it follows shopManagement, or workspace when that is
      // absent.
      return !!(can.shopManagement ?? can.workspace);
  }
}

export function allowedQuickTools(can: QuickToolCapabilities): QuickTool[] {
  // The renamed entry is a copy, because the table's objects are shared by all callers.
  return quickTools
    .filter(({ key }) => mayUse(key, can))
    .map((entry) =>
      entry.key === 'management' && !can.workspace ? { ...entry, label: 'Driver', icon: 'Driver' } : entry,
    );
}

/** The tools to show: the person's own choice (null for the defaults) and what a store's owner assigned. */
export function selectedQuickTools(
  saved: string[] | null,
  allowed: QuickTool[],
  assigned: string[] = [],
): QuickTool[] {
  // An empty list is kept as a choice of nothing; only null brings the defaults.
  const chosen = saved ?? defaultQuickTools;
  // Filtering the allowed tools means that an assignment can't show a tool the person may not use,
  // and that a tool both chosen and assigned appears once.
  return allowed.filter(({ key }) => chosen.includes(key) || assigned.includes(key));
}

/**
 * The first toggle starts from the defaults, so switching off 'cash' with nothing saved gives
 * ['management', 'delivery'].
 */
export function toggleQuickTool(saved: string[] | null, key: string): string[] {
  return toggleChoice(saved ?? defaultQuickTools, key);
}
