/*
 * Checks that a ring keeps its player's failure for the next rewind, using a fake player whose
 * status the test sends.
 */
import { createRing } from './sounds';

/**
 * Jest lets a mock factory use outer variables only if their names begin with "mock".
 */
let mockTell: (status: { error: string | null }) => void;
jest.mock('expo-audio', () => ({
  setAudioModeAsync: async () => {},
  createAudioPlayer: () => ({
    addListener: (_event: string, listener: typeof mockTell) => {
      mockTell = listener;
    },
    seekTo: async () => {},
  }),
}));

test('a ring whose player broke silently fails when it is next wanted', async () => {
  const ring = createRing(1);
  mockTell({ error: null });
  await expect(ring.rewind()).resolves.toBeUndefined();
  mockTell({ error: 'AudioTrack init failed' });
  // A later status without an error must not wipe out the failure.
  mockTell({ error: null });
  await expect(ring.rewind()).rejects.toThrow('AudioTrack init failed');
});
