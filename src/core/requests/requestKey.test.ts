import { randomUUID } from 'expo-crypto';
import { newChatKey } from './requestKey';

jest.mock('expo-crypto', () => ({ randomUUID: jest.fn() }));

test('uses the phone’s generator, and keeps the form of a random UUID without one', () => {
  jest.mocked(randomUUID).mockReturnValueOnce('5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05');
  expect(newChatKey()).toBe('5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05');

  jest.mocked(randomUUID).mockImplementation(() => {
    throw new Error('missing');
  });
  const keys = Array.from({ length: 200 }, newChatKey);
  for (const key of keys)
    expect(key).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/);
  expect(new Set(keys).size).toBe(keys.length);
});
