import { useRef, useState } from 'react';
import { fittingJpeg } from '#/core/pictures/fittingJpeg';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { keyKeeper } from '#/core/requests/requestKey';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { deletePicture, pickPicture } from '#/platform/pictures';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import {
  chatError,
  chatList,
  chatMarkRead,
  chatReadError,
  chatSend,
  chatSendPhoto,
  type DriverChatMessage,
} from './driverChat';
import { emitChatRead } from './storeChat';

/** The conversation of a store with one of its drivers, and who looks at it. */
export type DriverTalk = {
  scope: { origin: string; getToken: GetToken; actorId: string };
  merchantId: string;
  side: 'driver' | 'pv';
  driverUserId?: string | null;
};

/** Stands for the words of a photo that came without any. */
export const PHOTO_ONLY = '📷 Foto';

const photoLimits = { width: 1280, qualities: [0.6], most: 520_000 };

/** What is said between a store and a driver, and the sending of more. A screen mounts anew for another talk. */
export function useDriverChat({ scope, merchantId, side, driverUserId }: DriverTalk) {
  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();
  const [text, setText] = useState('');
  const [problem, setProblem] = useState('');
  const [keys] = useState(keyKeeper);
  /** What went out and got no answer: the conversation may show it yet. */
  const unanswered = useRef<Unanswered>(undefined);
  /** The conversation as it was read last; unknown once something has been added since. */
  const newest = useRef<DriverChatMessage[]>(undefined);

  const list = useReading<DriverChatMessage[]>({
    about: [scope.origin, scope.actorId, merchantId, side, driverUserId],
    async read(signal, held) {
      const messages = await chatList(scope, merchantId, side, driverUserId);
      if (signal.aborted) return messages;
      const sent = unanswered.current;
      if (sent && isAmong(messages, sent)) arrived(sent.text);
      newest.current = messages;
      if (messages.some(({ mine, readAt }) => !mine && !readAt)) {
        chatMarkRead(scope, merchantId, side, driverUserId).then(emitChatRead, () => {});
      }
      return held && hasNothingNew(held, messages) ? held : messages;
    },
    every: 15_000,
  });

  /** A message has come to its end. What was chosen for the field meanwhile stays there. */
  function arrived(written: string) {
    unanswered.current = undefined;
    keys.done();
    setProblem('');
    setText((now) => (now === written ? '' : now));
  }

  /** Only words that stay in the field are sent again: the same ones written anew are another message. */
  function write(typed: string) {
    if (typed.trim() !== text.trim()) keys.done();
    setText(typed);
  }

  async function deliver(leaving: AbortSignal, body: string, photo?: string) {
    const sent = { text, body, before: newest.current };
    unanswered.current = undefined;
    const requestKey = keys.keyFor(JSON.stringify([body, photo]));
    const post = () =>
      photo === undefined
        ? chatSend(scope, merchantId, side, body, requestKey, driverUserId)
        : chatSendPhoto(scope, merchantId, side, body, photo, requestKey, driverUserId);
    try {
      await post();
    } catch (failure) {
      unanswered.current = sent;
      throw failure;
    }
    newest.current = undefined;
    arrived(text);
    // What is read counts as seen.
    if (!leaving.aborted) await list.refresh();
  }

  const sending = (step: (leaving: AbortSignal) => Promise<void>) =>
    run(async (leaving) => {
      setProblem('');
      try {
        await step(leaving);
      } catch (failure) {
        const isTooLarge = codeOf(failure) === 'IMAGE_SIZE';
        const said = isTooLarge ? 'Foto troppo grande, scegline una più leggera.' : chatError(failure);
        setProblem(said);
        if (leaving.aborted) tellElsewhere(scope.getToken, t, 'Messaggio non confermato', said);
        // It may have arrived.
        else void list.refresh();
      }
    });

  async function send() {
    const body = text.trim();
    if (body) await sending((leaving) => deliver(leaving, body));
  }

  const sendPhoto = () =>
    sending(async (leaving) => {
      const picture = await pickPicture({ quality: 0.6 });
      if (!picture || leaving.aborted) return;
      const photo = await fittingJpeg(picture, photoLimits).finally(() => deletePicture(picture.uri));
      await deliver(leaving, text.trim() || PHOTO_ONLY, photo);
    });

  return {
    messages: list.value ?? [],
    isEmpty: list.value?.length === 0,
    loading: list.loading && !list.value,
    problem: problem || (list.failure ? chatReadError(list.failure) : ''),
    sending: busy,
    text,
    write,
    send,
    sendPhoto,
  };
}

/** A message, the text of the field that it was made of, and the conversation before it. */
type Unanswered = { body: string; text: string; before?: DriverChatMessage[] };

function isAmong(messages: DriverChatMessage[], { body, before }: Unanswered): boolean {
  const isNew = ({ id }: DriverChatMessage) => before?.every((one) => one.id !== id) === true;
  return messages.some((one) => one.mine && one.body === body && isNew(one));
}

/** Nothing is drawn again as long as nobody has said anything. */
function hasNothingNew(held: DriverChatMessage[], messages: DriverChatMessage[]): boolean {
  return held.length === messages.length && held.at(-1)?.id === messages.at(-1)?.id;
}
