import { object, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { createAdminApi } from '#/core/requests/adminApi';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import type { AdminArea } from './catalogue';

export type AdminAttentionItem = {
  key: string;
  label: string;
  detail: string;
  severity: string;
  priorityScore: number;
  count: number;
  actionLabel: string;
  /** The tool that deals with it. */
  target: string;
};

type TopPriority = {
  target: string;
  label: string;
  detail: string;
  actionLabel?: string;
  impactLabel?: string;
  count: number;
};

/** How the circuit stands: what waits for an administrator, most urgent first. The service may leave parts out. */
export type AdminOverview = {
  attentionAreas?: number;
  highPriorityAreas?: number;
  priorityIndex?: number;
  approvedPV?: number;
  players?: number;
  openSupport?: number;
  attention?: AdminAttentionItem[];
  topPriority?: TopPriority | null;
  updatedAt?: string;
};

export async function readOverview(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
): Promise<AdminOverview> {
  const api = createAdminApi(origin, getToken, '/api/mobile/v1/admin-reads');
  signal.addEventListener('abort', api.close);
  return overviewIn(await api.call({ action: 'overview' }));
}

const attentionItem = object({ key: text(), label: text(), target: text() });

/** The badges of the whole console stand on it: an entry that can't be read must not take that down. */
export function overviewIn(reply: unknown): AdminOverview {
  const overview = (reply ?? {}) as AdminOverview;
  return { ...overview, attention: soundRows(overview.attention, attentionItem) as AdminAttentionItem[] };
}

export const overviewMessage = (failure: unknown) =>
  errorText(
    failure,
    { ADMIN_READ_DISABLED: 'Riepilogo non ancora disponibile.' },
    'Riepilogo non disponibile. Riprova.',
  );

/** What waits in each area, and behind each tool; nothing where there is no entry. */
export type AdminBadges = {
  area: Partial<Record<AdminArea, number>>;
  item: Record<string, number>;
};

export function adminBadges(overview?: AdminOverview | null): AdminBadges {
  if (!overview) return { area: {}, item: {} };
  const coins = overview.attention?.find(({ key }) => key === 'coins');
  return {
    area: { operations: overview.attentionAreas ?? 0 },
    item: { st_support: overview.openSupport ?? 0, st_coins: coins?.count ?? 0 },
  };
}
