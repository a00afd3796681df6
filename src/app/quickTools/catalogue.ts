import { toggleChoice } from '#/core/toggleChoice';
import { colours } from '#/ui/theme';

type Group = 'service' | 'pv' | 'personal';

export type QuickTool = { key: string; group: Group; label: string; icon: string; color: string };

export type QuickDestination =
  | { kind: 'management'; section?: string; tool?: string }
  | { kind: 'work' }
  | { kind: 'orders' }
  | { kind: 'panel'; panel: string };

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

function tool(key: string, group: Group, label: string, icon: string, color: string): QuickTool {
  return { key, group, label, icon, color };
}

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

const defaultQuickTools = ['management', 'cash', 'delivery'];

function mayUse(key: string, can: QuickToolCapabilities): boolean {
  switch (key) {
    case 'orders':
    case 'transactions':
    case 'notifications':
      return true;
    case 'management':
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
      return !!(can.catalog ?? can.workspace);
    case 'pv_team':
      return !!(can.workspace && (can.work || can.staffPermissions || can.payroll || can.people));
    case 'pv_drivers':
    case 'pv_dashboard':
    case 'pv_coin':
    case 'pv_cash':
    case 'pv_deliveries':
      return !!(can.workspace && can.work);
    default:
      return !!(can.shopManagement ?? can.workspace);
  }
}

export function allowedQuickTools(can: QuickToolCapabilities): QuickTool[] {
  return quickTools
    .filter(({ key }) => mayUse(key, can))
    .map((entry) =>
      entry.key === 'management' && !can.workspace ? { ...entry, label: 'Driver', icon: 'Driver' } : entry,
    );
}

const workspaceTools: Record<string, string> = {
  pv_orders: 'orders',
  pv_phone: 'phone',
  pv_room: 'room',
  pv_reservations: 'reservations',
  pv_menu: 'menu',
  pv_settings: 'data',
  pv_dashboard: 'dashboard',
  pv_coin: 'stock',
  pv_marketing: 'growth',
  pv_cash: 'cash',
  pv_deliveries: 'delivery',
  pv_stories: 'stories',
};

export function quickDestination(key: string): QuickDestination {
  switch (key) {
    case 'management':
      return { kind: 'management' };
    case 'employee_shifts':
      return { kind: 'work' };
    case 'orders':
      return { kind: 'orders' };
    case 'store':
      return { kind: 'management', section: 'pvWorkspace' };
    case 'pv_team':
      return { kind: 'management', section: 'team' };
    case 'pv_drivers':
      return { kind: 'management', section: 'driver' };
  }
  if (!Object.hasOwn(workspaceTools, key)) return { kind: 'panel', panel: key };
  return { kind: 'management', section: 'pvWorkspace', tool: workspaceTools[key] };
}

/** The tools to show: the person's own choice (null for the defaults) and what a store's owner assigned. */
export function selectedQuickTools(
  saved: string[] | null,
  allowed: QuickTool[],
  assigned: string[] = [],
): QuickTool[] {
  const chosen = saved ?? defaultQuickTools;
  return allowed.filter(({ key }) => chosen.includes(key) || assigned.includes(key));
}

export function toggleQuickTool(saved: string[] | null, key: string): string[] {
  return toggleChoice(saved ?? defaultQuickTools, key);
}
