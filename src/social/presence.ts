import { useEffect } from 'react';
import { AppState } from 'react-native';
import { ageOf } from '#/core/ageOf';
import { positionNow, positionTimeout } from '#/core/position';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { sentOnceMore } from '#/core/requests/mayBeDone';
import { newChatKey } from '#/core/requests/requestKey';
import { changeEvent } from '#/core/screen/changeEvent';
import { askForLocation, locationPermission } from '#/platform/location';
import { distanceMeters, type Place } from './distance';
import { type SocialAnswer, type SocialCommand, SocialError, sendSocialCommand } from './socialCommands';
import { type LocationShare, readSocial, type Visibility } from './socialView';

export const PRESENCE_TICK_MS = 30_000;
/** A position is sent again after this time though nobody has moved. */
export const PRESENCE_HEARTBEAT_MS = 120_000;
export const PRESENCE_MIN_MOVE_M = 50;
/** How long a setting that says "off" is believed. */
export const PRESENCE_OFF_RECHECK_MS = 300_000;
const POSITION_MS = 10_000;

/** What a presence needs of the world. */
type Surroundings = {
  key(): string;
  now(): number;
  /** Null without the permission, unless the member may be asked for it. */
  position(ask: boolean): Promise<Place | null>;
  /** Null when the setting can't be trusted. */
  read(): Promise<LocationShare | null>;
  send(command: SocialCommand): Promise<SocialAnswer>;
};

export type Presence = {
  /** Called after every change that the service has taken. */
  subscribe(listener: () => void): () => void;
  set(isSharing: boolean, visibility?: Visibility): Promise<void>;
  /** Sends the position if that is due; true when it did. Never asks for a permission. */
  tick(): Promise<boolean>;
};

/** The one who changes the sharing of a member's position and sends it: one thing after another. */
export function createPresence({ key, now, position, read, send }: Surroundings): Presence {
  const written = changeEvent();
  let share: LocationShare | null = null;
  let readAt = 0;
  let sent: (Place & { at: number }) | null = null;
  let last: Promise<unknown> = Promise.resolve();

  function queued<T>(operation: () => Promise<T>): Promise<T> {
    const next = last.then(operation, operation);
    last = next;
    return next;
  }

  async function refresh() {
    share = await read();
    readAt = now();
  }

  async function write(
    held: LocationShare,
    isSharing: boolean,
    visibility?: Visibility,
    at?: Place | null,
    deliver = send,
  ) {
    // Until the service has answered nobody knows what holds there.
    share = null;
    const answer = await deliver({
      requestKey: key(),
      action: 'setLocation',
      isSharing,
      expectedRevision: held.revision,
      ...(visibility && { visibility }),
      ...(at && { latitude: at.latitude, longitude: at.longitude }),
    });
    if (typeof answer.revision === 'number') {
      share = { isSharing, visibility: visibility ?? held.visibility, revision: answer.revision };
    }
    sent = at ? { ...at, at: now() } : null;
    written.emit();
  }

  async function set(isSharing: boolean, visibility?: Visibility) {
    const at = isSharing ? await position(true) : null;
    await refresh();
    if (!share) throw new Error('PERSONAL_SOCIAL_UNAVAILABLE');
    // What fails at a tick is sent at the next one: whoever presses meanwhile would wait for it twice.
    await write(share, isSharing, visibility, at, (command) => sentOnceMore(() => send(command)));
  }

  async function tick() {
    if (!share || (!share.isSharing && ageOf(readAt, now()) >= PRESENCE_OFF_RECHECK_MS)) await refresh();
    if (!share?.isSharing) return false;
    const at = await position(false);
    if (!at || (sent && isStill(sent, at, now()))) return false;
    await write(share, true, undefined, at);
    return true;
  }

  return {
    subscribe: written.on,
    set: (isSharing, visibility) => queued(() => set(isSharing, visibility)),
    tick: () => queued(tick),
  };
}

function isStill(sent: Place & { at: number }, at: Place, now: number): boolean {
  return ageOf(sent.at, now) < PRESENCE_HEARTBEAT_MS && distanceMeters(sent, at) < PRESENCE_MIN_MOVE_M;
}

async function phonePosition(ask: boolean): Promise<Place | null> {
  const { granted } = await (ask ? askForLocation() : locationPermission());
  if (!granted && ask) throw new SocialError('PERMISSION');
  if (!granted) return null;
  const found = positionNow({ longest: POSITION_MS, silent: !ask }).catch((failure) => {
    throw new SocialError(codeOf(failure) === positionTimeout ? 'TIMEOUT' : 'NO_POSITION');
  });
  const { latitude, longitude } = await found;
  return { latitude, longitude };
}

type Known = { presence: Presence; account: { getToken: GetToken } };

const presences = new Map<string, Known>();

/** The presence of one person, for as long as the app runs; it uses the newest `getToken`. */
export function presenceFor(origin: string, id: string, getToken: GetToken): Presence {
  const key = `${origin}|${id}`;
  const known = presences.get(key) ?? livePresence(origin, getToken);
  known.account.getToken = getToken;
  presences.set(key, known);
  return known.presence;
}

function livePresence(origin: string, first: GetToken): Known {
  const account = { getToken: first };
  const presence = createPresence({
    key: newChatKey,
    now: Date.now,
    position: phonePosition,
    async read() {
      const view = await readSocial(origin, account.getToken, new AbortController().signal);
      return view.state === 'ready' && view.shareNote === undefined ? view.share : null;
    },
    send: (command) => sendSocialCommand(origin, account.getToken, command),
  });
  return { presence, account };
}

/** Keeps the shared position up to date while the app is on screen and somebody is signed in. */
export function usePresenceSharing(origin?: string, identity?: string, getToken?: GetToken): void {
  useEffect(() => {
    if (!origin || !identity || !getToken) return;
    const presence = presenceFor(origin, identity, getToken);
    // What failed is tried again at the next tick.
    const tick = () => void (AppState.currentState === 'active' && presence.tick().catch(() => {}));
    tick();
    const timer = setInterval(tick, PRESENCE_TICK_MS);
    const subscription = AppState.addEventListener('change', tick);
    return () => {
      clearInterval(timer);
      subscription.remove();
    };
  }, [origin, identity, getToken]);
}
