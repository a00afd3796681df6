import { anything, type Checked, number, object, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { codeOf, errorText } from '#/core/requests/errorText';
import { sentOnceMore } from '#/core/requests/mayBeDone';
import { newChatKey } from '#/core/requests/requestKey';
import { type StoreAccess, storeRequest } from '../../storeRequest';
import { type CampaignDraft, toCampaignInput } from './campaign';

/** The store whose campaigns they are, and who acts for it. */
export type MarketingContext = StoreAccess;

export type CampaignStatus = 'active' | 'paused' | 'completed' | 'draft' | 'cancelled';

const campaignSummary = object({
  id: text(undefined, 1),
  name: text(),
  /** One of `CampaignStatus`, as far as this version knows. */
  status: text(),
  pricingModel: text(),
  objective: text(),
  createdAt: text(),
  /** In hundredths of a coin, as decimal digits; anything else counts as none. */
  budgetSpentMinor: anything,
  budgetTotalMinor: anything,
  impressions: number(0),
  clicks: number(0),
  conversions: number(0),
});

export type CampaignSummary = Checked<typeof campaignSummary>;

/** The key by which the service knows a creation or a copy that is sent again. */
export const newRequestKey = newChatKey;

/** The reply as it comes. */
export function readCampaigns(ctx: MarketingContext, signal?: AbortSignal): Promise<unknown> {
  return storeRequest(ctx, 'campaigns', { limit: 50 }, signal);
}

/** The campaigns of a reply that can be shown, newest first. */
export function newestCampaigns(reply: unknown): CampaignSummary[] {
  const items = (reply as { items?: unknown } | null)?.items ?? 'missing';
  return soundRows(items, campaignSummary).sort(({ createdAt: one }, { createdAt: other }) =>
    one === other ? 0 : one < other ? 1 : -1,
  );
}

/** The new campaign is a draft until somebody activates it. */
export async function createCampaign(
  ctx: MarketingContext,
  draft: CampaignDraft,
  requestKey: string,
): Promise<void> {
  const campaign = toCampaignInput(draft);
  await sentOnceMore(() => storeRequest(ctx, 'campaignCreate', { requestKey, campaign }));
}

export async function setCampaignStatus(
  ctx: MarketingContext,
  campaignId: string,
  status: CampaignStatus,
): Promise<void> {
  await storeRequest(ctx, 'campaignStatus', { campaignId, status });
}

export async function duplicateCampaign(
  ctx: MarketingContext,
  campaignId: string,
  requestKey: string,
): Promise<void> {
  await storeRequest(ctx, 'campaignDuplicate', { campaignId, requestKey });
}

export async function deleteCampaign(ctx: MarketingContext, campaignId: string): Promise<void> {
  await storeRequest(ctx, 'campaignDelete', { campaignId });
}

const errorTexts = {
  CAMPAIGN_STORE_NOT_REVIEWED:
    'Il negozio deve essere approvato su ZEFO prima di mandare in onda una campagna.',
  CAMPAIGN_BUDGET_EXHAUSTED: 'Budget esaurito: aumenta il budget (duplica la campagna) per riattivarla.',
  CAMPAIGN_WRITE_NOT_READY: 'Le campagne non sono ancora abilitate su questo server.',
  CAMPAIGN_NOT_FOUND: "Campagna non trovata: aggiorna l'elenco.",
  SHOP_FORBIDDEN: 'Non hai accesso alle campagne di questo PV.',
  INVALID_CAMPAIGN: 'Dati della campagna non validi: controlla i campi.',
};

const unknownFailure = 'Operazione non confermata. Riprova tra poco.';

export function campaignErrorMessage(error: unknown, otherwise = unknownFailure): string {
  const code = codeOf(error);
  // What the phone itself says of a lost connection is no code, and in no language of the app.
  const isCode = /^[A-Z\d_]+$/.test(code);
  return errorText(error, errorTexts, isCode ? `${otherwise} (${code})` : otherwise);
}
