import {
  also,
  anything,
  type Check,
  type Checked,
  coordinates,
  exactObject,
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
import { ApiError } from '#/core/requests/apiError';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { viewText } from '#/core/requests/viewRequest';
import { type PersonalProfileView, validatePersonalProfile } from '#/member/accountViews';
import { type MemberView, nothing, pointsAmount, type WalletPage } from '#/member/memberFormat';
import { validateData } from '#/member/memberViews';
import { distanceKm } from '#/shop/directory/search';
import type { Place } from '#/ui/maps/projection';

/** What the administrators can switch off on everybody's home, in the order of their list. */
export const HOME_SECTIONS = [
  'show_stories',
  'show_urgent_feed',
  'show_activity_risk',
  'show_matrix_slots',
  'show_invite_cta',
  'show_quick_actions',
  'show_balance',
  'show_daily_feed',
  'show_reorder',
  'show_stores_map',
  'show_new_signups',
  'show_ad_milestones',
  'show_ads',
  'show_footer',
] as const;

export type HomeSettings = Record<(typeof HOME_SECTIONS)[number], boolean>;

const homeSettings = exactObject(
  Object.fromEntries(HOME_SECTIONS.map((section) => [section, flag])),
) as unknown as Check<HomeSettings>;

/** What nearly every picture's address looks like: the phone's URL parser is slow. */
const plainAddress = /^https:\/\/(?:[a-z0-9]+(?:-[a-z0-9]+)*\.)+[a-z]+(?:\/[\w-]+(?:\.[\w-]+)*)+$/;

/** The address of a picture as the URL standard writes it, or null when it is not one to load from. */
export function safeHomeImage(address: unknown): string | null {
  if (!text(2048)(address)) return null;
  if (plainAddress.test(address)) return address;
  try {
    const url = new URL(address);
    return url.protocol === 'https:' && !url.username && !url.password ? url.href : null;
  } catch {
    return null;
  }
}

const picture: Check<string> = (value): value is string => text()(value) && safeHomeImage(value) === value;

const storePin = object({ id: text(), name: text(), ...coordinates, imageUrl: nullable(picture) });

const newMember = object({
  id: text(),
  firstName: text(),
  city: nullable(text()),
  avatarUrl: nullable(picture),
  createdAt: readableDate,
});

const promo = object({
  id: text(),
  storeId: text(),
  storeName: text(),
  title: text(),
  bonusPoints: nullable(pointsAmount),
  multiplier: nullable(matching(/^\d+(\.\d+)?$/)),
  endsAt: nullable(readableDate),
  followed: nullable(flag),
});

const story = also(
  object({
    id: text(),
    storeId: text(),
    /** True for a photo that the server keeps: it is asked for, and has no address. */
    native: anything,
    contentUrl: text(),
    thumbnailUrl: nullable(picture),
    contentType: oneOf('image', 'video'),
    description: text(),
    durationSeconds: whole(1, 3600),
    createdAt: readableDate,
  }),
  ({ native, contentUrl }) => (native === true ? contentUrl === '' : picture(contentUrl)),
);

const storyGroup = also(
  object({
    storeId: text(),
    name: text(),
    imageUrl: nullable(picture),
    latitude: nullable(coordinates.latitude),
    longitude: nullable(coordinates.longitude),
    hasUnviewed: nullable(flag),
    stories: nullable(list(story, 40)),
  }),
  ({ storeId, stories }) => stories?.every((one) => one.storeId === storeId) ?? true,
);

const homeContent = object({
  snapshotAt: readableDate,
  adsServing: oneOf(false),
  expiring: nothing,
  unavailable: list(text()),
  settings: nullable(homeSettings),
  stores: nullable(list(storePin, 200)),
  community: nullable(list(newMember, 12)),
  promos: nullable(list(promo, 3)),
  stories: nullable(list(storyGroup, 40)),
});

const homeInvite = also(
  object({
    code: nullable(matching(/^[\w.-]{3,64}$/)),
    /** The profile lacks a name or a phone: nobody is invited before. */
    needsProfile: flag,
    name: text(200),
  }),
  ({ code, needsProfile }) => code === null || !needsProfile,
);

const homeScreen = object({ invite: homeInvite, content: homeContent });

export type HomeStorePin = Checked<typeof storePin>;
export type HomeNewMember = Checked<typeof newMember>;
export type HomePromo = Checked<typeof promo>;
export type HomeStory = Checked<typeof story>;
export type HomeStoryGroup = Checked<typeof storyGroup>;
export type HomeContent = Checked<typeof homeContent>;
export type HomeInvite = Checked<typeof homeInvite>;

/** All that the home first shows, in one reply. */
export type HomeScreen = {
  content: HomeContent;
  me: MemberView;
  wallet: WalletPage;
  profile: PersonalProfileView;
  invite: HomeInvite;
};

export function validateHomeContent(body: unknown): HomeContent {
  if (!homeContent(body)) throw new ApiError(502);
  return body;
}

export function validateHomeScreen(body: unknown): HomeScreen {
  if (!homeScreen(body)) throw new ApiError(502);
  const { content, me, wallet, profile, invite } = body as typeof body & Record<string, unknown>;
  return {
    content,
    me: validateData('me', me),
    wallet: validateData('wallet', wallet),
    profile: validatePersonalProfile(profile),
    invite: { code: invite.code, needsProfile: invite.needsProfile, name: invite.name },
  };
}

export function readHomeScreen(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  request?: HttpClient,
): Promise<HomeScreen> {
  return readHomeView('home', validateHomeScreen, origin, getToken, signal, request);
}

/** The content alone, for when the rest can't be had. */
export function readHomeContent(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  request?: HttpClient,
): Promise<HomeContent> {
  return readHomeView('content', validateHomeContent, origin, getToken, signal, request);
}

async function readHomeView<T>(
  view: string,
  validate: (body: unknown) => T,
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  request?: HttpClient,
): Promise<T> {
  const parameters = { view };
  return validate(JSON.parse(await viewText({ origin, path: 'me', parameters, getToken, signal, request })));
}

/** Stores with something new come first, and of those alike the nearer ones, as far as places are known. */
export function storyOrder(groups: readonly HomeStoryGroup[], location?: Place): HomeStoryGroup[] {
  const inRank = (rank: boolean) => groups.filter(({ hasUnviewed }) => (hasUnviewed === true) === rank);
  return [...nearestFirst(inRank(true), location), ...nearestFirst(inRank(false), location)];
}

function nearestFirst(groups: HomeStoryGroup[], location?: Place): HomeStoryGroup[] {
  if (!location) return groups;
  const away = new Map(groups.map((group) => [group, distanceKm(location, group)]));
  return groups.sort((one, other) => {
    const [near, far] = [away.get(one), away.get(other)];
    return near == null || far == null ? 0 : near - far;
  });
}
