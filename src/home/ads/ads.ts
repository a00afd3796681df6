import {
  type Checked,
  flag,
  list,
  matching,
  nullable,
  object,
  oneOf,
  readableDate,
  text,
  whole,
} from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';
import { codeOf, errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';

/** How long each ad stays before the next one comes. */
export const AD_DURATION_MS = 8000;

export const AD_INTERACTIONS = [
  'impression',
  'click',
  'like',
  'comment',
  'save',
  'share',
  'not_interested',
] as const;

export type AdInteraction = (typeof AD_INTERACTIONS)[number];

const picture = matching(/^(?=.{0,2048}$)https:\/\/[^\s/@]+\//s);

/** What the member's interactions change. */
const standing = {
  campaignId: cashUuid,
  likes: whole(0),
  comments: whole(0),
  shares: whole(0),
  liked: flag,
  saved: flag,
};

const adState = object(standing);

export type AdState = Checked<typeof adState>;

const homeAd = object({
  ...standing,
  storeId: text(undefined, 1),
  storeName: text(),
  logoUrl: nullable(picture),
  title: text(),
  description: text(),
  mediaUrl: nullable(picture),
  contentType: oneOf('image', 'video'),
  isNew: flag,
});

export type HomeAd = Checked<typeof homeAd>;

const homeAdsPage = object({ snapshotAt: readableDate, ads: list(homeAd, 20) });

export type HomeAdsPage = Checked<typeof homeAdsPage>;

export const validHomeAdsPage = homeAdsPage;

const adComment = object({ id: text(), name: text(), text: text(), createdAt: text(), mine: flag });

export type AdComment = Checked<typeof adComment>;

export const validAdComments = object({ comments: list(adComment, 50) });

export type AdPosition = { latitude: number; longitude: number };

/** To some hundred metres: as near as an ad needs to know. */
export const roundedPosition = ({ latitude, longitude }: AdPosition): AdPosition => ({
  latitude: Math.round(latitude * 1000) / 1000,
  longitude: Math.round(longitude * 1000) / 1000,
});

export async function readHomeAds(
  origin: string,
  getToken: GetToken,
  actorId: string,
  location?: AdPosition,
): Promise<HomeAdsPage> {
  const question = { action: 'homeAds', ...(location && roundedPosition(location)) };
  const page = await shopRequest(origin, getToken, question, actorId);
  if (!validHomeAdsPage(page)) throw new Error('INVALID_HOME_ADS');
  return page;
}

/** Who acts on an ad: the origin, their token and their account at the shop. */
export type AdAccess = readonly [origin: string, getToken: GetToken, actorId: string];

export async function sendAdInteraction(
  [origin, getToken, actorId]: AdAccess,
  campaignId: string,
  type: AdInteraction,
  extra?: { on?: boolean; commentText?: string },
): Promise<AdState> {
  const command = { action: 'adInteraction', campaignId, type, ...extra };
  const state = await shopRequest(origin, getToken, command, actorId);
  if (!adState(state) || state.campaignId !== campaignId) throw new Error('INVALID_HOME_ADS');
  return state;
}

export async function readAdComments(
  origin: string,
  getToken: GetToken,
  actorId: string,
  campaignId: string,
): Promise<AdComment[]> {
  const reply = await shopRequest(origin, getToken, { action: 'adComments', campaignId }, actorId);
  if (!validAdComments(reply)) throw new Error('INVALID_HOME_ADS');
  return reply.comments;
}

/** After the last ad comes the first. */
export function nextAdIndex(index: number, count: number): number {
  return count > 0 ? (index + 1) % count : 0;
}

export function applyAdState(ads: readonly HomeAd[], state: AdState): HomeAd[] {
  const { campaignId, likes, comments, shares, liked, saved } = state;
  return ads.map((ad) =>
    ad.campaignId === campaignId ? { ...ad, likes, comments, shares, liked, saved } : ad,
  );
}

export function withoutAd(ads: readonly HomeAd[], campaignId: string): HomeAd[] {
  return ads.filter((ad) => ad.campaignId !== campaignId);
}

const texts: Record<string, string> = {
  AD_NOT_FOUND: 'Questa pubblicità non è più disponibile.',
  RESULT_UNKNOWN: 'Connessione interrotta: riprova.',
};

/** Null while the ads are switched off: then a failure is no news. */
export function adErrorMessage(error: unknown): string | null {
  if (codeOf(error) === 'ADS_NOT_ACTIVE') return null;
  return errorText(error, texts, 'Operazione non riuscita. Riprova.');
}
