import { changeEvent } from '../screen/changeEvent';

/** What a push carries; every value of it is a text. */
export type PushData = Record<string, unknown>;

export type PushPresentation = {
  /** Show it as a banner and in the system's list. */
  banner: boolean;
  systemSound: boolean;
  /** The app's own sound of an arriving message, in place of the system's. */
  chatSound: boolean;
};

const chatPush = changeEvent<[conversationId: string]>();
const moneyPush = changeEvent<[level: number | null]>();

/** A message arrived in a conversation. */
export const onChatPush = chatPush.on;
export const emitChatPush = chatPush.emit;

export const chatPushKinds = ['network_chat_message'];

/** The member's network earned coins, at a level of it when the push says which. */
export function onMoneyPush(listener: (level: number | null) => void): () => void {
  return moneyPush.on((level) => {
    try {
      listener(level);
    } catch {
      // The others still hear of it.
    }
  });
}

export function emitMoneyPush(level: number | null = null): void {
  moneyPush.emit(level);
}

/** The conversation on screen; "" for none. */
let openChat = '';

export function setOpenChat(conversationId: string): void {
  openChat = conversationId;
}

const isChatPush = (data?: PushData) => chatPushKinds.includes(String(data?.kind));

export function isChatPushVisibleNow(data?: PushData): boolean {
  return isChatPush(data) && openChat !== '' && data?.conversationId === openChat;
}

/** How a push is shown that arrives while the app is on screen. */
export function foregroundPresentation(data?: PushData): PushPresentation {
  if (isChatPushVisibleNow(data)) return { banner: false, systemSound: false, chatSound: false };
  const chat = isChatPush(data);
  const heard = data?.silent !== '1';
  return { banner: true, systemSound: heard && !chat, chatSound: heard && chat };
}

export function isMoneyPush(data?: PushData): boolean {
  return data?.money === 'network' && data.silent !== '1';
}

/** The level of the network that earned, from 1 to 5, or null. */
export function levelFromPush(data?: PushData): number | null {
  const level = Number(data?.level);
  return data?.money === 'network' && Number.isInteger(level) && level >= 1 && level <= 5 ? level : null;
}
