import { deletePicture, encodeJpeg } from '#/platform/pictures';
import { fittingJpeg } from './fittingJpeg';

jest.mock('#/platform/pictures');

test('takes the first quality that fits, scales only what is too wide, and leaves no file behind', async () => {
  jest.mocked(encodeJpeg).mockImplementation(async (_, { quality, width }) => {
    return { uri: `file:///${quality}`, width: 0, height: 0, base64: 'x'.repeat(quality * (width ?? 600)) };
  });
  const limits = { width: 512, qualities: [0.75, 0.5, 0.25], most: 300 };
  await expect(fittingJpeg({ uri: 'file:///a', width: 513 }, limits)).resolves.toHaveLength(256);
  await expect(fittingJpeg({ uri: 'file:///a', width: 512 }, limits)).resolves.toHaveLength(300);
  await expect(fittingJpeg({ uri: 'file:///a', width: 9 }, { ...limits, most: 9 })).rejects.toThrow(
    'IMAGE_SIZE',
  );
  expect(jest.mocked(deletePicture)).toHaveBeenCalledTimes(7);
});
