import { File, Paths } from 'expo-file-system';
import { ImageManipulator } from 'expo-image-manipulator';
import { launchImageLibraryAsync } from 'expo-image-picker';
import { keystore } from '#dev/testing/keystore';
import { deletePicture, lostPicture, pickPicture } from './pictures';

jest.mock('./secureStorage');
jest.mock('expo-camera', () => ({}));
jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn() }));
jest.mock('expo-image-manipulator', () => ({ ImageManipulator: { manipulate: jest.fn() } }));

/** A file that the picker writes. */
function written(name: string, text = 'JPEG') {
  const file = new File(Paths.cache, 'ImagePicker', name);
  file.parentDirectory.create({ intermediates: true, idempotent: true });
  file.write(text);
  return file;
}

test('of a cropped picture only the one that was asked for stays, until it is deleted', async () => {
  let cut = written('cut.jpeg');
  const pick = (name: string) =>
    jest.mocked(launchImageLibraryAsync).mockImplementationOnce(async () => {
      cut = written('cut.jpeg');
      return { canceled: false, assets: [{ uri: written(name).uri, width: 9, height: 9 }] };
    });
  pick('first.jpeg');
  const first = await pickPicture({ crop: [1, 1] });
  expect([cut.exists, new File(first?.uri ?? '').exists]).toEqual([false, true]);
  pick('second.jpeg');
  const second = await pickPicture({ crop: [1, 1] });
  expect(new File(first?.uri ?? '').exists).toBe(true);
  for (const picture of [first, second]) deletePicture(picture?.uri ?? '');
  expect(new File(first?.uri ?? '').exists).toBe(false);
});

test('a photo taken while the phone had ended the app is there for its place, once', async () => {
  const image = { width: 4000, height: 3000, release() {} };
  jest
    .mocked(ImageManipulator.manipulate)
    .mockReturnValue({ renderAsync: async () => image, release() {} } as never);
  // The disk of tests counts its changes, and knows no time.
  jest.spyOn(Date, 'now').mockReturnValue(0);
  keystore.set('zefo.camera', 'chat 1');
  const { uri } = written('taken.jpeg');
  expect(await lostPicture('chat 2')).toBeNull();
  expect(await lostPicture('chat 1')).toEqual({ uri, width: 4000, height: 3000 });
  expect(await lostPicture('chat 1')).toBeNull();
});
