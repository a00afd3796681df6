import {
  type Check,
  type Checked,
  coordinates,
  either,
  flag,
  nullable,
  number,
  object,
  oneOf,
  onlyFields,
  text,
  whole,
} from '#/core/checks/check';
import { instant, record, uuid } from '#/core/checks/personalChecks';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import type { Reading } from '#/core/screen/useReading';
import { readAccountView } from '#/member/accountViews';
import { type DataState, dataState } from '#/member/dataState';

/** Who may see the member's position, the fewest first. */
export const visibilities = ['friends_only', 'friends_of_friends', 'everyone'] as const;
export type Visibility = (typeof visibilities)[number];

const person = { memberId: uuid, name: text(200) };

const shareFields = { isSharing: flag, visibility: oneOf(...visibilities), revision: whole(0) };
const friendFields = { ...person, conversationId: nullable(text()) };
const requestFields = { ...person, requestId: uuid, createdAt: instant };
const playerFields = {
  ...person,
  ...coordinates,
  positionAt: instant,
  relation: oneOf('self', 'friend', 'other'),
  /** One of the two has asked the other to be friends. */
  requestPending: flag,
};
const share = object(shareFields);
const friend = object(friendFields);
const request = object(requestFields);
const player = object(playerFields);
const store = object({ id: either(text(), number()), ...coordinates });

/** Whether the member shares their position, and with whom; a change names the revision that it was made on. */
export type LocationShare = Checked<typeof share>;
export type Friend = Checked<typeof friend>;
export type FriendRequest = Checked<typeof request>;
/** Somebody whose position the member may see; the member is one of them. */
export type Player = Checked<typeof player>;
type SocialStore = {
  id: string;
  name: string;
  latitude: number;
  longitude: number;
  imageUrl: string | null;
};

export type SocialView = {
  accountId: string;
  state: DataState;
  share: LocationShare;
  /** What came in place of a sound share. The one above is then a guess, and must never be written back. */
  shareNote?: string;
  friends: Friend[];
  incoming: FriendRequest[];
  outgoing: FriendRequest[];
  players: Player[];
  stores: SocialStore[];
};

const MOST_ROWS = 200;

function refuse(part: string): never {
  throw new Error(`INVALID_SOCIAL_RESPONSE:${part}`);
}

export function validateSocialView(reply: unknown): SocialView {
  if (!record(reply) || !uuid(reply.accountId)) refuse('account');
  if (!dataState(reply.state)) refuse('state');
  const received = ['friends', 'incoming', 'outgoing', 'players'].map((name) => {
    const rows = reply[name];
    return Array.isArray(rows) ? rows : refuse(name);
  });
  if (reply.state !== 'ready' && received.some((rows) => rows.length > 0)) refuse('notready');
  const [friends, incoming, outgoing, players] = received as [unknown[], unknown[], unknown[], unknown[]];
  return {
    accountId: reply.accountId,
    state: reply.state,
    ...readShare(reply.share),
    friends: sound(friends, friend).map((row) => onlyFields(friendFields, row)),
    incoming: sound(incoming, request).map((row) => onlyFields(requestFields, row)),
    outgoing: sound(outgoing, request).map((row) => onlyFields(requestFields, row)),
    players: sound(players, player).map((row) => onlyFields(playerFields, row)),
    stores: sound(Array.isArray(reply.stores) ? reply.stores : [], store).map(readStore),
  };
}

/** Of the first two hundred, those that can be read. */
function sound<T>(rows: unknown[], check: Check<T>): T[] {
  return rows.slice(0, MOST_ROWS).filter(check);
}

/** A malformed share never hides the friends and the map. */
function readShare(received: unknown): Pick<SocialView, 'share' | 'shareNote'> {
  if (share(received)) return { share: onlyFields(shareFields, received) };
  const { isSharing, visibility, revision } = record(received) ? received : {};
  return {
    share: {
      isSharing: isSharing === true,
      visibility: shareFields.visibility(visibility) ? visibility : 'everyone',
      revision: shareFields.revision(revision) ? revision : 0,
    },
    shareNote: JSON.stringify(received === undefined ? 'assente' : received).slice(0, 140),
  };
}

function readStore(row: Checked<typeof store>): SocialStore {
  const { name, imageUrl } = row as { name?: unknown; imageUrl?: unknown };
  const isPicture = typeof imageUrl === 'string' && imageUrl.length <= 2048 && /^https:\/\//.test(imageUrl);
  return {
    id: String(row.id).slice(0, 100),
    name: String(name ?? '').slice(0, 200),
    latitude: row.latitude,
    longitude: row.longitude,
    imageUrl: isPicture ? imageUrl : null,
  };
}

/** Shows the member's share as it was changed, and reads the view again. */
export const shareChanged =
  ({ change, refresh }: Pick<Reading<SocialView>, 'change' | 'refresh'>) =>
  (now?: Partial<LocationShare>) => {
    if (now) change((view) => ({ ...view, share: { ...view.share, ...now } }));
    return refresh();
  };

export function readSocial(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  request?: HttpClient,
): Promise<SocialView> {
  return readAccountView(origin, getToken, signal, { view: 'social' }, validateSocialView, request, 400_000);
}
