import { createSound, type Sound } from '#/platform/sounds';
import { ageOf } from '../ageOf';

export const chatReceiveGapMs = 3000;

const files = {
  receive: require('../../../assets/sounds/chat-receive.wav') as number,
  send: require('../../../assets/sounds/chat-send.wav') as number,
  invite: require('../../../assets/sounds/chat-invite.wav') as number,
  reaction: require('../../../assets/sounds/reaction-pop.wav') as number,
};

type Name = keyof typeof files;
type Players = Partial<Record<Name, Sound>> & { failure: string };

let players: Players | undefined;
let lastReceivedAt = 0;

const reason = (failure: unknown, otherwise: string) =>
  failure instanceof Error ? failure.message.slice(0, 60) : otherwise;

/** All at once, so that no later sound comes late. Those after a failure stay missing. */
function prepare(): Players {
  const made: Players = { failure: '' };
  try {
    for (const name of Object.keys(files) as Name[]) made[name] = createSound(files[name]);
  } catch (failure) {
    made.failure = reason(failure, 'avvio audio');
  }
  return made;
}

/** Null when the sound started, else a short text that says why it can't. */
function play(name: Name): string | null {
  players ??= prepare();
  const sound = players[name];
  if (!sound) return players.failure || 'lettore assente';
  try {
    sound.play();
    return null;
  } catch (failure) {
    return reason(failure, 'riproduzione');
  }
}

export function chatReceiveDue(last: number, now: number): boolean {
  return ageOf(last, now) >= chatReceiveGapMs;
}

/** A push and the screen that then finds its message ring once. */
export function playChatReceive(): string | null {
  const now = Date.now();
  if (!chatReceiveDue(lastReceivedAt, now)) return null;
  lastReceivedAt = now;
  return play('receive');
}

export const playChatSend = () => play('send');
export const playChatInvite = () => play('invite');
export const playReactionPop = () => play('reaction');
