import { useState } from 'react';
import { prepareJpeg } from '#/core/pictures/fittingJpeg';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { askForPictures, deletePicture, pickPicture } from '#/platform/pictures';
import { useAppPreferences } from '#/ui/AppPreferences';
import {
  AVATAR_MAX_BASE64,
  type AvatarCommand,
  AvatarError,
  avatarMessage,
  readAvatar,
  sendAvatarCommand,
} from '#/ui/avatars/memberPhoto';
import { avatarChanged } from '#/ui/avatars/photoCache';
import { tellElsewhere } from '#/ui/tellElsewhere';

/** The person's own photo as the service has it, and the ways to change it. */
export function useAvatarEditor(origin: string, getToken: GetToken) {
  const { t } = useAppPreferences();
  const photo = useReading({
    about: [origin, getToken],
    read: (signal) => readAvatar(origin, getToken, signal),
    on: onEndedElsewhere,
  });
  /** Why the last change failed. */
  const [outcome, setOutcome] = useState('');
  const [unanswered, setUnanswered] = useState<AvatarCommand>();
  const { busy, run } = useOneAction();

  async function send(command: AvatarCommand, leaving: AbortSignal) {
    setOutcome('');
    try {
      await sendAvatarCommand(origin, getToken, command);
    } catch (error) {
      setUnanswered(error instanceof AvatarError && error.retryable ? command : undefined);
      setOutcome(avatarMessage(error));
      if (leaving.aborted) tellElsewhere(getToken, t, 'Foto profilo', avatarMessage(error));
      return;
    }
    setUnanswered(undefined);
    // It shows also where it can't be read again.
    const avatar = command.action === 'set' ? { revision: 1, base64: command.base64 } : null;
    photo.change((now) => ({ ...now, avatar }));
    avatarChanged();
    await photo.read();
  }

  async function pick(leaving: AbortSignal) {
    setOutcome('');
    const base64 = await chosenPhoto().catch((error) => {
      setOutcome(
        error === refused
          ? 'Permesso negato: consenti l’accesso alle foto nelle impostazioni del telefono.'
          : 'Foto non utilizzabile. Scegline un’altra.',
      );
    });
    if (base64 && !leaving.aborted) await send({ requestKey: newChatKey(), action: 'set', base64 }, leaving);
  }

  return {
    view: photo.value,
    busy: busy || photo.loading,
    message: outcome,
    /** Nobody asked for the photo, which may stand far below what they look at: it is no answer to anything. */
    unread: !busy && !outcome && photo.failure ? apiMessage(photo.failure) : '',
    readAgain: () => void photo.read(),
    pick: () => run(pick),
    remove: () => run((leaving) => send({ requestKey: newChatKey(), action: 'remove' }, leaving)),
    /** Sends once more what got no answer. */
    sendAgain: unanswered && outcome ? () => run((leaving) => send(unanswered, leaving)) : undefined,
  };
}

const refused = new Error('PHOTOS_REFUSED');

/** The photo that the person chooses, small enough to be sent; undefined when they choose none. */
async function chosenPhoto(): Promise<string | undefined> {
  const { granted } = await askForPictures();
  if (!granted) throw refused;
  const picture = await pickPicture({ quality: 0.8, crop: [1, 1] });
  if (!picture) return undefined;
  return prepareJpeg(picture.uri, picture.width, AVATAR_MAX_BASE64).finally(() => deletePicture(picture.uri));
}
