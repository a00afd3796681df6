import { inOrder } from '#/core/kept/inOrder';
import type { GetToken } from '#/core/requests/exchange';
import { readChatAttachment } from '#/member/chatClient';
import type { ChatMessage } from '#/member/sectionRecords';
import { fileAddress, fileSize, remove, writeBase64 } from '#/platform/files';
import { chatMediaFile } from '../mediaFile';

export type MediaMessage = Pick<ChatMessage, 'id' | 'mediaType' | 'attachmentId' | 'mediaUrl'>;

/** Where the media shown since the app started lie on the phone, by message. */
const places = new Map<string, string>();

/** The address of a message's photo or voice note that was loaded before. */
export function knownMediaUri(messageId: string): string | undefined {
  return places.get(messageId);
}

/** The next load looks at the phone's files again. */
export function forgetMediaUri(messageId: string): void {
  places.delete(messageId);
}

/** The next load asks the circuit again: what lies on the phone can't be drawn. */
export async function dropChatMedia({ id, mediaType }: MediaMessage): Promise<void> {
  forgetMediaUri(id);
  const file = chatMediaFile('cache', id, mediaType);
  if (file) await remove(file).catch(() => {});
}

/** The address under which an image or a player finds the message's photo or voice note. */
export async function loadChatMediaUri(
  message: MediaMessage,
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
): Promise<string> {
  const { id, mediaType, attachmentId, mediaUrl } = message;
  const known = places.get(id);
  if (known) return known;
  if (!attachmentId) {
    if (mediaUrl) return mediaUrl;
    throw new Error('MEDIA_UNAVAILABLE');
  }
  const file = chatMediaFile('cache', id, mediaType);
  if (!file) throw new Error('CACHE_UNAVAILABLE');
  if (!(await fileSize(file))) {
    const { mimeType, base64 } = await readChatAttachment(origin, getToken, id, signal);
    if (mimeType !== (mediaType === 'image' ? 'image/jpeg' : 'audio/mp4')) throw new Error('MEDIA_INVALID');
    // A bubble and the viewer may fetch the same photo: half of one's file must not become the other's.
    await inOrder(file, () => writeBase64(file, base64));
  }
  const place = await fileAddress(file);
  places.set(id, place);
  return place;
}
