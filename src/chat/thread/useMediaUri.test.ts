/*
 * Follows one photo through the hook: its first file can't be drawn, the failure is reported, and
 * the reload must replace the cached file.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { readChatAttachment } from '#/member/chatClient';
import { readBase64 } from '#/platform/files';
import { useMediaUri } from './useMediaUri';

jest.mock('#/platform/files');
jest.mock('#/member/chatClient', () => ({
  ...jest.requireActual('#/member/chatClient'),
  readChatAttachment: jest.fn(),
}));

test('a photo that can’t be drawn is fetched again', async () => {
  const answers = ['AAAA', '/9j/'].map((base64) => ({ messageId: 'one', mimeType: 'image/jpeg', base64 }));
  // Queued in order: the first reading gets AAAA and the one after the reload /9j/, so the content
  // found at the end tells which answer the file holds.
  for (const answer of answers) jest.mocked(readChatAttachment).mockResolvedValueOnce(answer as never);
  const message = { id: 'one', mediaType: 'image', attachmentId: 'a', mediaUrl: null } as const;
  const getToken = async () => '';
  const { result } = renderHook(() => useMediaUri(message, 'https://a.bc', getToken));
  await waitFor(() => expect(result.current.uri).not.toBe(''));
  act(() => result.current.failToDraw());
  expect(result.current.error).toBe('Foto non disponibile.');
  // The attempt is counted only after the new reading, so this must be awaited before 1 can be
  // expected.
  await act(() => result.current.reload());
  expect(result.current).toMatchObject({ error: '', attempt: 1 });
  await expect(readBase64('cache/zefo-chat-media/one.jpg')).resolves.toBe('/9j/');
});
