/*
 * Checks that setItem fails when the deletion after its write fails, though the write itself
 * reported success.
 */
import * as SecureStore from 'expo-secure-store';
import { setItem } from './secureStorage';

jest.unmock('./secureStorage');
jest.mock('expo-secure-store', () => ({ setItemAsync: jest.fn(), deleteItemAsync: jest.fn() }));
const phone = jest.mocked(SecureStore);

test('a value that a full phone could not write does not count as stored', async () => {
  phone.setItemAsync.mockResolvedValue();
  // Only the first deletion succeeds; the later ones fail, however often they are tried.
  phone.deleteItemAsync.mockResolvedValueOnce().mockRejectedValue(new Error('Could not delete the item'));
  await expect(setItem('zefo.order', '1')).resolves.toBeUndefined();
  await expect(setItem('zefo.order', '2')).rejects.toThrow();
});
