import { Directory } from 'expo-file-system';
import { pickFolder } from './pickedFolder';

const pick = jest.spyOn(Directory, 'pickDirectoryAsync');

test('who picks no folder is told apart from a phone that has none to offer', async () => {
  pick.mockRejectedValueOnce(Object.assign(new Error(), { code: 'ERR_PICKER_CANCELLED' }));
  await expect(pickFolder()).resolves.toBeNull();
  pick.mockRejectedValueOnce(new Error('No activity'));
  await expect(pickFolder()).rejects.toThrow('No activity');
});

test('a file that could not be written to its end is taken away', async () => {
  const file = { write: jest.fn(), delete: jest.fn() };
  const createFile = jest.fn(() => file);
  pick.mockResolvedValue({ createFile } as never);
  const folder = await pickFolder();
  await folder?.write('data', 'application/json', '{}');
  expect(createFile).toHaveBeenCalledWith('data', 'application/json');
  expect(file.delete).not.toHaveBeenCalled();
  file.write.mockImplementation(() => {
    throw new Error('No space left on device');
  });
  await expect(folder?.write('data', 'application/json', '{}')).rejects.toThrow('No space');
  expect(file.delete).toHaveBeenCalled();
});
