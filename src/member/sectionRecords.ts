import {
  also,
  type Checked,
  coordinates,
  flag,
  list,
  matching,
  maybe,
  nullable,
  object,
  oneOf,
  optional,
  text,
  whole,
} from '#/core/checks/check';
import { instant } from '#/core/checks/personalChecks';
import { cashUuid } from '#/core/requests/commands';
import { isHttpsUrl } from '#/core/requests/httpsUrl';
import { dataState } from './dataState';

export const sectionId = matching(/^[A-Za-z0-9_-]{1,128}$/);
export const threadVersion = matching(/^[0-9a-f]{32}$/);

const address = nullable(also(text(2048), isHttpsUrl));

/** Only a section that is ready has anything to show. */
const isEmptyUnlessReady = ({ state, items }: { state: string; items: unknown[] }) =>
  state === 'ready' || items.length === 0;

const conversation = object({
  id: sectionId,
  title: text(),
  /** "direct" is one between two members. */
  kind: text(),
  imageUrl: address,
  otherMemberId: nullable(sectionId),
  lastMessage: text(),
  at: nullable(instant),
  unread: whole(0, 500),
  muted: optional(flag),
});

export const chatList = also(
  object({ state: dataState, exportedAt: nullable(instant), items: list(conversation, 50) }),
  isEmptyUnlessReady,
);

const message = object({
  id: sectionId,
  content: text(),
  senderName: text(),
  mine: flag,
  readByOther: optional(flag),
  at: instant,
  mediaType: nullable(text()),
  mediaUrl: optional(address),
  senderAvatar: optional(address),
  attachmentId: maybe(sectionId),
  audioDurationSeconds: maybe(whole(1, 86_400)),
  unread: optional(flag),
  forwarded: optional(flag),
  deleted: optional(flag),
  mentionsMe: optional(flag),
  senderMemberId: optional(cashUuid),
  replyTo: optional(
    nullable(object({ id: sectionId, senderName: text(), content: text(200), mediaType: nullable(text()) })),
  ),
  reactions: optional(list(object({ key: text(20), count: whole(1, 100_000), mine: flag }), 12)),
});

/** Whether the other member of a direct conversation is there, and when they last were. */
const peer = object({ online: flag, lastSeenAt: nullable(instant) });

/** A page of a conversation, the oldest message first. */
export const chatThread = also(
  object({
    state: dataState,
    version: optional(threadVersion),
    title: nullable(text()),
    participants: optional(whole(0, 1000)),
    avatarUrl: optional(address),
    /** Leads to the page of older messages. */
    nextCursor: nullable(sectionId),
    items: list(message, 100),
    peer: optional(peer),
  }),
  isEmptyUnlessReady,
);

/** The thread still is what the one who asks holds of it. */
export const unchangedThread = object({
  state: oneOf('ready'),
  unchanged: oneOf(true),
  version: threadVersion,
  peer: optional(peer),
});

const placedMember = object({
  id: sectionId,
  name: text(),
  avatarUrl: address,
  ...coordinates,
  level: whole(0),
  self: flag,
});

export const networkMap = also(
  object({
    state: dataState,
    members: list(placedMember, 3905),
    stores: list(object({ id: sectionId, name: text(), ...coordinates }), 200),
    exportedAt: nullable(instant),
  }),
  ({ state, members, stores }) => state === 'ready' || members.length + stores.length === 0,
);

export const topStores = also(
  object({
    state: dataState,
    items: list(
      object({ id: sectionId, name: text(), imageUrl: address, volumeMinor: matching(/^\d+$/) }),
      10,
    ),
    /** How many orders the volumes were counted over. */
    orderWindow: nullable(whole(0, 1000)),
    exportedAt: nullable(instant),
  }),
  isEmptyUnlessReady,
);

const creditedPoints = matching(/^\d{1,15}$/);

export const invitedPeople = also(
  object({
    state: dataState,
    items: list(object({ id: sectionId, name: text(200), earned: creditedPoints }), 100),
    /** May be more than are listed. */
    invitedTotal: whole(0),
    totalFromSales: creditedPoints,
  }),
  isEmptyUnlessReady,
);

export type ChatListSection = Checked<typeof chatList>;
export type ChatConversation = ChatListSection['items'][number];
export type ChatMessage = Checked<typeof message>;
export type ChatThread = Checked<typeof chatThread> & {
  /** Nothing of the thread but its `version` and `peer` was sent: it is the one already held. */
  unchanged?: true;
};
export type NetworkMapSection = Checked<typeof networkMap>;
export type TopPvSection = Checked<typeof topStores>;
export type ReferralSection = Checked<typeof invitedPeople>;
