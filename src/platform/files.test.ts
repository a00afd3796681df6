import { File } from 'expo-file-system';
import type { FilePath } from './filePath';
import { fileSize, listFiles, readBase64, readText, remove, writeBase64, writeText } from './files';

const order: FilePath = 'documents/kept/a1/order.json';

test('a file is written with its folders, replaced whole, and gone with its folder', async () => {
  await expect(readText(order)).rejects.toThrow();
  await expect(fileSize(order)).resolves.toBeNull();
  await expect(listFiles('documents/kept/a1')).resolves.toEqual([]);

  await writeText(order, 'una caffè');
  await writeText(order, 'caffè');
  await writeBase64('documents/kept/photo.jpg', '/9j/4A==');
  await expect(readText(order)).resolves.toBe('caffè');
  await expect(fileSize(order)).resolves.toBe(6);
  await expect(readBase64('documents/kept/photo.jpg')).resolves.toBe('/9j/4A==');
  await expect(listFiles('documents/kept')).resolves.toMatchObject([{ name: 'photo.jpg' }]);

  await remove('documents/kept');
  await remove('documents/kept');
  await expect(fileSize(order)).resolves.toBeNull();
});

test('a file that could not be written to its end is as it was', async () => {
  await writeText(order, 'whole');
  const write = jest.spyOn(File.prototype, 'write').mockImplementation(function (this: File) {
    write.mockRestore();
    this.write('ha');
    throw new Error('No space left on device');
  });
  await expect(writeText(order, 'half')).rejects.toThrow('No space');
  await expect(readText(order)).resolves.toBe('whole');
  await expect(listFiles('documents/kept/a1')).resolves.toHaveLength(1);
});

test.each(['documents/../secret', 'documents/a/../../b', 'documents/', 'documents/a//b', 'cache/a b', 'a'])(
  'no file is to be had at %s',
  async (path) => {
    await expect(writeText(path as FilePath, '')).rejects.toThrow('Not a file of the app');
    await expect(remove(path as FilePath)).rejects.toThrow('Not a file of the app');
  },
);
