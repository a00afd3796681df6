/*
 * Opens the gallery at the second of two photos, draws it again with only the first, and expects
 * the counter to stay at "2 di 2".
 */
import { render, screen } from '@testing-library/react-native';
import type { ChatMessage } from '#/member/sectionRecords';
import { PhotoGallery } from './PhotoGallery';

// A promise that never settles keeps the gallery on its spinner, so no photo is drawn.
jest.mock('./mediaPlace', () => ({ loadChatMediaUri: () => new Promise(() => {}) }));

test('leafs through the photos of its opening, also when one is deleted below', () => {
  const photos = ['one', 'two'].map((id) => ({ id, mediaType: 'image' }) as ChatMessage);
  const show = (shown: ChatMessage[]) => (
    <PhotoGallery
      getToken={async () => ''}
      onClose={() => {}}
      origin="https://a.bc"
      photos={shown}
      startId="two"
    />
  );
  render(show(photos));
  screen.rerender(show(photos.slice(0, 1)));
  screen.getByText('2 di 2');
});
