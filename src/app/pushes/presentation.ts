import { markSystemChaChing, playChaChing } from '#/home/chaChing';
import { playChatReceive } from '#/home/chatSounds';
import { emitMoneyPush, foregroundPresentation, isMoneyPush, levelFromPush } from '#/home/foregroundPushes';
import {
  type ForegroundPresentation,
  type PushData,
  setForegroundPresentation,
} from '#/platform/notifications';
import { silentChannel } from './registration';

/** Decides how a push shows that arrives while the app is on screen, and plays the app's own sounds. */
export function presentPush(data: PushData): ForegroundPresentation {
  const { banner, systemSound, chatSound } = foregroundPresentation(data);
  if (chatSound) playChatReceive();
  if (!isMoneyPush(data)) return { banner, sound: systemSound };

  const level = levelFromPush(data);
  if (level === null) markSystemChaChing();
  else playChaChing([level]);
  emitMoneyPush(level);
  return { banner, sound: level === null && systemSound };
}

setForegroundPresentation(presentPush, silentChannel);
