import { playChatReceive } from '#/core/pushes/chatSounds';
import {
  emitMoneyPush,
  foregroundPresentation,
  isMoneyPush,
  levelFromPush,
} from '#/core/pushes/foregroundPushes';
import { markSystemChaChing, playChaChing } from '#/home/chaChing';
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
