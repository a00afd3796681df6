import { Paths } from 'expo-file-system';

/** The real module, on the memory that stands in for a phone's disk: any of its functions can be made to fail. */
const phone = jest.requireActual<typeof import('../files')>('../files');

export const readText = jest.fn(phone.readText);
export const readBase64 = jest.fn(phone.readBase64);
export const writeText = jest.fn(phone.writeText);
export const writeBase64 = jest.fn(phone.writeBase64);
export const fileSize = jest.fn(phone.fileSize);
export const fileAddress = jest.fn(phone.fileAddress);
export const listFiles = jest.fn(phone.listFiles);
export const remove = jest.fn(phone.remove);

// Each test finds the phone empty.
beforeEach(() => {
  for (const folder of [Paths.document, Paths.cache]) for (const entry of folder.list()) entry.delete();
});
