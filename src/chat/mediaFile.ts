import { chatId } from '#/member/chatClient';
import type { FilePath } from '#/platform/filePath';

const endings: Record<string, string> = { image: 'jpg', audio: 'm4a' };

/** Where a message's photo or voice note lies below the cache folder; null when there can't be one. */
export function chatMediaFile(
  cacheDirectory: 'cache' | '',
  messageId: string,
  mediaType: string | null,
): FilePath | null {
  const ending = Object.hasOwn(endings, mediaType ?? '') && endings[mediaType as string];
  if (!cacheDirectory || !chatId(messageId) || !ending) return null;
  return `${cacheDirectory}/zefo-chat-media/${messageId}.${ending}`;
}
