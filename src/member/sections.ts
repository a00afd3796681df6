import { type Check, whole } from '#/core/checks/check';
import { ApiError } from '#/core/requests/apiError';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { viewText } from '#/core/requests/viewRequest';
import { type Leaderboard, type NetworkActivity, validateProgress } from './progress';
import {
  type ChatListSection,
  type ChatThread,
  chatList,
  chatThread,
  invitedPeople,
  type NetworkMapSection,
  networkMap,
  type ReferralSection,
  sectionId,
  type TopPvSection,
  threadVersion,
  topStores,
  unchangedThread,
} from './sectionRecords';

/** What each view of the network dashboard answers with. */
type Sections = {
  activity: NetworkActivity;
  leaderboard: Leaderboard;
  chat: ChatListSection;
  thread: ChatThread;
  map: NetworkMapSection;
  topPV: TopPvSection;
  referral: ReferralSection;
};
export type NetworkView = keyof Sections;
export type NetworkSection = Sections[NetworkView];

/** Each gives the section, or fails. */
const readers: { [View in NetworkView]: (body: unknown) => Sections[View] } = {
  activity: (body) => validateProgress('activity', body),
  leaderboard: (body) => validateProgress('leaderboard', body),
  chat: accepted(chatList),
  thread,
  map: accepted(networkMap),
  topPV: accepted(topStores),
  referral: accepted(invitedPeople),
};

function accepted<T>(check: Check<T>) {
  return (body: unknown): T => {
    if (!check(body)) throw new ApiError(502);
    return body;
  };
}

function thread(body: unknown): ChatThread {
  const isUnchanged = (body as { unchanged?: unknown } | null)?.unchanged === true;
  if (!isUnchanged) return accepted(chatThread)(body);
  const { state, unchanged, version, peer } = accepted(unchangedThread)(body);
  return { state, title: null, items: [], nextCursor: null, unchanged, version, ...(peer && { peer }) };
}

/** The section in a reply, taken whole or not at all. */
export function validateNetworkSection<View extends NetworkView>(view: View, body: unknown): Sections[View] {
  try {
    return readers[view](body);
  } catch {
    throw new ApiError(502);
  }
}

type SectionSearch = {
  query?: string;
  /** Where the leaderboard's next page starts. */
  afterRank?: number;
};

type Asked = {
  view: NetworkView;
  conversationId?: string | null;
  beforeId?: string | null;
  search?: SectionSearch | null;
  known?: string | null;
};

const longestQuery = 100;
const placeInRanking = whole(1, 100_000);

/** A thread is asked for its latest page, an older one, the messages with some words, or whether it changed. */
function canBeAsked({ view, conversationId, beforeId, search, known }: Asked): boolean {
  if (!Object.hasOwn(readers, view)) return false;
  const query = search?.query ?? '';
  const { afterRank } = search ?? {};
  if (query.length > longestQuery) return false;
  if (view !== 'thread') {
    if (conversationId != null || beforeId != null || known != null) return false;
    if (search && view !== 'leaderboard') return false;
    return afterRank === undefined || (placeInRanking(afterRank) && query.trim() !== '');
  }
  const forms = [beforeId, search, known].filter((form) => form != null);
  if (!sectionId(conversationId) || forms.length > 1) return false;
  if (search) return query.trim().length >= 2 && afterRank === undefined;
  return (beforeId == null || sectionId(beforeId)) && (known == null || threadVersion(known));
}

/** Reads one section of the member's network dashboard. */
export async function readNetworkSection<View extends NetworkView>(
  origin: string,
  getToken: GetToken,
  view: View,
  signal: AbortSignal,
  conversationId?: string | null,
  beforeId?: string | null,
  request?: HttpClient,
  search?: SectionSearch | null,
  known?: string | null,
): Promise<Sections[View]> {
  if (!canBeAsked({ view, conversationId, beforeId, search, known })) throw new ApiError(400);
  const text = await viewText({
    origin,
    path: 'network-dashboard',
    parameters: {
      view,
      query: search?.query?.trim() || null,
      afterRank: search?.afterRank?.toString(),
      conversationId,
      beforeId,
      known,
    },
    // An account without a token is one that is about to change: the reading counts as given up.
    getToken: async () => (await getToken()) || Promise.reject(new ApiError(408)),
    // The phone keeps answers on its disk unless told otherwise: no place for anybody's chats.
    headers: { 'Cache-Control': 'no-store' },
    signal,
    request,
  });
  return validateNetworkSection(view, JSON.parse(text));
}
