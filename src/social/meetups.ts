/*
 * Checks the reply to the meet-up view and rebuilds it from the fields named here, so that keys
 * nobody listed don't travel on. The reply is first tested as a whole: one bad field in the live
 * meet-up or in a history row refuses it all. After that come the extras that the checks leave
 * alone, kept where they can be read. readMeetup hands this validator to the shared reader of
 * account views.
 */
import {
  also,
  type Checked,
  coordinates,
  flag,
  list,
  maybeText,
  nullable,
  number,
  object,
  oneOf,
  onlyFields,
  optional,
  readable,
  text,
  whole,
} from '#/core/checks/check';
import { instant, uuid } from '#/core/checks/personalChecks';
import type { GetToken } from '#/core/requests/exchange';
import { readAccountView } from '#/member/accountViews';
import { dataState } from '#/member/dataState';
import { offerCosts, offerTypes } from './offers';

const role = oneOf('offerer', 'receiver');
const point = object(coordinates);

const meetupFields = {
  id: uuid,
  role,
  /** Waiting for an answer, or accepted and under way. */
  status: oneOf('pending', 'active'),
  offerType: oneOf(...offerTypes),
  cost: number(),
  otherName: text(200),
  createdAt: instant,
  /** When an offer without an answer ends. */
  expiresAt: nullable(instant),
  startedAt: nullable(instant),
  myDone: flag,
  otherDone: flag,
  conversationId: nullable(text()),
  myPoint: nullable(point),
  otherPoint: nullable(point),
};

/**
 * Rules that join fields. The cost must be the one listed for the type: a coffee passes at 250 and
 * is refused at 400. A pending offer needs expiresAt and no startedAt, an active one the reverse.
 */
const meetup = also(
  object(meetupFields),
  ({ status, offerType, cost, expiresAt, startedAt }) =>
    cost === offerCosts[offerType] &&
    (status === 'pending') === (expiresAt !== null) &&
    (status === 'active') === (startedAt !== null),
);

/** The one meet-up that a member can have at a time. */
export type Meetup = Checked<typeof meetup> & { otherMemberId?: string };

/**
 * Unlike in a live meet-up, the cost isn't compared with offerCosts, so an entry at another price
 * still passes.
 */
const pastFields = {
  id: uuid,
  otherName: text(200),
  offerType: oneOf(...offerTypes),
  cost: number(),
  role,
  status: oneOf('completed', 'rejected', 'cancelled', 'expired'),
  pointsAwarded: nullable(whole()),
  at: instant,
  /** The other one's account: what was with the same person has the same. */
  otherId: optional(uuid),
  conversationId: maybeText,
};
const past = object(pastFields);

/** Of the chat with that person. What can't be read of it is left out. */
const chatFields = {
  lastMessage: text(),
  lastMessageAt: instant,
  unread: whole(0),
  blocked: flag,
  otherMemberId: uuid,
};

export type PastMeetup = Checked<typeof past> & {
  [K in keyof typeof chatFields]?: Checked<(typeof chatFields)[K]>;
};

const viewFields = {
  accountId: uuid,
  state: dataState,
  live: nullable(meetup),
  history: list(past, 50),
};
/**
 * When the state isn't ready, a live meet-up or a single history row is a contradiction and
 * refuses the reply.
 */
const view = also(
  object(viewFields),
  ({ state, live, history }) => state === 'ready' || (live === null && history.length === 0),
);

export type MeetupView = Omit<Checked<typeof view>, 'live' | 'history'> & {
  live: Meetup | null;
  history: PastMeetup[];
};

export function validateMeetupView(reply: unknown): MeetupView {
  if (!view(reply)) throw new Error('INVALID_MEETUP_RESPONSE');
  return {
    ...onlyFields(viewFields, reply),
    live: reply.live && rebuiltMeetup(reply.live),
    history: reply.history.map(rebuiltPast),
  };
}

/**
 * A null point stays null through the &&. otherMemberId is outside the check of a meet-up, so a
 * bad one is dropped without refusing the view.
 */
function rebuiltMeetup(live: Checked<typeof meetup>): Meetup {
  return {
    ...onlyFields(meetupFields, live),
    myPoint: live.myPoint && onlyFields(coordinates, live.myPoint),
    otherPoint: live.otherPoint && onlyFields(coordinates, live.otherPoint),
    ...readable({ otherMemberId: uuid }, live),
  };
}

/**
 * The cut message is spread after chat so that it replaces the long one: 500 characters become the
 * first 300. Without a message the key isn't added.
 */
function rebuiltPast(entry: Checked<typeof past>): PastMeetup {
  const chat = readable(chatFields, entry);
  return {
    ...onlyFields(pastFields, entry),
    ...chat,
    ...(chat.lastMessage !== undefined && { lastMessage: chat.lastMessage.slice(0, 300) }),
  };
}

export function readMeetup(origin: string, getToken: GetToken, signal: AbortSignal): Promise<MeetupView> {
  const parameters = { view: 'meetup' };
  return readAccountView(origin, getToken, signal, parameters, validateMeetupView, undefined, 400_000);
}
