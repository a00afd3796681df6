import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import {
  dropChatMedia,
  forgetMediaUri,
  knownMediaUri,
  loadChatMediaUri,
  type MediaMessage,
} from './mediaPlace';

/** Where a message's photo or voice note can be shown from: "" until it is there. */
export function useMediaUri(message: MediaMessage, origin: string, getToken: GetToken) {
  const { id, attachmentId, mediaType, mediaUrl } = message;
  const place = useReading({
    about: [id, attachmentId, mediaType, mediaUrl, origin, getToken],
    initial: knownMediaUri(id),
    read: (signal) => loadChatMediaUri(message, origin, getToken, signal),
  });
  /** The place that held no picture, and how often another one was asked for. */
  const [undrawn, setUndrawn] = useState('');
  const [attempt, setAttempt] = useState(0);
  const uri = place.value ?? mediaUrl ?? '';

  const failure = place.failure ? 'Allegato non disponibile.' : '';
  return {
    uri,
    attempt,
    error: uri && undrawn === uri ? 'Foto non disponibile.' : failure,
    failToDraw() {
      forgetMediaUri(id);
      setUndrawn(uri);
    },
    async reload() {
      if (undrawn !== '') await dropChatMedia(message);
      setUndrawn('');
      await place.read();
      // Drawn anew only now: before, there is no file.
      setAttempt((count) => count + 1);
    },
  };
}
